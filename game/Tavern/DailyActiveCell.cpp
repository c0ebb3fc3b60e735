/*
 * Shows one of the day's tasks on a card that can be used again for another task. An empty card
 * comes from create; setData fills it, clears what the earlier task left behind, and plays the
 * unlocking if the task asks for it. The card keeps just the task's id, so a tap looks the task up
 * afresh and then either names the level it needs or opens DailyActiveItemInfoView.
 */
#include "game/Tavern/DailyActiveCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "game/Tavern/DailyActiveGuide.h"
#include "game/utility/DeviceSize.h"
#include "host/CommonNodes.h"
#include "host/DailyActiveController.h"
#include "host/TipsView.h"
#include "host/ZKDailyActiveNode.h"

Size DailyActiveCell::size() { return {sized(208, 484), sized(309, 580)}; }

std::shared_ptr<DailyActiveCell> DailyActiveCell::create() {
    auto cell = std::make_shared<DailyActiveCell>();
    if (!DailyactiveViewCell_lua_ui::create(*cell, ViewType::Titled, size())) return nullptr;
    // Grey for good: later only the visibility of this node changes.
    cell->ui->m_lockNode->setGray(true);
    cell->setSwallowsTouches(false);
    return cell;
}

void DailyActiveCell::setData(const std::string& taskId) {
    const float picture = sized(144, 230);
    id_ = taskId;
    const DailyActiveTask task = DailyActiveController::task(taskId);
    ui->m_titleTTF->setString(task.name());
    fitMarqueeStyle(ui->m_titleTTF);
    ui->m_levelTTF->setString("+" + std::to_string(task.point()));
    // Capped at 1, and a task with no total counts as done, which avoids dividing by zero. 3 of 8
    // gives 0.375 and is shown as 38%.
    const double done = task.totalTimes() > 0 ? std::min(1.0, 1.0 * task.times() / task.totalTimes()) : 1;
    ui->m_numTTF->setString(std::to_string(std::lround(done * 100)) + "%");
    ui->m_icon->setFrame(task.icon());
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_icon, picture, true);

    // The card may have shown another task before.
    stopAllActions();
    // An unlocking that is still playing belongs to the earlier task.
    ui->m_spineNode->removeAllChildren();
    ui->m_stamp->stopAllActions();
    // Undoes a playStamp that was stopped halfway, with the stamp still above its place and partly
    // transparent.
    ui->m_stamp->setPosition(0, 0);
    ui->m_stamp->setOpacity(255);
    // A card reused during a press would otherwise stay small.
    ui->m_ownNode->setScale(1);
    // Despite its name, unlock() is true while the task is still locked; onTap reads it the same
    // way.
    const bool isLocked = task.unlock();
    // A task about to play its unlocking first looks locked, so that the animation has something
    // to open.
    showLocked(isLocked || task.playAni());
    ui->m_completeNode->setVisible(!isLocked && !task.playAni() && task.hasComplete());
    if (!task.playAni()) return;
    // Cleared before playing, so that the next setData for this task doesn't play it again.
    task.setPlayAni(false);
    playUnlock();
}

void DailyActiveCell::showLocked(bool isLocked) {
    ui->m_lockNode->setVisible(isLocked);
    ui->m_icon->setGray(isLocked);
    ui->m_bgIcon->setGray(isLocked);
    ui->m_ttfBg->setGray(isLocked);
}

void DailyActiveCell::playUnlock() {
    constexpr float kScale = 0.85f;
    // Only the lock goes at once, to make room for the animation; the pictures stay grey until it
    // ends.
    ui->m_lockNode->setVisible(false);
    const NodePtr animation = ZKDailyActiveNode::create();
    // Without an animation the card goes straight to its final look.
    if (!animation) return showLocked(false);
    animation->setScale(kScale);
    ui->m_spineNode->addChild(animation);
    // The card may show another task by then.
    ZKDailyActiveNode::setSpineState(animation, tied(animation.get(), [this] {
                                         ui->m_spineNode->removeAllChildren();
                                         showLocked(false);
                                     }));
}

// The stamp falls from 100 above its place while it fades in, and ends as setData leaves it.
// Whether m_completeNode is visible is not touched here.
void DailyActiveCell::playStamp(float seconds) {
    constexpr float kFrom = 100;
    ui->m_stamp->setPosition(0, kFrom);
    ui->m_stamp->setOpacity(0);
    ui->m_stamp->runAction(actions::spawn({actions::moveTo(seconds, {}), actions::fadeIn(seconds)}));
}

bool DailyActiveCell::onTouchBegan(float x, float y) {
    if (dailyActiveGuide::step == dailyActiveGuide::kTasks) return false;
    if (!isTouchInside(ui->m_bgIcon, x, y)) return false;
    constexpr float kPressed = 0.9f;
    ui->m_ownNode->setScale(kPressed);
    return true;
}

void DailyActiveCell::onTouchEnded(float, float) { ui->m_ownNode->setScale(1); }

void DailyActiveCell::onTap(float x, float y) {
    // The finger may have slid off the card's edge and still count as a tap.
    if (!isTouchInside(ui->m_bgIcon, x, y)) return;
    const DailyActiveTask task = DailyActiveController::task(id_);
    // The day's tasks may have changed since the card was filled.
    if (!task) return;
    if (task.unlock()) TipsView::show(getLang("133108", task.unlockLevel()));
    else openDialog("DailyActiveItemInfoView", {id_});
}
