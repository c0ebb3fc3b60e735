#include "game/quest/QuestViewCell.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/quest/QuestLook.h"
#include "game/quest/QuestNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notifications.h"

std::shared_ptr<QuestViewCell> QuestViewCell::create(int) {
    auto cell = std::make_shared<QuestViewCell>();
    return QuestCellTask_v2_ui::create(*cell) ? cell : nullptr;
}

void QuestViewCell::refreshCell(const Row& row, int idx) {
    m_info = row.quest;
    list_ = row.list;
    m_index = idx;
    AnimationManager& animation = *ui->mAnimationManager;
    animation.stop();
    if (list_->changeIndex != m_index) return draw();
    list_->changeIndex = -1;
    ui->m_btnReward->setEnabled(false);
    ui->m_btnGoTo->setEnabled(false);
    animation.setAnimationCompletedCallback([this] { draw(); });
    if (!animation.runAnimationsForSequenceNamed("2")) draw();
}

void QuestViewCell::draw() {
    constexpr float kPicture = 110, kNameWidth = 440;
    m_rewardClick = false;
    m_waitInterface.remove();
    ui->m_cellNode->setOpacity(255);

    const bool inProgress = m_info.state() == QuestState::ACCEPT;
    const bool toDoHere = inProgress && isSpecialTask(m_info);
    const bool claims = m_info.state() == QuestState::COMPLETE || isReached(m_info) || toDoHere;
    ui->m_btnReward->setVisible(claims);
    ui->m_btnReward->setEnabled(true);
    ui->m_btnGoTo->setVisible(!claims);
    ui->m_btnGoTo->setEnabled(true);
    CCCommonUtilsForLua::setButtonSprite(ui->m_btnReward, toDoHere ? "but_blue.png" : "btn_green3.png");
    const char* title = toDoHere ? "103658" : isPageTask(m_info) && !inProgress ? "133109" : "107516";
    CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, getLang(title));

    ui->m_nameTxt->setString(m_info.name());
    // As wide as its text, so that it stands beside the picture.
    const Size name = ui->m_nameTxt->getLabel()->getContentSize();
    ui->m_nameTxt->setContentSize({std::min(name.width, kNameWidth), ui->m_nameTxt->getContentSize().height});
    fitMarqueeStyle(ui->m_nameTxt);
    ui->m_titleTxt->setString(getLang("107529"));
    showQuestIcon(m_info, *ui->m_picHead, kPicture);
    showProgress(m_info, *ui->m_progressTxt, *ui->m_progress);
}

void QuestViewCell::onRewardBtnClick() {
    const auto refused = tied(this, [this, id = m_info.itemId()] {
        if (m_info.itemId() == id) draw();
    });
    if (runSpecialTask(m_info, refused)) {
        // The shop alone brings nothing yet: something has to be bought there.
        if (!isShopTask(m_info)) CCCommonUtilsForLua::setButtonTitle(ui->m_btnReward, getLang("107516"));
        return;
    }
    if (m_rewardClick || QuestController::isGettingReward()) return;
    if (const int resource = shownResource(m_info); resource != -1)
        CCSafeNotificationCenter::postNotification(MSG_PLAY_DROP_RD, resource);
    list_->changeIndex = m_index;
    m_rewardClick = true;
    m_waitInterface.show(ui->m_btnReward);
    const Size button = ui->m_btnReward->getContentSize();
    list_->claimPoint = ui->m_btnReward->convertToWorldSpace({button.width / 2, button.height / 2});
    QuestController::getReward(m_info.itemId());
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, "AC_reward");
}

void QuestViewCell::onGoToBtnClick() {
    openDialog("QuestDetailView", {m_info}, {.useAnimation = false, .needLayout = false});
}
