/*
 * Shows a main-screen icon for the carnival, built on the first showing that finds time left, with
 * a countdown and a badge of waiting rewards. The controller calls showCarnivalNode when it learns
 * whether the account takes part; after that updateEvent rewrites the countdown and
 * MSG_carnival_data refreshes the badge. A press goes back to the controller, which holds the end
 * time and the tasks.
 */
#include "game/newuserquest/CarnivalIcon.h"

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "game/newuserquest/NewUserQuestController.h"
#include "game/newuserquest/NewUserQuestNotifications.h"
#include "game/utility/Skeletons.h"
#include "game/utility/UiCompoentParts.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

double timeLeft() { return carnival().m_activeTime - getWorldTime(); }

const HudIconRows icons{{"m_activityCarnivalNode", IconPlace::Carnival, makesIcon<CarnivalIcon>}};

}  // namespace

void CarnivalIcon::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_carnival_data, [this] { refreshCarnivalTip(); });
}

void CarnivalIcon::showCarnivalNode(bool visible) {
    if (visible && !isMade_) resetCarnivalNode();
    // Comes before updateEvent, as that returns early on a hidden icon; if the time is already up,
    // updateEvent hides it again.
    if (isMade_) setVisible(visible);
    refreshCarnivalTip();
    updateEvent();
}

void CarnivalIcon::resetCarnivalNode() {
    if (!isFunOpenByKey("Novice_Carnival")) return;
    constexpr int kSheets = 523;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    const double left = timeLeft();
    if (left <= 0) return;
    // Set only once time is known to be left, so a call that comes before the data (m_activeTime
    // is 0) or with the carnival switched off doesn't stop a later call from building the icon.
    isMade_ = true;
    const auto skeleton = createSkeleton("Spine/Imperial/Carnival_Icon.json", "Imperial/Imperial_32.atlas");
    if (!skeleton) return;
    skeleton->setPosition(hudParts::kMiddle);
    addChild(skeleton);
    constexpr float kFontSize = 18;
    time_ = hudParts::addStrip(*this, "carnivaltextbg.png", {45, -15}, format_time(left), {}, kFontSize).label;
    if (time_) time_->setName("CarnivalTimeLabel");
    const hudParts::Strip tip = hudParts::addBadge(*this, {85, 77}, 0.8f, 18);
    tipNode_ = tip.node;
    tip_ = tip.label;
    if (tipNode_) tipNode_->setName("m_activityCarnivalTipNode");
    if (tip_) tip_->setName("m_activityCarnivalTipLabel");
}

void CarnivalIcon::refreshCarnivalTip() {
    if (!tipNode_ || !carnival().isOpen()) return;
    const int waiting = carnival().getRewardQuestCount();
    tip_->setString(waiting);
    tipNode_->setVisible(waiting > 0);
}

void CarnivalIcon::updateEvent() {
    if (!time_ || !isVisible()) return;
    const double left = timeLeft();
    if (left > 0) time_->setString(format_time(left));
    else setVisible(false);
}

void CarnivalIcon::touchEvent() { carnival().openView(); }
