// The lucky bag: what it holds, when it opens for free, and what gold does for it.

#include "ActivityThreeYearPopupCell_ui.h"
#include "ActivityThreeYearPopupView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/ThreeYearsActivity/ActivityTYController.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/YesNoDialog.h"

namespace {

/// A thing in the bag; rare ones have a frame.
class ActivityThreeYearPopupCell : public Node {
public:
    static std::shared_ptr<ActivityThreeYearPopupCell> create(const LuckyBagEntry& entry) {
        constexpr float kIcon = 80;
        auto cell = std::make_shared<ActivityThreeYearPopupCell>();
        if (!ActivityThreeYearPopupCell_ui::create(*cell)) return nullptr;
        cell->ui->m_rareNode->setVisible(entry.isRare);
        LibaoCommonFunc::createRewardItemTouchNode(RewardEntry(entry.reward),
                                                   {.iconNode = cell->ui->m_iconNode, .iconSize = kIcon});
        return cell;
    }

    std::shared_ptr<ActivityThreeYearPopupCell_ui> ui;
};

class ActivityThreeYearPopupView : public PanelPopup {
public:
    static std::shared_ptr<ActivityThreeYearPopupView> create();

    void onEnter() override;
    void onHelpButtonClick() { YesNoDialog::show(getLang("152555")); }
    void onRefreshButtonClick();
    void onRandomButtonClick();
    void onGetButtonClick();

    std::shared_ptr<ActivityThreeYearPopupView_ui> ui;

private:
    void initView();
    void refreshLabel();

    /// The number of the bag that was drawn last, and whether its time is over.
    int drawn_ = 0;
    bool isFree_ = false;
};

const ScreenRows screens{
    {"ActivityThreeYearPopupView",
     creates<&ActivityThreeYearPopupView::create>,
     {},
     Shown::Dialog,
     "left open: the bag's clock stays at zero until it is opened; m_refreshButton: each press draws others"}};

std::shared_ptr<ActivityThreeYearPopupView> ActivityThreeYearPopupView::create() {
    auto view = std::make_shared<ActivityThreeYearPopupView>();
    if (!ActivityThreeYearPopupView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    const ActivityThreeYearPopupView_ui& ui = *view->ui;
    // The buttons stay off until initView draws a bag with a new number; before that there may be
    // nothing to open or change.
    for (Button* button : {ui.m_getButton, ui.m_randomButton, ui.m_refreshButton}) button->setEnabled(false);
    view->watchOutside(view->ui->m_touchNode, Closes::PressedOutside);
    threeYears().ask();
    return view;
}

void ActivityThreeYearPopupView::onEnter() {
    // Draws what is there already, as the observers below bring only later changes.
    initView();
    // Reward definitions arrive apart from the bag, so entries that were left out at first appear
    // when this redraws the same bag.
    CCSafeNotificationCenter::observe(this, {kLuckyBag, kLuckyBagRate, MSG_GET_REWARD_DETAIL_BACK},
                                      [this] { initView(); });
    scheduleInScene([this](float) { refreshLabel(); }, 1);
}

void ActivityThreeYearPopupView::initView() {
    constexpr float kApart = 86;
    ui->m_listNode->removeAllChildren();
    float x = 0;
    for (const LuckyBagEntry& entry : threeYears().entries()) {
        const auto cell = ActivityThreeYearPopupCell::create(entry);
        if (!cell) return;
        cell->setPosition(x, 0);
        x += kApart;
        ui->m_listNode->addChild(cell);
    }
    const auto& bag = threeYears().bag();
    // A multiplier of 1 or less changes nothing worth showing, so the label stays empty.
    ui->m_radomNumLabel->setString(bag && bag->rate.number() > 1 ? CC_ITOA(bag->rate) : "");
    ui->m_refNumLabel->setString(bag ? CC_ITOA(bag->refreshGold) : "");
    ui->m_randomNumLabel->setString(bag ? CC_ITOA(bag->rateGold) : "0");
    // Only another bag switches the buttons on. Redraws for a multiplier or for reward definitions
    // keep the number, so they leave a button off that a purchase has switched off. The first bag
    // has number 1 and drawn_ starts at 0, so it counts as new.
    if (bag && drawn_ != threeYears().number()) {
        drawn_ = threeYears().number();
        // Lets refreshLabel notice once more that the time has run out, now for this bag.
        isFree_ = false;
        for (Button* button : {ui->m_getButton, ui->m_randomButton, ui->m_refreshButton}) button->setEnabled(true);
    }
    refreshLabel();
}

void ActivityThreeYearPopupView::refreshLabel() {
    const auto& bag = threeYears().bag();
    // -1 stands for a missing bag as well as for one that gold can't open, so that neither is
    // taken for free. 0 is free, and anything above is a price in gold.
    const int price = bag ? bag->price().value_or(-1) : -1;
    const bool isFree = price == 0;
    ui->m_nextLabel->setString(getLang("152559", bag ? format_time(bag->left()) : "00:00"));
    constexpr float kAbovePrice = 21;
    // A free bag has no price line, so the title sits at the button's own height instead of 21
    // above it.
    ui->m_getTittllelbl->setPositionY(ui->m_getButton->getPositionY() + (isFree ? 0 : kAbovePrice));
    ui->m_goldIcon->setVisible(price > 0);
    ui->m_CostGoldlbl->setString(price > 0 ? CC_ITOA(price) : "");
    // The bag has just become free: a button that was switched off by a purchase works again.
    if (isFree && !std::exchange(isFree_, true)) ui->m_getButton->setEnabled(true);
}

void ActivityThreeYearPopupView::onGetButtonClick() {
    // Works the price out at each call, as it falls while the question is open: with a cost of 60,
    // by one gold a minute.
    const auto price = [] { return threeYears().bag() ? threeYears().bag()->price().value_or(0) : 0; };
    if (const auto& bag = threeYears().bag(); !bag || !bag->price()) return;
    // Off until the next bag, or until this one is free.
    ui->m_getButton->setEnabled(false);
    // On false this press will bring no next bag, so nothing else would switch the button on again
    // before the time is over.
    const auto open = [this] {
        if (!threeYears().open()) ui->m_getButton->setEnabled(true);
    };
    if (price() == 0) return open();
    // The number is captured when the question opens and compared with the present one, so that a
    // consent given for one bag doesn't pay for another that has replaced it.
    askToPay(this, {.text = [price] { return getLang("152624", price()); },
                    .price = price,
                    .holds = [number = threeYears().number()] { return threeYears().number() == number; },
                    .pay = [open](int) { open(); }});
}

void ActivityThreeYearPopupView::onRefreshButtonClick() {
    // The multiplier belongs to the bag that is about to be replaced, so it can't be drawn again
    // until initView shows the new one.
    ui->m_randomButton->setEnabled(false);
    threeYears().refresh();
}

// The button stays on: the reply changes the rate alone, and without a new number initView
// wouldn't switch it on again.
void ActivityThreeYearPopupView::onRandomButtonClick() { threeYears().drawRate(); }

}  // namespace
