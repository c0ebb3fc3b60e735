// What the player's dragons give him, one line for each effect.
#include <map>
#include <string>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonEffectCell_ui.h"
#include "DragonEffectView_ui.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/StackedRows.h"
#include "host/CommonDevice.h"

class DragonEffectView : public PanelPopup {
public:
    static std::shared_ptr<DragonEffectView> create();

    std::shared_ptr<DragonEffectView_ui> ui;
};

/// One effect. The first one has the list's heading above it.
class DragonEffectCell : public Node {
public:
    static std::shared_ptr<DragonEffectCell> create(const Dictionary& effect, const std::string& title);

    std::shared_ptr<DragonEffectCell_ui> ui;
};

namespace {

// The name here is the one by which an opener finds this screen, so the two have to match.
const ScreenRows screens{{"DragonEffectView", creates<&DragonEffectView::create>}};

// Builds sign, number and unit. With a value of 5, buff "2" and show "0" this gives "+5%"; with
// buff "1" and another show it gives "-5".
std::string valueOf(const Dictionary& effect) {
    const double value = CCCommonUtilsForLua::getEffectValueByNum(effect.integer("effect"));
    // The sign comes from the row and not from the value. A buff other than "1" or "2" puts none
    // in front.
    const std::string sign = effect.text("buff") == "1" ? "-" : effect.text("buff") == "2" ? "+" : "";
    return sign + CC_ITOA(value) + (effect.text("show") == "0" ? "%" : "");
}

}  // namespace

std::shared_ptr<DragonEffectView> DragonEffectView::create() {
    auto view = std::make_shared<DragonEffectView>();
    if (!DragonEffectView_ui::create(*view)) return nullptr;
    view->ui->m_titleTxt->setString(getLang("164663"));
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);

    // In the order of their ids as texts.
    std::map<std::string, Dictionary> effects;
    // Sorted as texts, "10" comes before "9". The map gives a fixed order whatever the order of
    // the records.
    for (const auto& [id, row] : getGroupByKey("dragon_detail").records()) effects.emplace(id, row);
    std::vector<NodePtr> cells;
    for (const auto& [id, effect] : effects) {
        // Only the first cell gets the heading, since the list of cells is still empty just then.
        const auto cell = DragonEffectCell::create(effect, cells.empty() ? getLang("164664") : "");
        // One cell that can't be built gives up the whole view, so a list with gaps is never
        // shown.
        if (!cell) return nullptr;
        cells.push_back(cell);
    }
    stackRows(*view->ui->m_infoList, cells);
    return view;
}

std::shared_ptr<DragonEffectCell> DragonEffectCell::create(const Dictionary& effect, const std::string& title) {
    constexpr float kLine = 30;
    auto cell = std::make_shared<DragonEffectCell>();
    if (!DragonEffectCell_ui::create(*cell)) return nullptr;
    // The heading needs a line of its own: 60 high with it and 30 without. The height is set here
    // so that the cell has it before the rows are stacked.
    cell->setContentSize(cell->getContentSize().width, title.empty() ? kLine : 2 * kLine);
    cell->ui->m_headNode->setVisible(!title.empty());
    cell->ui->m_headLabel->setString(title);
    cell->ui->m_nameLabel->setString(getLang(effect.text("name")));
    cell->ui->m_valueLabel->setString(valueOf(effect));
    return cell;
}
