// The screen of the event that pays back what players spent on gold. It claims nothing: what a tier brings arrives by
// itself, and the screen shows the way there.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "Lua_RepayPointCell_ui.h"
#include "Lua_RepayRewardCell_ui.h"
#include "Lua_RepayView_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/LiBao/Repay/RepayController.h"
#include "game/utility/AvatarFaceShowView.h"
#include "game/utility/CountDown.h"
#include "game/utility/EventRanking.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLines.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/TipsView.h"

namespace {

using Tier = RepayController::Tier;

/// A tier on the way to the last one.
class RepayViewScoreCell : public TableViewCell {
public:
    // Also the step by which scrollStepsTo() counts, so the strip's cells must all have this
    // width.
    static constexpr Size kSize{100, 135};

    /// `former` is what the tier before asks for.
    void refresh(double point, double former, double points);

    std::shared_ptr<Lua_RepayPointCell_ui> ui;
};

/// A tier with its rewards.
class RepayViewRewardCell : public TableViewCell {
public:
    static Size sizeOf(const Tier& tier);

    void refresh(const Tier& tier, double points);
    // Bound to the button that shows only while the tier is out of reach.
    void onBuyBtnClick();

    std::shared_ptr<Lua_RepayRewardCell_ui> ui;

private:
    static constexpr float kLine = 40;
};

class RepayView : public PopupBaseView {
public:
    static std::shared_ptr<RepayView> create();

    void onEnter() override;
    void onClickClose() { PopupViewController::removePopupView(this); }
    void onHelpBtnClick() { TipsView::show(getLang("133249")); }
    void onClickRankList();

    std::shared_ptr<Lua_RepayView_ui> ui;

private:
    void showPoints() const;
    void addRewardList();
    void addStepList();
    void showNextTier();
    void showRanking() const;
    void scrollRewardsTo(std::size_t tier);
    void scrollStepsTo(std::size_t tier);

    // As things stood when it was opened.
    std::vector<Tier> tiers_;
    // Already converted by changeTime(), unlike the controller's m_endTime, so it must not be
    // converted again.
    double endTime_ = 0;
    double points_ = 0;

    TableViewExt* rewards_ = nullptr;
    TableViewExt* steps_ = nullptr;
};

const ScreenRows screens{{"RepayView", creates<&RepayView::create>}};

void RepayViewScoreCell::refresh(double point, double former, double points) {
    constexpr float kFullLength = 100, kLengthOfBar = 18;
    // At most one of the two is true. With tiers at 100 and 300 and 150 points, the first is
    // reached and the second is current, because 100 <= 150 < 300.
    const bool isReached = points >= point, isCurrent = !isReached && points >= former;
    ui->m_curPointLbl->setString(numberText(point));
    ui->m_curIcon->setVisible(isCurrent);
    ui->m_rewardSp->setFrame(CCLoadSprite::loadResource(isReached ? "quest_box.png" : "item302.png"));
    CCCommonUtilsForLua::setSpriteGray(ui->m_rewardSp, !isReached && !isCurrent);
    // The division is reached only when former <= points < point, so the divisor is above 0. In
    // the example it is (150 - 100) / (300 - 100) = 0.25.
    const double part = isReached ? 1 : isCurrent ? (points - former) / (point - former) : 0;
    ui->m_progress->setVisible(part > 0);
    // The bar's picture is 18 long and is stretched to 100 when full: a part of 0.25 gives a scale
    // of about 1.39, a full one about 5.56.
    ui->m_progress->setScaleX(static_cast<float>(part) * kFullLength / kLengthOfBar);
}

// The one source of a tier's height, for the table, for refresh() and for scrollRewardsTo(); they
// would drift apart if one of them used its own sum. Three rewards make 3 * 40 + 64 = 184.
Size RepayViewRewardCell::sizeOf(const Tier& tier) {
    constexpr float kWidth = 500, kHead = 64;
    return {kWidth, kLine * static_cast<float>(tier.rewards.size()) + kHead};
}

void RepayViewRewardCell::refresh(const Tier& tier, double points) {
    constexpr float kGap = 4, kTitle = 24;
    // The background is 4 shorter than the cell, which leaves the gap between neighbours.
    const float height = sizeOf(tier).height - kGap;
    ui->m_sprBG->setContentSize(ui->m_sprBG->getContentSize().width, height);
    ui->m_btnTxt->setPositionY(height - kTitle);
    ui->m_btnTxt->setString(getLang("180087", tier.point));
    showRewardLines(*ui->m_baseNode, tier.rewards, kLine, [](Node& line, const RewardEntry& reward) {
        constexpr float kWidth = 320;
        LibaoCommonFunc::createItemInfoNode(line, reward, kWidth, kLine, false);
    });
    const bool isReached = points >= tier.point;
    ui->m_buyBtn->setVisible(!isReached);
    ui->m_hasBuyTxt->setVisible(isReached);
    // Button and text take turns in the same place, so both are centred whichever one is visible.
    for (Node* state : {static_cast<Node*>(ui->m_buyBtn), static_cast<Node*>(ui->m_hasBuyTxt)})
        state->setPositionY(height / 2);
}

void RepayViewRewardCell::onBuyBtnClick() {
    // Closes the topmost popup, so it has to come before the shop is opened; afterwards it could
    // take the shop away instead.
    PopupViewController::removeLastPopupView();
    LuaController::openPopViewInLua({{"name", "GoldExchangeView_NEW"}});
}

std::shared_ptr<RepayView> RepayView::create() {
    auto view = std::make_shared<RepayView>();
    if (!Lua_RepayView_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_wall_baseNode, "activity1_wall.png", view->ui->m_wall_baseNode->getPositionY());
    // Copies, so that an order from the host that clears or refills the tiers cannot pull them
    // from under the cells, which index tiers_ while the screen is open.
    view->tiers_ = repay().repayRewards;
    view->endTime_ = changeTime(repay().m_endTime);
    view->points_ = repay().m_newPayPoint;
    view->ui->m_titleLabel->setString(getLang(repay().m_giftType == RepayController::kInGroup ? "152254" : "180079"));
    view->addRewardList();
    view->addStepList();
    // Has to follow both lists, because it scrolls them.
    view->showNextTier();
    view->showPoints();
    showFaces(*view->ui->m_animShow, repay().m_faceInfo);
    view->showRanking();
    return view;
}

void RepayView::showPoints() const {
    constexpr float kGap = 5;
    ui->m_hasBuyLabel->setString(getLang("133247"));
    ui->m_hasBuyNum->setString(numberText(points_));
    const Sprite& gold = *ui->m_hasBuyGold;
    // Depends on the width of the number, so it comes after the text is set. With the number at
    // 200 and 80 wide, and a gold picture 40 wide at half scale, the picture's centre lies at 200
    // + 80 + 5 + 10 = 295.
    ui->m_hasBuyGold->setPositionX(ui->m_hasBuyNum->getPositionX() + ui->m_hasBuyNum->getContentSize().width + kGap +
                                   gold.getContentSize().width * gold.getScaleX() / 2);
}

void RepayView::addRewardList() {
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellNum = static_cast<int>(tiers_.size());
    // Heights differ with the number of rewards, so the table asks for each cell instead of using
    // one size.
    param.cellSizeFunc = [this](TableView&, int idx) { return RepayViewRewardCell::sizeOf(tiers_[idx]); };
    param.cells<RepayViewRewardCell>(
        [this](RepayViewRewardCell& cell, int idx) { cell.refresh(tiers_[idx], points_); });
    rewards_ = TableViewExt::addTo(*ui->m_rewardListNode, std::move(param), "m_rewardList");
}

void RepayView::addStepList() {
    TableViewExt::Param param;
    param.cellSize = RepayViewScoreCell::kSize;
    param.cellNum = static_cast<int>(tiers_.size());
    param.cells<RepayViewScoreCell>([this](RepayViewScoreCell& cell, int tier) {
        // The first tier has none before it and counts from 0.
        cell.refresh(tiers_[tier].point, tier > 0 ? tiers_[tier - 1].point : 0, points_);
    });
    // Both lists have one cell for each tier in the same order, so the index of a tapped step is
    // also the index of its rewards.
    param.touchFunc = [this](TableViewCell& cell) { scrollRewardsTo(static_cast<std::size_t>(cell.getIdx())); };
    steps_ = TableViewExt::addTo(*ui->m_stepList, std::move(param), "m_steps");
}

// Finds the first tier above the player's points, which relies on tiers in rising order. With
// tiers at 100, 300 and 500 and 150 points, that is 300, and the text names the missing 150.
void RepayView::showNextTier() {
    const auto next =
        std::find_if(tiers_.begin(), tiers_.end(), [this](const Tier& tier) { return points_ < tier.point; });
    const std::string line =
        next == tiers_.end() ? getLang("133265") : getLang("133248", CC_CMDITOA(next->point - points_));
    ui->m_shouldBuyLabel->setString(line + "\n" + getLang("101017"));
    // Without tiers there is nothing to scroll to, and size() - 1 below would wrap around.
    if (tiers_.empty()) return;
    // The next tier is the third one that the strip shows.
    constexpr std::size_t kBefore = 2;
    const bool isLast = next == tiers_.end();
    const std::size_t tier = isLast ? tiers_.size() - 1 : static_cast<std::size_t>(next - tiers_.begin());
    scrollRewardsTo(tier);
    // Two steps stay visible before the next tier: tier 5 makes the strip start at 3. For tiers 0
    // and 1 the subtraction stops at 0. When all are reached, the last tier itself is the target.
    scrollStepsTo(isLast ? tier : tier - std::min(tier, kBefore));
}

void RepayView::scrollRewardsTo(std::size_t tier) {
    float above = 0;
    // Adds up the heights of the tiers before the wanted one, as the cells differ. Tiers with 3
    // rewards and 1 reward give 184 + 104 = 288 for the third.
    for (std::size_t i = 0; i < tier; ++i) above += RepayViewRewardCell::sizeOf(tiers_[i]).height;
    // A short list stays at the top.
    const float top = rewards_->minContainerOffset().y;
    // The vertical list is at its top at the smallest offset and moves on as the offset grows. The
    // inner limit stops at the end of the list.
    rewards_->setContentOffset({0, std::max(top, std::min(top + above, rewards_->maxContainerOffset().y))});
}

void RepayView::scrollStepsTo(std::size_t tier) {
    const float start = steps_->maxContainerOffset().x;
    // Here the offset falls instead: the strip starts at its largest offset, and tier 3 lies 300
    // further down.
    const float there = start - static_cast<float>(tier) * RepayViewScoreCell::kSize.width;
    // The inner limit stops at the strip's end. The outer one comes last, so a strip shorter than
    // its frame stays at the start.
    steps_->setContentOffset({std::min(start, std::max(there, steps_->minContainerOffset().x)), 0});
}

void RepayView::showRanking() const {
    const bool isOpen = isFunOpenByKey("new_rank_recharge");
    ui->m_rankListNode->setVisible(isOpen);
    if (isOpen) addGlow(*ui->m_rankListPar);
}

void RepayView::onEnter() {
    // An event without an end is over.
    countDown(ui->m_timeLeftLbl, worldTime(std::max(1.0, endTime_)), {}, [this] {
        // Sent when the countdown ends while the screen is open, and before the view is removed.
        CCSafeNotificationCenter::postNotification(MSG_REPAY_INFO_INIT);
        PopupViewController::removePopupView(this);
    });
}

void RepayView::onClickRankList() {
    // Taken into a local first, so that no member is read after closeSelf().
    const double end = endTime_;
    closeSelf();
    openEventRanking("9450310", "paytotal", end);
}

}  // namespace
