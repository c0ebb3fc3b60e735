// The dialogs of refining: what it can bring, and a reminder to save what it brought.
#include <map>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "HeroXLPopUpViewForLua_ui.h"
#include "HeroXLTips_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroNotifications.h"
#include "game/hero/HeroRefining.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"

namespace {

class NewHeroXLPopUpView : public PanelPopup {
public:
    static std::shared_ptr<NewHeroXLPopUpView> create(const std::string& heroId);

    std::shared_ptr<HeroXLPopUpViewForLua_ui> ui;
};

class HeroXLTips : public PanelPopup {
public:
    static std::shared_ptr<HeroXLTips> create();

    // The mark's visibility is the whole state of the choice: nothing else stores it, and
    // onOkBtnClick reads it back from the node.
    void onCheckClick() { ui->m_checkMark->setVisible(!ui->m_checkMark->isVisible()); }
    void onOkBtnClick();

    std::shared_ptr<HeroXLTips_ui> ui;
};

const ScreenRows screens{
    {"NewHeroXLPopUpView", creates<&NewHeroXLPopUpView::create>, {"53501"}},
    {"HeroXLTips", creates<&HeroXLTips::create>},
};

std::shared_ptr<NewHeroXLPopUpView> NewHeroXLPopUpView::create(const std::string& heroId) {
    auto view = std::make_shared<NewHeroXLPopUpView>();
    if (!HeroXLPopUpViewForLua_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_panel, Closes::ReleasedOutside);
    // The best ones first, then by id as a text.
    constexpr Color3 kLightBrown{214, 172, 124};
    // The key does the sorting. False comes before true, so the negated flag puts good kinds
    // first, and ids compare as text, so "10" stands before "9".
    std::map<std::pair<bool, std::string>, HeroBonus> sorted;
    for (const auto& [id, kind] : refineKinds(heroId)) {
        const bool isGood = kind.text("good") == "1";
        // A kind whose highest number is 0 gets no line in the list.
        if (kind.number("max") == 0) continue;
        sorted[{!isGood, std::to_string(id)}] = {getLang(kind.text("name")),
                                                 bonusText(kind, bonusNumber(kind.number("max"))),
                                                 isGood ? colors::kPrice : kLightBrown};
    }
    std::vector<HeroBonus> kinds;
    // Walking the map yields the rows in key order. The bonuses can be moved out because the map
    // isn't read again.
    for (auto& [place, kind] : sorted) kinds.push_back(std::move(kind));
    showBonusList(*view->ui->m_infoList, kinds, {.dividers = BonusLine::Dividers::None});
    return view;
}

std::shared_ptr<HeroXLTips> HeroXLTips::create() {
    auto view = std::make_shared<HeroXLTips>();
    if (!HeroXLTips_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_panel, Closes::ReleasedOutside);
    return view;
}

void HeroXLTips::onOkBtnClick() {
    // Only a ticked mark writes the setting: a moment one day after the present world time, kept
    // as text. Without the mark the stored value stays as it was.
    if (ui->m_checkMark->isVisible()) KeyValueStore::set("HERO_XL_TIPS", CC_ITOA(getWorldTime() + SEC_OF_DAY));
    // The dialog saves nothing itself. It posts the wish to save and closes, so the work falls to
    // whoever observes this notification.
    CCSafeNotificationCenter::postNotification(kSaveRefined);
    closeSelf();
}

}  // namespace
