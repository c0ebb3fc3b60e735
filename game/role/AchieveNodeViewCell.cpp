/*
 * Draws one achievement group as a row that unfolds to its rewards. refreshCell binds the row to a
 * group id and redraws it from the info looked up by that id; between refreshes a timer updates
 * only the remaining time. A tap on the row posts the id, for the page to fold or unfold it. The
 * reward button locks itself and sends the claim, and the next refreshCell sets it anew.
 */
#include "game/role/AchieveNodeViewCell.h"

#include <algorithm>

#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "game/role/AchieveNodeView.h"
#include "game/role/Stars.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardLook.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"

namespace {

/// Chains that are only done or not; of the second, the progress is a place in a ranking.
constexpr int kOnce = 31, kPlace = 37;

/// What stands behind the name: the number of the step.
std::string stepName(int step) {
    constexpr int kFirst = 137053, kMore = 137070, kSplit = 16;
    // The texts lie in two runs of ids: step 15 gives 137068, and step 16 starts the second run at
    // 137070.
    return getLang(step < kSplit ? kFirst + step : kMore + step - kSplit);
}

void displayReward(Node& slot, Label& label, const Dictionary& reward) {
    constexpr float kIcon = 50;
    const int type = enumNumber(reward["type"]);
    // Goods carry their id and number in a dictionary; for other types the value is the count
    // itself, and the type serves as the id.
    const Dictionary goods = reward.dictionary("value");
    const std::string id = type == R_GOODS ? goods.text("id") : std::to_string(type);
    const double count = type == R_GOODS ? goods.number("num") : reward.number("value");
    const Value picture = type == R_GOODS ? Value(id) : reward["value"];
    addPicture(slot, CCLoadSprite::createSprite(RewardController::getPicByType(type, picture)), kIcon);
    // How much one of it is worth; one when that isn't told.
    const double worth = tonumber(fieldOf(id, "para"));
    label.setString(CC_ITOA(count * (worth > 0 ? worth : 1)) + " " + getLang("107518"));
}

/// Some steps are told to the player's friends as well.
void shareStep(const AchievementInfo& info) {
    constexpr int kFirst = 9213, kMedal3 = 9219, kMedal4 = 9224, kLast = 9228;
    const int step = static_cast<int>(tonumber(info.currentItemId()));
    if (step < kFirst || step > kLast) return;
    const std::string para = fieldOf(step, "para1");
    // Steps 9213 to 9218 give medal2, 9219 to 9223 medal3, and 9224 to 9228 medal4.
    const char* medal = step < kMedal3 ? "medal2" : step < kMedal4 ? "medal3" : "medal4";
    ActivityController::facebookPostMethod("achievement", Array{medal, std::to_string(info.showOrder()), para});
    sendAdjustStatistic("AcceptAchievementReward",
                        Dictionary{{"itemId", step}, {"param1", para}, {"showOrder", info.showOrder()}});
}

}  // namespace

std::shared_ptr<AchieveNodeViewCell> AchieveNodeViewCell::create() {
    auto cell = std::make_shared<AchieveNodeViewCell>();
    if (!AchieveNodeViewCell_ui::create(*cell)) return nullptr;
    CCCommonUtilsForLua::setButtonTitle(cell->ui->m_rewardbBtn, getLang("107516"));
    return cell;
}

void AchieveNodeViewCell::onEnter() {
    showTime();
    scheduleInScene([this](float) { showTime(); }, 1);
}

void AchieveNodeViewCell::refreshCell(const std::string& groupId) {
    constexpr Color3 kGold{246, 195, 96};
    groupId_ = groupId;
    // The row may have shown another group or waited for a claim, so the waiting sign goes, and
    // the lines below set hidden parts as well as shown ones.
    waiting_.remove();
    const AchievementInfo info = this->info();
    setVisible(static_cast<bool>(info));
    if (!info) return;
    const AchievementState state = info.state();
    const bool isOpen = info.getOpen();
    ui->m_titleLabel->setString(info.name() + stepName(info.showOrder()));
    ui->m_rdMsgLabel->setString(info.description());
    RewardLook{{}, fieldOf(info.medalId(), "icon_main") + ".png"}.draw(*ui->m_picNode, {.scale = 1});

    ui->m_bg1->setVisible(!isOpen);
    ui->m_bg2->setVisible(isOpen);
    // An open row is taller, so its top part is lifted by the added height to stay at the upper
    // edge.
    ui->m_top2Node->setPositionY(isOpen ? kUnfolded - kFolded : 0);
    ui->m_arrow->setRotation(isOpen ? 90 : 0);
    ui->m_rwdBg->setVisible(isOpen);
    ui->m_rewardbBtn->setVisible(isOpen);
    ui->m_rewardbBtn->setEnabled(state == AchievementState::Claimable);
    ui->m_proNode->setVisible(state == AchievementState::InProgress);
    ui->m_comLabel->setVisible(state == AchievementState::Completed);
    ui->m_comLabel->setString(getLang("137404"));
    ui->m_comLabel->setColor(kGold);
    showRewards(info);
    showProgress(info);
    resetStarNode(info);
    showTime();
}

void AchieveNodeViewCell::showRewards(const AchievementInfo& info) {
    const Array rewards = info.reward();
    Node* const slots[] = {ui->m_rewardNode0, ui->m_rewardNode1};
    Node* const icons[] = {ui->m_rewardIcon0, ui->m_rewardIcon1};
    Label* const labels[] = {ui->m_rewardTxt0, ui->m_rewardTxt1};
    const bool isShown = info.getOpen() && info.state() != AchievementState::Completed;
    constexpr float kBeside = 125;
    const float middle = getContentSize().width / 2;
    // A single reward stands in the middle; two stand 125 to each side of it, so in a row 640 wide
    // at 195 and 445.
    slots[0]->setPositionX(rewards.size() > 1 ? middle - kBeside : middle);
    slots[1]->setPositionX(middle + kBeside);
    for (std::size_t i = 0; i < std::size(slots); ++i) {
        slots[i]->setVisible(isShown && i < rewards.size());
        icons[i]->removeAllChildren();
        if (slots[i]->isVisible()) displayReward(*icons[i], *labels[i], rewards[i].dictionary());
    }
}

void AchieveNodeViewCell::showProgress(const AchievementInfo& info) {
    const double now = info.currentNum(), target = info.totalNum();
    const int series = info.series();
    if (series == kOnce || series == kPlace) {
        // For kPlace a lower number is better, and 0 counts as no place: with a target of 10,
        // place 3 is done, while 11 and 0 are not.
        const bool isDone = series == kOnce ? now >= target : now > 0 && now <= target;
        ui->m_progressTxt->setString(isDone ? "1/1" : "0/1");
        if (target != 0) ui->m_progress->setPercentage(isDone ? 100 : 0);
        return;
    }
    // Text and bar both stop at the target: 250 of 200 reads as 200 of 200 and 100 percent. The
    // check for a target of 0 below avoids a division by zero.
    ui->m_progressTxt->setString(CC_CMDITOA(std::min(now, target)) + "/" + CC_CMDITOA(target));
    if (target != 0) ui->m_progress->setPercentage(static_cast<float>(std::min(1.0, now / target) * 100));
}

void AchieveNodeViewCell::resetStarNode(const AchievementInfo& info) {
    constexpr int kSteps = 1000;
    const int step = std::clamp(info.showOrder(), 0, kSteps);
    const bool isCompleted = info.state() == AchievementState::Completed;
    const bool isLong = info.series() == 1 || info.series() == 2;
    // Until a step is completed only step - 1 stars are earned, so step kStars + 1, while
    // underway, still fits the row of stars exactly. Beyond that, or once that step is completed,
    // these two series show a number instead.
    const bool isSpecial = isLong && step > kStars && (step > kStars + 1 || isCompleted);
    ui->m_speStarNode->setVisible(isSpecial);
    ui->m_starNode->setVisible(!isSpecial);
    // Cleared before the early returns below, so a reused row loses the glow of its former group.
    ui->m_glowNode->removeAllChildren();
    ui->m_speStarTTF->setString("X" + std::to_string(isCompleted ? step : step - 1));
    fillStars(*ui->m_starNode, isCompleted ? step : step - 1);
    if (isSpecial || info.state() != AchievementState::Claimable || step > kStars) return;

    // The star that can be claimed pulses.
    auto* star = dynamic_cast<Sprite*>(ui->m_starNode->getChildByTag(step - 1));
    // At step 3, two stars are filled and the one with tag 2 pulses; without such a sprite nothing
    // does.
    if (!star) return;
    star->setFrame(CCLoadSprite::loadResource("icon_xingxing01.png"));
    star->runAction(actions::repeatForever(actions::sequence({actions::fadeOut(1), actions::fadeIn(1)})));
    for (const char* name : {"UIGlowLoop_1", "UIGlowLoop_2"}) {
        const NodePtr glow = addParticle(*ui->m_glowNode, name);
        if (!glow) continue;
        glow->setAnchorPoint(0.5f, 0.5f);
        glow->setContentSize(star->getBoundingBox().width, star->getBoundingBox().height);
        // The position is copied as it stands, so the glow covers the star only while m_glowNode
        // and m_starNode share one origin.
        glow->setPosition(star->getPosition());
    }
}

void AchieveNodeViewCell::showTime() {
    const AchievementInfo info = this->info();
    const double end = info.end(), left = end - getTimeStamp();
    // Hidden when the group is unknown, has no end or has ended already; at exactly 0 seconds left
    // it still shows.
    ui->m_timeLabel->setVisible(info && end != AchievementInfo::kNoEnd && left >= 0);
    if (!ui->m_timeLabel->isVisible()) return;
    ui->m_timeLabel->setString(getLang("105805", format_time(left)));
    ui->m_timeLabel->setColor(colors::kGreen);
}

bool AchieveNodeViewCell::onTouchBegan(float x, float y) { return isShown() && ui->m_touchArea->isPointInside({x, y}); }

void AchieveNodeViewCell::onTap(float, float) {
    const AchievementInfo info = this->info();
    // showRewards draws nothing for a completed group, so a tap doesn't unfold it.
    if (info && info.state() != AchievementState::Completed)
        CCSafeNotificationCenter::postNotification(kAchievementTapped, groupId_);
}

void AchieveNodeViewCell::onRewardClick() {
    const AchievementInfo info = this->info();
    if (!info) return;
    // Locked before the request goes out, so that a second tap can't send the claim again.
    ui->m_rewardbBtn->setEnabled(false);
    waiting_.show(ui->m_rewardbBtn);
    AchievementController::getReward(info.currentItemId());
    shareStep(info);
}
