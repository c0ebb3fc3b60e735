// The box springs open: coins, the multiple of the gold, and what it held. Then the mine is locked for a while.
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "game/brotherhood/FBOpenBoxAni.h"
#include "game/brotherhood/TreasureView.h"
#include "game/utility/Particles.h"
#include "host/SocialController.h"

// Takes the answer to the dig and starts a chain of timed steps: playRewardAni, playParAni if
// there is a multiple, openRewardView, showCD. The reply has to be stored first, because
// multiple() reads it from m_rewardDic in the steps that follow.
void TreasureView::digMineSuccess(const Dictionary& reply) {
    constexpr float kUntilMultiple = 0.2f;
    m_rewardDic = reply;
    m_timeCount = 0;
    // Otherwise the check that runs each second would set the box and the help by itself in the
    // middle of the animation. showCD turns it on again.
    checksMine_ = false;
    showHelp(false);
    showBox(true);
    // The three stretches take 0.07 + 0.08 + 0.05 = 0.2 seconds, so the box is at rest again just
    // when playRewardAni starts.
    ui->m_boxNode->runAction(actions::sequence(
        {actions::scaleTo(0.07f, 1, 1.5f), actions::scaleTo(0.08f, 1, 0.8f), actions::scaleTo(0.05f, 1, 1)}));
    ui->m_boxEffectNode->addChild(FBOpenBoxAni::create(multiple()));
    scheduleOnce([this] { playRewardAni(); }, kUntilMultiple);
}

void TreasureView::playRewardAni() {
    constexpr float kUntilReward = 1.2f, kFirstScale = 1.5f;
    if (multiple() <= 1) {
        scheduleOnce([this] { openRewardView(); }, kUntilReward);
        return;
    }
    const NodePtr picture = multiplePicture(multiple());
    // Without a picture the chain still has to go on, or the reward would not open.
    if (!picture) return playParAni();
    picture->setScale(kFirstScale);
    ui->m_boxEffectNode->addChild(picture, 1);
    // The sparks start after 0.7 seconds. What is left takes 1.43 seconds, so the picture has
    // removed itself shortly before the reward opens, 1.5 seconds after the sparks.
    picture->runAction(actions::sequence({actions::scaleTo(0.7f, 1, 1.4f), actions::call([this] { playParAni(); }),
                                          actions::scaleTo(0.07f, 1, 0.8f), actions::scaleTo(0.06f, 1, 1.3f),
                                          actions::scaleTo(0.15f, 1, 0.7f), actions::scaleTo(0.15f, 1, 1.1f),
                                          actions::delay(0.5f), actions::fadeOut(0.5f), actions::removeSelf()}));
}

void TreasureView::playParAni() {
    constexpr int kMost = 10;
    constexpr float kUntilReward = 1.5f;
    addParticles(*ui->m_boxEffectNode, "ScienceOut_", 8, 1);
    if (multiple() == kMost) {
        addParticles(*ui->m_boxEffectNode, "LevelUp_", 1, 1);
        addParticles(*ui->m_boxEffectNode, "LevelUp_", 1, 3);
    }
    scheduleOnce([this] { openRewardView(); }, kUntilReward);
}

void TreasureView::openRewardView() {
    constexpr float kUntilLocked = 2.4f;
    openDialog("TreasureRewardView", {m_rewardDic}, {.useAnimation = false, .needLayout = false});
    scheduleOnce([this] { showCD(); }, kUntilLocked);
}

void TreasureView::showCD() {
    ui->m_boxEffectNode->removeAllChildren();
    showBox(false);
    showProgress(SocialController::exp(), SocialController::xml_exp(), getLang("107005", shownLevel()));
    ui->m_lockNode->setVisible(true);
    showLevel();
    // Has to come before the check below, which would return at once and leave the lock without
    // its time.
    checksMine_ = true;
    checkBaoZang();
}
