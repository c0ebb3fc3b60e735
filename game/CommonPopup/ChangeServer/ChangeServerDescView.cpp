// What a move to another kingdom asks for, and the way to the choice of one.
#include <string>

#include "ChangeServerDescView_ui.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/ChangeServer/ChangeServerController.h"
#include "game/utility/ScrolledText.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/FaqHelper.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/ToolController.h"

using ChangeServerController::kTransferItem;

// The texts and pictures are laid out once, in build(). The number of items can change while the
// screen is open or covered, so it is read anew on entering and at each notice about items or
// payments.
class ChangeServerDescView : public PopupBaseView {
public:
    static std::shared_ptr<ChangeServerDescView> create(const Value&) {
        auto view = std::make_shared<ChangeServerDescView>();
        // build() works on the nodes of the layout and so has to come after this.
        if (!ChangeServerDescView_ui::create(*view)) return nullptr;
        view->build();
        return view;
    }

    void onEnter() override {
        setTitleName(getLang("153550"));
        CCSafeNotificationCenter::observe(this, {PAYMENT_COMMAND_RETURN, MSG_TOOL_CHANGE, MSG_REFREASH_TOOL_DATA},
                                          [this] { showCount(); });
        // The notices tell of later changes, so the present count has to be shown here once.
        showCount();
    }
    void onConfirmClick2() const { openFull("ChangeServerView"); }
    void onTipBtnClick() const {
        constexpr char kHelp[] = "45281";
        FaqHelper::showSingleFAQ(kHelp);
    }

    std::shared_ptr<ChangeServerDescView_ui> ui;

private:
    // Called once from create(). A second call would add the background, the picture and the tap
    // area again.
    void build() const {
        constexpr char kRules[] = "6700001";
        constexpr Size kIcon{88, 88};
        addWrapSprite(ui->bg_nodeCenter, "technology_09.png", ui->bg_nodeCenter->getPositionY());
        // The picture is optional: without the pack or the sprite the head stays empty and the
        // rest of the screen is still built.
        if (CCLoadSprite::loadDynamicResourceByName("activity_ad")) {
            if (const auto picture = CCLoadSprite::createSprite("changeServerAd.png")) {
                // Anchored at the middle of its lower edge, the picture stands on the node's
                // origin and spreads evenly to both sides.
                picture->setAnchorPoint(0.5f, 0);
                ui->m_head_pic->addChild(picture);
            }
        }
        const std::string days = fieldOf(kRules, "k1");
        const std::string level = fieldOf(kRules, "k2");
        // The text takes the level before the days, the reverse of the order in which the fields
        // are read above.
        ui->m_ruleLabel->setString(getLang("153552", level, days));
        showScrolled(*ui->m_ruleList, *ui->m_ruleLabel);
        CCCommonUtilsForLua::createGoodsIcon(kTransferItem, ui->m_iconNode, kIcon);
        ui->m_confirmBtn2->setTitle(getLang("153554"));
        ChangeServerController::tellWaysToGet(*ui->m_addIcon);
    }
    void showCount() const { ui->m_itemNum->setString(ToolController::getToolInfoByIdForLua(kTransferItem).getCNT()); }
};

namespace {

const ScreenRows screens{{"ChangeServerDescView", creates<&ChangeServerDescView::create>, {}, Shown::Full}};

}  // namespace
