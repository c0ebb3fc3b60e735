/*
 * Draws one reward box and handles touches on it. setBoxStatus derives the picture, the label and
 * m_isCanReward from the controller's score and box list, first on entering and again after each
 * of four notifications. A tap then relies on the stored m_isCanReward: it either sends the claim
 * or opens a dialog with the contents.
 */
#include "game/eggRhexis/EggRhexisBoxCell.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "EggRhexisBoxCell_ui.h"
#include "engine/Action.h"
#include "engine/Sprite.h"
#include "game/command/EggCommands.h"
#include "game/controller/EggController.h"
#include "game/eggRhexis/EggNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/RewardData.h"

std::shared_ptr<EggRhexisBoxCell> EggRhexisBoxCell::create(int index) {
    auto cell = std::make_shared<EggRhexisBoxCell>();
    if (!EggRhexisBoxCell_ui::create(*cell)) return nullptr;
    cell->m_index = index;
    cell->setName("box" + std::to_string(index));
    // No bounds check happens here, so index must lie within the box list. The contents are
    // requested early because onTap shows only what is cached.
    GlobalData::checkAndRequestRewardData(eggs().getBoxReward()[index].rewardId);
    return cell;
}

void EggRhexisBoxCell::onEnter() {
    setBoxStatus();
    CCSafeNotificationCenter::observe(this, {kEggBoard, kEggSmashed, kAllEggsSmashed, kEggBoxClaimed},
                                      [this] { setBoxStatus(); });
}

void EggRhexisBoxCell::setBoxStatus() {
    const auto& boxes = eggs().getBoxReward();
    if (m_index >= static_cast<int>(boxes.size())) return;
    const EggScoreBox& box = boxes[m_index];
    const bool isOpen = eggs().isBoxRewardOpen(m_index);
    // The limit is inclusive: with a box at 300, a score of 299 leaves it grey and 300 makes it
    // claimable. A box without a reward id never is.
    m_isCanReward = !isOpen && !box.rewardId.empty() && eggs().getScore() >= box.score;
    ui->m_numLabel->setString(box.rewardId.empty() ? "" : decimals(box.score, 0));
    CCCommonUtilsForLua::setSpriteGray(ui->m_rewardSp, !isOpen && !m_isCanReward);
    if (isOpen) return setBoxOpen();
    ui->m_rewardSp->setFrame("quest_box_closed.png");
    ui->m_rewardSp->setScale(kRest);
}

void EggRhexisBoxCell::setBoxOpen() const {
    ui->m_rewardSp->setFrame("quest_box.png");
    ui->m_rewardSp->setScale(0.7f);
}

bool EggRhexisBoxCell::onTouchBegan(float x, float y) {
    constexpr float kPressed = 0.55f;
    if (!isTouchInside(this, x, y)) return false;
    hasMoved_ = false;
    ui->m_rewardSp->setScale(kRest);
    scaleTo(kPressed);
    return true;
}

void EggRhexisBoxCell::onTouchMoved(float, float) {
    // Any movement cancels the tap, since isTap reads this flag.
    hasMoved_ = true;
    ui->m_rewardSp->stopAllActions();
    ui->m_rewardSp->setScale(kRest);
}

void EggRhexisBoxCell::scaleTo(float scale) const {
    ui->m_rewardSp->stopAllActions();
    ui->m_rewardSp->runAction(actions::scaleTo(0.2f, scale));
}

/// A box that was reached is claimed, any other one shows what it holds.
void EggRhexisBoxCell::onTap(float, float) {
    const auto& boxes = eggs().getBoxReward();
    if (m_index >= static_cast<int>(boxes.size())) return;
    const std::string& rewardId = boxes[m_index].rewardId;
    if (m_isCanReward) {
        std::make_shared<EggBoxRewardCmd>(m_index, rewardId)->send();
        // Cleared without waiting for the reply, so that a second tap can't send the claim again;
        // the next setBoxStatus works it out anew.
        m_isCanReward = false;
        setBoxOpen();
    } else if (const Array rewards = GlobalData::getCachedRewardData(rewardId); !rewards.empty()) {
        openDialog("RewardShowView", {rewards, getLang("175400")});
    }
}
