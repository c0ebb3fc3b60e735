/*
 * Draws one chapter task and answers its two buttons. refreshCell stores the task's id, and
 * everything later reads the task's configuration and state through that id, so it has to run
 * before a button is used. A reward that isn't known yet is requested there and drawn once the
 * notification observed in onEnter names it. A second notification lets one cell point the player
 * to another: the cell whose task is named puts a frame on itself.
 */
#include "game/chapter/ChapterCell.h"

#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/controller/ChapterController.h"
#include "game/controller/ChapterNotifications.h"
#include "game/utility/RewardEntry.h"
#include "game/utility/Skeletons.h"
#include "game/utility/navigation.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GuideController.h"
#include "host/ImperialScene.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

void ChapterCell::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK, [this](const Value& reward) {
        if (reward.integer() == Value(field("reward")).integer()) showReward();
    });
    CCSafeNotificationCenter::observe(this, GET_TIP, [this](const Value& task) {
        if (task.integer() == Value(task_id).integer()) highlight();
    });
}

std::string ChapterCell::field(const char* name) const { return fieldOf(task_id, name); }

void ChapterCell::refreshCell(const Dictionary& task) {
    task_id = task.text("id");
    ui->m_taskDesLabel->setString(getLang(field("name"), field("target")));
    CCCommonUtilsForLua::setButtonTitle(ui->m_awardButton, getLang("168522"));
    CCCommonUtilsForLua::setButtonTitle(ui->m_enterButton, getLang("168523"));
    ui->m_receivedLabel->setString(getLang("168524"));
    // The cell may have shown another task before, and a frame left by highlight would now mark
    // the wrong one.
    ui->mParNode->removeAllChildren();
    showState();
    if (const std::string reward = field("reward"); !showReward() && !reward.empty())
        GlobalData::checkAndRequestRewardData(reward);
}

void ChapterCell::showState() {
    // A claim under way counts as claimed, so the award button is gone even while getTaskState
    // still says Complete.
    const int state = chapters().isClaiming(task_id) ? ChapterController::Claimed : chapters().getTaskState(task_id);
    ui->m_enterButton->setVisible(state == ChapterController::Open);
    ui->m_awardButton->setVisible(state == ChapterController::Complete);
    ui->m_receivedLabel->setVisible(state == ChapterController::Claimed);
    ui->m_completeIcon->setVisible(state == ChapterController::Complete || state == ChapterController::Claimed);
}

bool ChapterCell::showReward() {
    constexpr float kPicture = 40;
    const std::vector<RewardEntry> rewards = rewardsOf(field("reward"));
    ui->m_awardSprite->setVisible(!rewards.empty());
    ui->m_awardNumLabel->setVisible(!rewards.empty());
    if (rewards.empty()) return false;
    // Only the first entry is drawn: of wood and food, in this order, the cell shows the wood.
    const RewardEntry& first = rewards.front();
    ui->m_awardSprite->setFrame(CCLoadSprite::loadResource(RewardController::getPicByType(first.type, 1)));
    ui->m_awardSprite->setScale(0.8F);
    CCCommonUtilsForLua::setSpriteMaxSize(ui->m_awardSprite, kPicture);
    ui->m_awardNumLabel->setString(first.count.text());
    return true;
}

void ChapterCell::onAwardButtonClick() {
    if (chapters().getTaskState(task_id) != ChapterController::Complete) return;
    chapters().claim(task_id);
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "UI_chapter_reward");
    showState();
}

void ChapterCell::onEnterButtonClick() {
    const std::string first = field("Predecessors");
    // If task 12 names 11 as its predecessor and 11 is still open, a tap on 12 gives the hint and
    // posts 11, and the cell of 11 highlights itself. The return comes before the popups are
    // removed, so the list stays open to show it.
    if (!first.empty() && chapters().getTaskState(first) == ChapterController::Open) {
        LuaController::flyHint(getLang("710011"));
        CCSafeNotificationCenter::postNotification(GET_TIP, Value(first).integer());
        return;
    }
    const std::string guide = field("guide"), goType = field("gotype"), go = field("go");
    PopupViewController::removeAllPopupView();
    // A guide takes the place of the jump: gotype and go count only for a task without one.
    if (!guide.empty()) {
        ArmyController::setArmyTrainCache(task_id);
        return GuideController::setGuide(guide);
    }
    jumpToTarget(goType, go);
    if (const host::ImperialScene city = host::ImperialScene::getInstance()) city.setQuestEffect(1);
}

void ChapterCell::highlight() {
    ui->mParNode->removeAllChildren();
    const auto frame = createSkeleton("Spine/Imperial/Common_Frame.json", "Imperial/Imperial_32.atlas");
    if (!frame) return;
    ui->mParNode->addChild(frame);
}
