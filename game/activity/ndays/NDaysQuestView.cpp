// The targets of several days: the pool that they fill, the days, and what the chosen one asks for and brings.
#include <algorithm>
#include <array>
#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "NDaysQuestView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "engine/UnderFinger.h"
#include "game/activity/ndays/NDaysNotifications.h"
#include "game/activity/ndays/NDaysQuestCells.h"
#include "game/activity/ndays/NDaysQuestController.h"
#include "game/utility/RewardEntry.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ScrollColumn.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

// Draws the chosen day, the strip of days and the pool from what daysQuests() holds; the view
// itself keeps just the choice, the strip's first day and the touch start. create() asks for the
// list, and onEnter() draws what is known and then listens. The list's arrival runs onList(),
// which places the strip; a choice or a used card redraws the page, and a change of the pool only
// the day's panel and the buttons. The day index equal to getDaySum() is the day of the rewards
// and has no target, so code that reads a target has to rule it out first.
class NDaysQuestView : public PopupBaseView {
public:
    static std::shared_ptr<NDaysQuestView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    void onClickGoBtn() const;
    void onClickBuqianBtn() const { useNDaysCard(curIdx_, NDaysQuestController::kMakeUpCard, *ui->m_buqianBtn); }
    void onClickJiabeiBtn() const { useNDaysCard(curIdx_, NDaysQuestController::kDoubleCard, *ui->m_jiabeiBtn); }
    void onClickRwdBtn();
    void onAddClickBuqian() const { openDialog("ItemGetMethodView", {NDaysQuestController::kMakeUpCard}); }
    void onAddClickJiabei() const { openDialog("ItemGetMethodView", {NDaysQuestController::kDoubleCard}); }

    std::shared_ptr<NDaysQuestView_ui> ui;

private:
    // The strip shows at most this many days at once; lastFirstDay() and refreshDayNode() both
    // count with it.
    static constexpr int kShownDays = 4;

    void onList();
    void onCardUsed(int day);
    void next() { shift(1); }
    void pre() { shift(-1); }
    void shift(int days);
    int lastFirstDay() const;
    /// Empty until the list has arrived: what was told at an earlier opening may be old.
    Array pool() const { return firstDay_ ? daysQuests().getAllObtainedRwdData() : Array(); }

    void refreshView();
    void refreshTotalReward();
    void refreshDayNode();
    void refreshScrollView();
    void refreshQuest();
    void refreshRwdDayScroll();
    void refreshBtnNode();

    // The chosen day, from 0 up to and including getDaySum(). It is independent of the strip, so
    // the chosen day may lie outside the days shown.
    int curIdx_ = 0;
    /// The strip's first day; none before the list has arrived.
    std::optional<int> firstDay_;
    // Where the touch went down, kept so that onTouchEnded() can tell a swipe's length and whether
    // it began on the strip.
    Vec2 touchStart_;
};

namespace {

const ScreenRows screens{{"NDaysQuestView", creates<&NDaysQuestView::create>, {}, Shown::Full}};

}  // namespace

// Gives null when the layout cannot be built. The day chosen here is the one the controller knows
// so far; onList() sets it again once the list is there.
std::shared_ptr<NDaysQuestView> NDaysQuestView::create() {
    constexpr float kCardIcon = 50;
    auto view = std::make_shared<NDaysQuestView>();
    if (!NDaysQuestView_ui::create(*view)) return nullptr;
    const auto& ui = *view->ui;
    const auto showCard = [](Node* place, const char* card) {
        // The picture's file is the card's "icon" field with ".png" behind it.
        const std::string icon = fieldOf(card, "icon") + ".png";
        addPicture(*place, CCLoadSprite::createSprite(icon, CCLoadSpriteType_GOODS), kCardIcon);
    };
    showCard(ui.m_itemSprBuqian, NDaysQuestController::kMakeUpCard);
    showCard(ui.m_itemSprJiabei, NDaysQuestController::kDoubleCard);
    view->curIdx_ = daysQuests().getTodayIndex();
    daysQuests().startGetData();
    return view;
}

void NDaysQuestView::onEnter() {
    // Until onList() has set firstDay_, this leaves the strip without days and the pool empty.
    refreshView();
    CCSafeNotificationCenter::observe(this, kNDaysData, [this] { onList(); });
    CCSafeNotificationCenter::observe(this, kNDaysChosen, [this](const Value& day) {
        // A notification without a day is ignored, and choosing the same day again would only
        // rebuild the same page.
        if (!day || day.integer() == curIdx_) return;
        curIdx_ = day.integer();
        refreshView();
    });
    CCSafeNotificationCenter::observe(this, kNDaysCardUsed, [this](const Value& day) {
        if (day) onCardUsed(day.integer());
    });
    // The day's panel and the buttons are the two parts here that ask isReceiveRwd(), so they
    // follow a claimed pool.
    CCSafeNotificationCenter::observe(this, kNDaysPool, [this] {
        refreshScrollView();
        refreshBtnNode();
    });
}

void NDaysQuestView::onList() {
    curIdx_ = daysQuests().getTodayIndex();
    // Only the first list places the strip; a later one leaves it where the player moved it,
    // though the choice goes back to today. With 7 days the last start is 4: on day 2 the strip
    // starts at 2, on day 5 at 4, so that it stays full.
    if (!firstDay_) firstDay_ = std::min(curIdx_, lastFirstDay());
    refreshView();
}

void NDaysQuestView::onCardUsed(int day) {
    refreshView();
    // The next missed day has moved up to where the button was pressed.
    underFinger::changedByItself(*ui->m_rewardDayNode);
    // A doubling raises addMulti, so a complete day that still has 0 was just made up. This needs
    // the controller to have updated the day before it tells of the card.
    if (const NDaysQuestInfo* quest = daysQuests().getDataByIndex(day))
        CCSafeNotificationCenter::postNotification(quest->addMulti == 0 ? kNDaysMadeUp : kNDaysDoubled);
}

// The added 1 is the day of the rewards. 7 days give 7 + 1 - 4 = 4, so the last strip holds days 4
// to 7; 2 days would give -1 and stay at 0.
int NDaysQuestView::lastFirstDay() const { return std::max(0, daysQuests().getDaySum() + 1 - kShownDays); }

// Moves the strip alone; the chosen day and its panel stay as they are. A swipe can ask for more
// at either end, and the clamp then keeps the strip in place.
void NDaysQuestView::shift(int days) {
    if (!firstDay_) return;
    // Each quick tap on an arrow turns on, whatever else changes on the page.
    underFinger::looked();
    firstDay_ = std::clamp(*firstDay_ + days, 0, lastFirstDay());
    refreshDayNode();
}

void NDaysQuestView::refreshView() {
    setTitleName(getLang("151133", daysQuests().getDaySum()));
    refreshTotalReward();
    refreshDayNode();
    // Today counts from 0, so the bar shows the days that are over: day 3 of 7 gives about 43, the
    // day of the rewards 100. The max keeps the division valid while no days are known.
    ui->m_proSpr->setPercentage(100 * static_cast<float>(daysQuests().getTodayIndex()) /
                                static_cast<float>(std::max(1, daysQuests().getDaySum())));
    refreshScrollView();
    refreshBtnNode();
}

// Shows at most five rewards of the pool, or a text while it is empty. A tap on m_label2 opens the
// full list, so the ones cut off here can still be seen.
void NDaysQuestView::refreshTotalReward() {
    constexpr std::size_t kMost = 5;
    constexpr float kApart = 110.6f;
    const std::vector<RewardEntry> rewards = readRewards(pool());
    ui->m_label3->setString(rewards.empty() ? getLang("151136") : "");
    ui->m_totalRewardNode->removeAllChildren();
    const std::size_t shown = std::min(rewards.size(), kMost);
    for (std::size_t i = 0; i < shown; ++i) {
        const auto cell = NDaysQuestRwdCell::createNormal(rewards[i]);
        if (!cell) return;
        // Centres the row on the node: three cells lie at -110.6, 0 and 110.6, two at -55.3 and
        // 55.3. The subtraction shown - 1 is unsigned, but inside the loop shown is at least 1.
        cell->setPositionX((static_cast<float>(i) - static_cast<float>(shown - 1) / 2) * kApart);
        ui->m_totalRewardNode->addChild(cell);
    }
}

void NDaysQuestView::refreshDayNode() {
    constexpr float kApart = 150;
    ui->m_questNode->removeAllChildren();
    // An arrow is there only while the strip can still move its way, and neither is before the
    // list has arrived.
    ui->m_leftArrow->setVisible(firstDay_ && *firstDay_ > 0);
    ui->m_rightArrow->setVisible(firstDay_ && *firstDay_ < lastFirstDay());
    if (!firstDay_) return;
    // One behind the last cell, with the day of the rewards counted in: for 7 days and a start at
    // 4 this is 8. An event of 2 days gets three cells.
    const int end = std::min(*firstDay_ + kShownDays, daysQuests().getDaySum() + 1);
    for (int day = *firstDay_; day < end; ++day) {
        const auto cell = NDaysQuestCell::create(day, day == curIdx_);
        if (!cell) return;
        cell->setPositionX(static_cast<float>(day - *firstDay_) * kApart);
        ui->m_questNode->addChild(cell);
    }
}

// Picks one of two panels. A day that is neither the day of the rewards nor has a target hides
// both and gets an empty title.
void NDaysQuestView::refreshScrollView() {
    const bool isRewardDay = curIdx_ >= daysQuests().getDaySum();
    const NDaysQuestInfo* quest = isRewardDay ? nullptr : daysQuests().getDataByIndex(curIdx_);
    ui->m_rewardDayNode->setVisible(isRewardDay);
    ui->m_specialTitleBgNode->setVisible(isRewardDay);
    ui->m_scrollNode->setVisible(quest != nullptr);
    ui->m_normalTitleBgNode->setVisible(quest != nullptr);
    ui->m_label4->setString(isRewardDay ? getLang("107502") : quest ? quest->getName() : "");
    if (isRewardDay) refreshRwdDayScroll();
    if (quest) refreshQuest();
}

// Needs a chosen day with a target, as the pointer is followed unchecked; refreshScrollView()
// calls it only after that test.
void NDaysQuestView::refreshQuest() {
    constexpr std::size_t kMost = 4;
    constexpr float kApart = 107, kToFirst = 53, kScale = 0.9f;
    const NDaysQuestInfo& quest = *daysQuests().getDataByIndex(curIdx_);
    ui->m_questDesNode->setString(quest.getDesc() + "\n" + quest.getDetail());
    ui->m_progress->setPercentage(static_cast<float>(100 * quest.getCurPro()));
    ui->m_dayRwdNode->removeAllChildren();
    const std::vector<RewardEntry> rewards = readRewards(quest.reward);
    const std::size_t shown = std::min(rewards.size(), kMost);
    for (std::size_t i = 0; i < shown; ++i) {
        // addMulti counts the extra payments, so the factor is one higher: never doubled gives 1,
        // doubled once gives 2.
        const auto cell = NDaysQuestRwdCell::createWithMulti(rewards[i], quest.addMulti + 1);
        if (!cell) return;
        cell->setScale(kScale);
        // Centres the row to within a unit or so, 53 being about half of 107: four cells lie at
        // -159, -52, 55 and 162, a single one at 0.
        cell->setPositionX(static_cast<float>(i) * kApart - static_cast<float>(shown - 1) * kToFirst);
        ui->m_dayRwdNode->addChild(cell);
    }
}

void NDaysQuestView::refreshRwdDayScroll() {
    constexpr float kFont = 22, kMargin = 20, kWidth = 600;
    const std::string around = "\n\n\n";
    // Cleared before the return below, so that a day of the rewards looked at too early shows an
    // empty panel, not old rows.
    ui->m_rewardDayNode->removeAllChildren();
    if (daysQuests().getTodayIndex() < daysQuests().getDaySum()) return;
    // There are three texts: for a claimed pool, for all days complete, and for missed days. Only
    // the last is followed by rows, since isAllComplete() means that getAllBuqianIndex() is empty.
    const bool isClaimed = daysQuests().isReceiveRwd();
    const auto text = Label::create(isClaimed                      ? around + getLang("133265") + around
                                    : daysQuests().isAllComplete() ? around + getLang("152337") + around
                                                                   : getLang("152330") + "\n" + getLang("152332"),
                                    kFont);
    // The width is fixed so that long texts wrap; a height of 0 leaves the height to the text.
    text->setDimensions({kWidth, 0});
    const auto column = ScrollColumn::create();
    column->addGap(kMargin);
    column->add(text, kMargin);
    if (!isClaimed) {
        for (const int day : daysQuests().getAllBuqianIndex()) {
            if (const auto row = NDaysQuestBuqianCell::create(day)) column->add(row);
        }
    }
    column->showIn(*ui->m_rewardDayNode, VAlign::Top);
}

void NDaysQuestView::refreshBtnNode() {
    const int today = daysQuests().getTodayIndex();
    const NDaysQuestInfo* quest = daysQuests().getDataByIndex(curIdx_);
    // isReceiveRwd() is true until the controller knows better, so no claim, go or card button
    // shows before that.
    const bool isOpen = !daysQuests().isReceiveRwd(), isRewardDay = curIdx_ >= daysQuests().getDaySum();
    const bool isQuest = isOpen && !isRewardDay && quest;
    // At most one of double, make up and go is shown. With today at 3, a complete day 2 can be
    // doubled and an open day 1 made up; an open day 3 offers the go button, and an open day 5
    // shows it disabled. Today's open target is not missed yet, hence the strict comparison for
    // making up.
    const bool canDouble = isQuest && quest->state && curIdx_ <= today;
    const bool canMakeUp = isQuest && !quest->state && curIdx_ < today;
    ui->m_rewardBtn->setVisible(isOpen && isRewardDay);
    // The day of the rewards can be chosen early, but its button works only once today has reached
    // it.
    ui->m_rewardBtn->setEnabled(today >= curIdx_);
    ui->m_goBtn->setVisible(isQuest && !canDouble && !canMakeUp);
    ui->m_goBtn->setEnabled(curIdx_ == today);
    // Each refresh gives both card buttons back enabled, whatever state useNDaysCard(), which is
    // handed the pressed one, left them in.
    ui->m_jiabeiBtn->setEnabled(true);
    ui->m_buqianBtn->setEnabled(true);
    for (Node* node : {static_cast<Node*>(ui->m_jiabeiBtn), static_cast<Node*>(ui->m_jiabeiNode)})
        node->setVisible(canDouble);
    for (Node* node : {static_cast<Node*>(ui->m_buqianBtn), static_cast<Node*>(ui->m_buqianNode)})
        node->setVisible(canMakeUp);
    // Shows the one card that a use costs against the number held. Without an entry for the card
    // the label keeps its text.
    const auto showHeld = [](Label* label, const char* card) {
        if (const ToolInfo held = ToolController::getToolInfoForLua(card))
            label->setString("1/" + CC_CMDITOA(held.getCNT()));
    };
    showHeld(ui->m_jiabeiItemCntLabel, NDaysQuestController::kDoubleCard);
    showHeld(ui->m_buqianItemCntLabel, NDaysQuestController::kMakeUpCard);
}

void NDaysQuestView::onClickGoBtn() const {
    // Closing the popups ends this screen.
    const int day = curIdx_;
    PopupViewController::removeAllPopupView();
    // Works with the local copy, because reading curIdx_ here could touch a screen that is already
    // gone.
    daysQuests().goActTarget(day);
}

// With every day complete the claim goes out at once. Otherwise the missed days are listed and the
// player has to agree first.
void NDaysQuestView::onClickRwdBtn() {
    if (daysQuests().isAllComplete()) return daysQuests().startGetRwd();
    std::string days;
    // getUnCompleteIndex() already gives days as the player counts them, so nothing is added; the
    // comma goes before each name but the first.
    for (const int day : daysQuests().getUnCompleteIndex()) days += (days.empty() ? "" : ",") + getLang("151132", day);
    YesNoDialog::show(getLang("152333", days), tied(this, [] { daysQuests().startGetRwd(); }));
}

// Takes the touch only on the pool's label, the strip or an arrow. The start is stored first,
// since onTouchEnded() measures from it.
bool NDaysQuestView::onTouchBegan(float x, float y) {
    touchStart_ = {x, y};
    const std::array<Node*, 4> areas{ui->m_label2, ui->m_questTouchNode, ui->m_leftArrow, ui->m_rightArrow};
    return std::ranges::any_of(areas, [&](const Node* area) { return isTouchInside(area, x, y); });
}

void NDaysQuestView::onTap(float x, float y) {
    if (isTouchInside(ui->m_label2, x, y)) {
        // The tap hands over the whole pool, not just the five shown; with an empty pool it does
        // nothing.
        if (const Array rewards = pool(); !rewards.empty()) openDialog("RewardShowView", {rewards, getLang("151134")});
    } else if (isTouchInside(ui->m_leftArrow, x, y)) {
        pre();
    } else if (isTouchInside(ui->m_rightArrow, x, y)) {
        next();
    }
}

/// The days move by a swipe over them.
void NDaysQuestView::onTouchEnded(float x, float y) {
    const float swipe = CCCommonUtilsForLua::isIosAndroidPad() ? 100 : 50;
    // Both ends of the swipe have to lie on the strip, so a drag that merely crosses it moves
    // nothing.
    if (!isTouchInside(ui->m_questTouchNode, x, y) || !isTouchInside(ui->m_questTouchNode, touchStart_.x, touchStart_.y))
        return;
    // Read from the right, the next days lie on the other side.
    const float way = (touchStart_.x - x) * (CCCommonUtilsForLua::isFlip() ? -1.0f : 1.0f);
    // A finger going left from 300 to 200 gives 100, more than 50, and shows the next day; in a
    // mirrored layout the same movement gives -100 and shows the previous one. A movement of
    // exactly the limit does nothing.
    if (way > swipe) next();
    else if (way < -swipe) pre();
}
