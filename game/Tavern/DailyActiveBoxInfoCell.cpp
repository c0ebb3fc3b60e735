/*
 * Draws one box over the bar of the day's points and answers touches on it. The number, place and
 * look are fixed in create; the state is painted by updateInfo, first in onEnter and again at each
 * DAILYQEUST_BOX_INIT. A press shrinks the picture, its end restores the size, and a tap opens
 * DailyActiveBoxInfoView or, for a box already taken, shows a hint.
 */
#include "game/Tavern/DailyActiveBoxInfoCell.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/AnimationManager.h"
#include "engine/Texture.h"
#include "game/Tavern/DailyActiveGuide.h"
#include "game/utility/Particles.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonHints.h"
#include "host/DailyActiveController.h"

namespace {

/// Scales of the picture.
constexpr float kClosed = 0.6f, kTaken = 0.8f, kPressed = 0.5f;

// Asks the controller at each call, so the cell has no copy of the state that could grow stale
// between a notification and a tap.
DailyActiveBox stateOf(int box) {
    const auto boxes = DailyActiveController::boxes();
    return valueIn(boxes, box);
}

}  // namespace

// At castle level 20, place 3 gives Better and place 7 gives Best; at level 19 both give Usual.
DailyActiveBoxInfoCell::Look DailyActiveBoxInfoCell::lookOf(int place, int castleLevel) {
    constexpr int kLargeCastle = 20, kBetter = 3, kBest = 7;
    if (castleLevel < kLargeCastle) return Look::Usual;
    return place == kBetter ? Look::Better : place == kBest ? Look::Best : Look::Usual;
}

std::shared_ptr<DailyActiveBoxInfoCell> DailyActiveBoxInfoCell::create(int box, int place, Look look) {
    auto cell = std::make_shared<DailyActiveBoxInfoCell>();
    if (!DailyActiveBoxInfoCell_lua_ui::create(*cell)) return nullptr;
    cell->box_ = box;
    cell->place_ = place;
    // Lets a drag that begins on a box reach the scroll view around it.
    cell->setSwallowsTouches(false);
    if (look != Look::Usual) {
        constexpr float kLarger = 1.2f;
        const char* frame = look == Look::Better ? "item658.png" : "item610.png";
        cell->ui->m_rewardSp->setFrame(SpriteFrameCache::getInstance().has(frame) ? frame : "item302.png");
        // Set on m_rewardNode because updateInfo and the touch handlers overwrite the scale of
        // m_rewardSp.
        cell->ui->m_rewardNode->setScale(kLarger);
    }
    return cell;
}

void DailyActiveBoxInfoCell::onEnter() {
    CCSafeNotificationCenter::observe(this, DAILYQEUST_BOX_INIT, [this] { updateInfo(); });
    updateInfo();
}

void DailyActiveBoxInfoCell::updateInfo() {
    const DailyActiveBox box = stateOf(box_);
    ui->m_pointTTF->setString(box.point);
    // updateInfo runs again at each notification; without this the effects would pile up.
    ui->m_particleNode->removeAllChildren();
    ui->m_particleNode2->removeAllChildren();
    if (box.state == BOX_GET_REWARD) {
        ui->m_rewardSp->setFrame("quest_box.png");
        ui->m_rewardSp->setScale(kTaken);
    }
    ui->m_rewardSp->setGray(box.state == BOX_UN_COMPLETE);
    ui->mAnimationManager->runAnimationsForSequenceNamed(box.state == BOX_COMPLETE ? "Action" : "Default");
    if (box.state != BOX_COMPLETE) return;
    for (const char* effect : {"Feedback_2", "Feedback_3", "Feedback_4"}) {
        addParticle(*ui->m_particleNode, effect);
    }
    addParticle(*ui->m_particleNode2, "Feedback_1");
}

bool DailyActiveBoxInfoCell::onTouchBegan(float x, float y) {
    // Refusing the touch here also keeps onTouchEnded and onTap from following.
    if (dailyActiveGuide::step == dailyActiveGuide::kBoxes || !ui->m_rewardSp->isPointInside({x, y})) return false;
    ui->m_rewardSp->setScale(kPressed);
    return true;
}

void DailyActiveBoxInfoCell::onTouchEnded(float, float) {
    // The state is read again because the box may have been taken since the press began.
    ui->m_rewardSp->setScale(stateOf(box_).state == BOX_GET_REWARD ? kTaken : kClosed);
}

void DailyActiveBoxInfoCell::onTap(float, float) {
    if (stateOf(box_).state == BOX_GET_REWARD) CCCommonUtilsForLua::flyHint(getLang("133192"));
    else openDialog("DailyActiveBoxInfoView", {box_, place_});
}
