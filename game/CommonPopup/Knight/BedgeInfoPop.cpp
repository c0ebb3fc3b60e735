// Tells what a badge is. A tap beside it closes it.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/KnightTitles.h"
#include "game/utility/PanelPopup.h"
#include "host/ToolController.h"
#include "qiandaoTips_lua_ui.h"

namespace {

class BedgeInfoPop : public PanelPopup {
public:
    // Reached by name through openDialog, as from the long press in the badge bag, with the badge
    // as its argument.
    static std::shared_ptr<BedgeInfoPop> create(int itemId) {
        const ToolInfo item = ToolController::getToolInfoByIdForLua(itemId);
        auto view = std::make_shared<BedgeInfoPop>();
        // Builds the layout and with it ui, which all the lines below use; without it there is no
        // popup.
        if (!qiandaoTips_lua_ui::create(*view)) return nullptr;
        const int held = item.getCNT();
        view->ui->m_picNode->addChild(createBadge(itemId, BadgeLook::Item));
        // The number appears only from two on: 3 held add "   X3", while one or none leaves the
        // bare name.
        view->ui->m_nameLabel->setString(item.getName() + (held > 1 ? "   X" + std::to_string(held) : ""));
        view->ui->m_desLabel->setString(getLang(item.des()));
        view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
        return view;
    }

    std::shared_ptr<qiandaoTips_lua_ui> ui;
};

const ScreenRows screens{{"BedgeInfoPop", creates<&BedgeInfoPop::create>, {209861}}};

}  // namespace
