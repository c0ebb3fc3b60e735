// Asks before a hero breaks through to higher levels, and tells what it costs.
#include <memory>
#include <optional>
#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Screens.h"
#include "HeroTupoConfirmView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroCost.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"

class HeroTupoConfirmView : public PanelPopup {
public:
    /// Nothing for a hero whom the player doesn't own, or who has no breakthrough ahead.
    static std::shared_ptr<HeroTupoConfirmView> create(const ItemId& heroId);

    void onOkClick();
    void onAddClick();

    std::shared_ptr<HeroTupoConfirmView_ui> ui;

private:
    std::string heroId_;
    /// The level at which the hero stops without the breakthrough that is asked about.
    int stop_ = 0;
};

namespace {

struct Price {
    ItemCost cost;
    int held;
};

/// The level at which the hero stops until the next breakthrough; 0 for an unknown hero.
int stopOf(const ItemId& heroId) {
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    return hero ? hero->getNextBreach() : 0;
}

/// Read anew at every tap: the hero may be gone, the items spent.
std::optional<Price> priceFor(const ItemId& heroId) {
    const HeroPtr hero = heroes().getHeroInfoById(heroId);
    if (!hero || !hero->isObtain()) return {};
    const ItemCost cost = hero->getNextBreachCostIdAndNum();
    const int held = heldOf(cost);
    return held < 0 ? std::nullopt : std::optional(Price{cost, held});
}

const ScreenRows screens{
    {"HeroTupoConfirmView", creates<&HeroTupoConfirmView::create>, {"53502"}},
};

}  // namespace

std::shared_ptr<HeroTupoConfirmView> HeroTupoConfirmView::create(const ItemId& heroId) {
    const auto price = priceFor(heroId);
    auto view = std::make_shared<HeroTupoConfirmView>();
    if (!price || !HeroTupoConfirmView_ui::create(*view)) return nullptr;
    view->heroId_ = heroId.text();
    view->stop_ = stopOf(heroId);
    HeroTupoConfirmView_ui& ui = *view->ui;
    showIcon(ui.m_btnIcon, price->cost.itemId, 35);
    showIcon(ui.m_icon, price->cost.itemId, 50);
    ui.m_nowNum->setString(CC_CMDITOA(price->held));
    ui.m_costNum->setString(CC_CMDITOA(price->cost.count));

    constexpr float kAfterCount = 31;
    const float x = ui.m_nowNum->getPositionX() + ui.m_nowNum->getContentSize().width + kAfterCount;
    ui.m_addBtn->setPositionX(x);
    ui.m_addSpr->setPositionX(x);
    view->watchOutside(ui.m_touchNode);
    return view;
}

void HeroTupoConfirmView::onOkClick() {
    const auto price = priceFor(heroId_);
    if (!price) return;
    const bool canPay = price->held >= price->cost.count;
    // The one after it has a price of its own, which the player wasn't shown.
    if (canPay && stopOf(heroId_) == stop_) heroes().startTupo(heroId_);
    closeSelf();
    if (!canPay) openGetWay(price->cost, heroId_);
}

void HeroTupoConfirmView::onAddClick() {
    const auto price = priceFor(heroId_);
    if (!price) return;
    closeSelf();
    openGetWay(price->cost, heroId_);
}
