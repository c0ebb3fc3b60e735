/*
 * Shows one quest as a row of the list and handles its buttons and taps. Rows are reused:
 * `refreshCell` hands over a quest and its place, and `draw` sets everything that depends on them.
 * A claim leaves the row's index and the button's position in `questList()`, where the refresh
 * that follows finds them: the row at that index plays its change, and the stage bar starts its
 * spark from the position. The shower of resources is left to the screen, which is told by a
 * notice.
 */
#include "game/quest/QuestViewCell.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/quest/QuestLook.h"
#include "game/quest/QuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"
#include "host/SoundController.h"

std::shared_ptr<QuestViewCell> QuestViewCell::create() {
    auto cell = std::make_shared<QuestViewCell>();
    if (!QuestCellTask_v2_ui::create(*cell)) return nullptr;
    // Touches go on to the list, which could not be scrolled from a row otherwise.
    cell->setSwallowsTouches(false);
    return cell;
}

void QuestViewCell::refreshCell(const QuestInfo& quest, int idx) {
    m_info = quest;
    m_index = idx;
    AnimationManager& animation = *ui->mAnimationManager;
    // A reused row may still be playing the change for the quest it showed before.
    animation.stop();
    int& changed = questList().changeIndex;
    // Only the row that was claimed plays sequence "2", and `draw` waits for its end, so the old
    // contents stay until then. The index is reset to -1 first, so the next refresh doesn't play
    // it again. If the sequence can't run, the row is drawn directly.
    if (changed != m_index) return draw();
    changed = -1;
    animation.setAnimationCompletedCallback([this] { draw(); });
    if (!animation.runAnimationsForSequenceNamed("2")) draw();
}

void QuestViewCell::draw() {
    constexpr float kNameWidth = 440;
    // A new drawing ends the claim that was under way and lets the button be pressed again.
    m_rewardClick = false;
    m_waitInterface.remove();
    ui->m_cellNode->setOpacity(255);

    const bool inProgress = m_info.state() == QuestState::ACCEPT;
    const bool toDoHere = inProgress && isSpecialTask(m_info);
    // Exactly one of the two buttons is visible. A special task still in progress uses the reward
    // button too, in blue, since a press on it does the task instead of claiming.
    const bool claims = m_info.state() == QuestState::COMPLETE || isReached(m_info) || toDoHere;
    ui->m_btnReward->setVisible(claims);
    ui->m_btnGoTo->setVisible(!claims);
    CCCommonUtilsForLua::setButtonSprite(ui->m_btnReward, toDoHere ? "but_blue.png" : "btn_green3.png");
    const char* title = toDoHere                                                       ? "103658"
                        : isPageTask(m_info) && m_info.state() == QuestState::COMPLETE ? "133109"
                                                                                       : "107516";
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, getLang(title));

    ui->m_nameTxt->setString(m_info.name());
    // As wide as its text, so that it stands beside the picture.
    const Size name = ui->m_nameTxt->getLabel()->getContentSize();
    // The width follows the text up to the limit: a name of 300 gets 300, one of 600 gets 440.
    ui->m_nameTxt->setContentSize({std::min(name.width, kNameWidth), ui->m_nameTxt->getContentSize().height});
    fitMarqueeStyle(ui->m_nameTxt);
    ui->m_titleTxt->setString(getLang("107529"));
    showQuestIcon(m_info, *ui->m_picHead);
    showProgress(m_info, *ui->m_progressTxt, *ui->m_progress);
}

void QuestViewCell::onRewardBtnClick() {
    // Special tasks in progress are done here and end the press; once complete they give false and
    // are claimed like other quests.
    if (runSpecialTask(m_info)) {
        // The shop alone brings nothing yet: something has to be bought there.
        if (!isShopTask(m_info)) CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, getLang("107516"));
        return;
    }
    // `m_rewardClick` blocks a second press on this row until it is drawn again, and
    // `isGettingReward` blocks it while some other claim is running.
    if (m_rewardClick || QuestController::isGettingReward()) return;
    if (const int resource = shownResource(m_info); resource != -1)
        CCSafeNotificationCenter::postNotification(MSG_PLAY_DROP_RD, resource);
    // Index and position are stored before the request, because the refresh that answers it reads
    // both.
    questList().changeIndex = m_index;
    m_rewardClick = true;
    m_waitInterface.show(ui->m_btnReward);
    const Size button = ui->m_btnReward->getContentSize();
    questList().claimPoint = ui->m_btnReward->convertToWorldSpace({button.width / 2, button.height / 2});
    QuestController::getReward(m_info.itemId());
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_reward");
}

void QuestViewCell::onGoToBtnClick() { openQuestDetail(m_info); }

bool QuestViewCell::isInside(float x, float y) const { return isTouchInside(ui->m_cellBG, x, y); }

/// While the tutorial waits for a tap on the list, that one opens nothing.
bool QuestViewCell::onTouchBegan(float x, float y) { return questList().guideKey != "AC_normal" && isInside(x, y); }

bool QuestViewCell::isTap(const Touch& touch) const { return std::fabs(touch.way().y) < kTapHeight; }

void QuestViewCell::onTap(float x, float y) {
    // The reward button handles its own press; without this check a claim would open the detail as
    // well.
    if (!isInside(x, y) || isTouchInside(ui->m_btnReward, x, y)) return;
    SoundController::playEffects("ui_confirm");
    openQuestDetail(m_info);
}
