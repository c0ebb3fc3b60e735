/*
 * Runs a prize wheel as a small state machine that a scheduled tick drives. A spin speeds up and
 * then circles until stopAt has set a target, from which the rest of the way is worked out; arrive
 * sets the exact angle and reports it. While the wheel is idle the same rotation follows the
 * finger, and the direction of a quick swing stays for the next spin. The slots hang on the
 * turning node, while the wheel itself is the node that takes the touches.
 */
#include "game/utility/PrizeWheel.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/gameConst.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItemDescNode.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/GCMRewardController.h"
#include "host/PortActController.h"
#include "host/ToolController.h"

namespace {

// The full speed is derived from the radius, 2 * 260 = 520 degrees a second, so a change of the
// radius changes both.
constexpr float kTurn = 360, kRadius = 260;
/// Degrees in a second.
constexpr float kFullSpeed = 2 * kRadius, kApproachSpeed = 100;

float within(float degrees) {
    // fmod keeps the sign, so -30 stays -30 and becomes 330 below; 750 becomes 30.
    const float rest = std::fmod(degrees, kTurn);
    return rest < 0 ? rest + kTurn : rest;
}

}  // namespace

void takeWheelPrizes(const std::vector<WheelPrize>& prizes) {
    // The bag takes new totals, so what was won several times is added up first.
    std::map<std::string, int> won;
    for (const WheelPrize& prize : prizes) won[prize.itemId] += prize.count;
    Array goods;
    for (const auto& [id, count] : won) {
        Dictionary item{{"itemId", id}};
        // For an item already held the entry names that stack and its new total: 7 held and wins
        // of 2 and 3 give "12". The sum is made in 64 bits.
        if (const ToolInfo held = ToolController::getToolInfoByIdForLua(id)) {
            item.set("uuid", held.uuid());
            item.set("count", std::to_string(std::int64_t{held.getCNT()} + count));
        }
        goods.add(item);
    }
    GCMRewardController::retReward(Dictionary{{"goods", goods}});
}

void flyWheelPrizes(const std::vector<WheelPrize>& prizes) {
    constexpr char kGoods[] = "7";
    Array flying;
    // Prizes are not added up here, so an item won twice flies twice.
    for (const WheelPrize& prize : prizes) {
        Dictionary value{{"id", prize.itemId}, {"num", std::to_string(prize.count)}, {"isGoldBox", true}};
        if (prize.isImportant) value.set("isImportant", true);
        flying.add(Dictionary{{"type", kGoods}, {"value", value}});
    }
    PortActController::flyReward(flying, true);
}

std::shared_ptr<PrizeWheel> PrizeWheel::create(Node& area, Node& turning, Node& description) {
    auto wheel = std::make_shared<PrizeWheel>();
    wheel->turning_ = &turning;
    for (Slot*& place : wheel->slots_) {
        auto slot = std::make_shared<Slot>();
        if (!WheelSlot_ui::create(*slot)) return nullptr;
        slot->setAnchorPoint(0.5f, 0.5f);
        place = slot.get();
        turning.addChild(slot);
    }
    // This reaches through all slot pointers, so it must wait until the loop has filled them.
    wheel->showPrizes({});
    // The panel is optional; without it describe only remembers which slot is pressed.
    if (const NodePtr panel = CommonItemDescNode::create()) {
        wheel->description_ = panel.get();
        panel->setVisible(false);
        description.addChild(panel);
    }
    wheel->setContentSize(area.getContentSize());
    wheel->setTouchEnabled(true);
    // Behind what else stands on the wheel: buttons in its middle get their touches first.
    area.addChild(wheel, -1);
    return wheel;
}

// Twelve slots are 30 degrees apart; the lower bound avoids a division by zero when there are
// none.
float PrizeWheel::slotAngle() const { return kTurn / static_cast<float>(std::max(count_, 1)); }

void PrizeWheel::showPrizes(std::vector<WheelPrize> prizes, int slots) {
    count_ = std::clamp(slots, 0, kSlots);
    prizes_ = std::move(prizes);
    // Missing prizes become empty ones and surplus ones are dropped, so prizes_ has count_
    // entries.
    prizes_.resize(static_cast<std::size_t>(count_));
    for (std::size_t k = 0; k < slots_.size(); ++k) {
        Slot& slot = *slots_[k];
        slot.setVisible(k < prizes_.size());
        if (!slot.isVisible()) continue;
        // The minus sign lays the slots out against the clock. Slot 3 of 12 is at -90 degrees, so
        // x = -260 and y = 0, the left side.
        const float angle = -slotAngle() * static_cast<float>(k) * std::numbers::pi_v<float> / 180;
        slot.setPosition(kRadius * std::sin(angle), kRadius * std::cos(angle));
        const WheelPrize& prize = prizes_[k];
        const WheelSlot_ui& ui = *slot.ui;
        ui.m_iconNode->removeAllChildren();
        ui.m_countLabel->setString(prize.itemId.empty() ? "" : std::to_string(prize.count));
        ui.m_countBg->setVisible(!prize.itemId.empty());
        if (prize.itemId.empty()) continue;
        // Quality 1 takes the frame color_c_0; lower values are raised to 1 so that the number
        // cannot be negative.
        const std::string frame = "color_c_" + std::to_string(std::max(prize.quality, 1) - 1) + ".png";
        constexpr float kIcon = 88, kGround = 95;
        addPicture(*ui.m_iconNode, CCLoadSprite::createSprite(frame), kGround);
        CCCommonUtilsForLua::createGoodsIcon(prize.itemId, ui.m_iconNode, {kIcon, kIcon});
        // The icon's own ground would cover the frame that was added before it.
        if (Node* ground = ui.m_iconNode->getChildByTag(GOODS_BG_TAG)) ground->setVisible(false);
        if (prize.isImportant) addParticles(*ui.m_iconNode, "Upgradegift4_", 2);
    }
}

// Changes only what describe reads; the icons on the slots stay as they are, and the number of
// slots is that of the last showPrizes.
void PrizeWheel::announce(std::vector<WheelPrize> prizes) {
    prizes_ = std::move(prizes);
    prizes_.resize(static_cast<std::size_t>(count_));
}

void PrizeWheel::turnTo(float degrees) {
    rotation_ = degrees;
    turning_->setRotation(degrees);
    // Turning each slot back by the same angle keeps its icon upright.
    for (Slot* slot : slots_) slot->setRotation(-degrees);
}

void PrizeWheel::turnBy(float degrees) { turnTo(within(rotation_ + degrees)); }

void PrizeWheel::spin() {
    if (isTurning()) return;
    step_ = Step::SpeedingUp;
    speed_ = 0;
    // An old result is forgotten here, so stopAt has to be called after spin, not before it.
    target_.reset();
    describe(-1);
    timer_ = schedule([this](float dt) { tick(dt); });
}

// A slot lies as far against the clock as the wheel must turn with it: slot 3 of 12 needs a
// rotation of 90 degrees. The angle uses the present number of slots, so showPrizes must not
// change that afterwards.
void PrizeWheel::stopAt(int slot) { target_ = slotAngle() * static_cast<float>(slot); }

void PrizeWheel::hurry() {
    if (target_) arrive();
}

void PrizeWheel::rest() {
    stopTicking();
    turnTo(0);
}

void PrizeWheel::stopTicking() {
    step_ = Step::Idle;
    target_.reset();
    // The timer's id is cleared as it is handed over, so a second call does nothing.
    if (timer_ != 0) unschedule(std::exchange(timer_, 0));
}

void PrizeWheel::arrive() {
    // The target is read before stopTicking clears it. The wheel is idle by the time the callback
    // runs, so that may start another spin.
    turnTo(within(target_.value_or(0)));
    stopTicking();
    if (stopped) stopped();
}

void PrizeWheel::tick(float dt) {
    constexpr float kLeastWait = 1, kMostWait = 10;
    switch (step_) {
        case Step::Idle: return;
        case Step::SpeedingUp:
            speed_ = std::min(speed_ + kFullSpeed * dt, kFullSpeed);
            if (speed_ >= kFullSpeed) step_ = Step::Waiting, waited_ = 0;
            break;
        case Step::Waiting:
            // Even an early result waits until the wheel has turned at full speed for more than a
            // second.
            if (waited_ > kLeastWait && target_) {
                step_ = Step::Planning;
            } else if (waited_ > kMostWait) {
                // The wheel is back at its start and idle before gaveUp runs. A result that comes
                // later can still be shown by hurry.
                rest();
                if (gaveUp) gaveUp();
                return;
            }
            waited_ += dt;
            break;
        case Step::Planning:
            // This is the way left in the direction of the turn, one to three rounds. Clockwise
            // from 100 to a target of 90 it is 720 - 10 = 710, and 100 + 710 is 90 again after two
            // rounds. Taken as a speed and lowered by half of itself each second, it reaches zero
            // after two seconds, having covered just those 710 degrees.
            speed_ = 2 * kTurn - (rotation_ - *target_) * direction_;
            slowing_ = speed_ / 2;
            step_ = Step::SlowingDown;
            // What is left to turn is planned to the end.
            if (runsOut) return tick(dt);
            break;
        case Step::SlowingDown:
            if (runsOut) {
                // The mean of the speeds before and after the step gives the exact way under even
                // braking, whatever the frame time. From 710 with dt 0.5 the speed falls to 532.5
                // and the wheel turns 310.625 degrees. A turn by the new speed alone would fall
                // short of the plan.
                const float before = std::exchange(speed_, std::max(speed_ - slowing_ * dt, 0.0f));
                turnBy((before + speed_) / 2 * dt * direction_);
                if (speed_ <= 0) arrive();
                return;
            }
            // Without runsOut the braking ends at 100 degrees a second, and the remaining steps
            // find the target.
            if (speed_ > kApproachSpeed) speed_ = std::max(speed_ - slowing_ * dt, kApproachSpeed);
            else step_ = Step::Approaching;
            break;
        case Step::Approaching:
            turnBy(speed_ * 3 * dt * direction_);
            // Measured only after the turn above, else the last stretch would miss by that much.
            // From 80 to 90 there are 10 degrees left, from 100 to 90 there are 350.
            left_ = within(*target_ - rotation_);
            step_ = Step::Arriving;
            return;
        case Step::Arriving: {
            // The last stretch always turns clockwise.
            const float way = std::min(left_, kApproachSpeed * dt);
            // The step is never longer than what is left, so left_ ends at exactly zero and the
            // wheel does not overshoot.
            left_ -= way;
            turnBy(way);
            if (left_ <= 0) arrive();
            return;
        }
    }
    // Reached by the steps that break; those that return have done their own turning or need none.
    turnBy(speed_ * dt * direction_);
}

void PrizeWheel::describe(int slot) {
    // Remembered even for an empty slot or without a panel, because onTouchMoved uses it to tell a
    // press from a drag.
    pressedSlot_ = slot;
    if (!description_) return;
    const bool isShown = slot >= 0 && slot < static_cast<int>(prizes_.size()) && !prizes_[slot].itemId.empty();
    description_->setVisible(isShown);
    if (!isShown) return;
    const std::string& item = prizes_[slot].itemId;
    CommonItemDescNode::setItemNameAndContent(description_, CCCommonUtilsForLua::getNameById(item),
                                              getLang(fieldOf(item, "description")));
}

bool PrizeWheel::onTouchBegan(float x, float y) {
    if (isTurning() || !isPointInside({x, y})) return false;
    pressed_ = {x, y};
    pressedRotation_ = rotation_;
    pressedSecond_ = std::floor(getTimeStamp());
    axis_ = Axis::None;
    offset_ = 0;
    const auto slot = std::find_if(slots_.begin(), slots_.end(), [&](const Slot* one) {
        return one->isVisible() && one->isPointInside({x, y});
    });
    describe(slot == slots_.end() ? -1 : static_cast<int>(slot - slots_.begin()));
    // A press beside the slots sets the next spin back to clockwise, unless a swing changes it; a
    // press on a slot keeps the last direction.
    if (slot == slots_.end()) direction_ = 1;
    return true;
}

void PrizeWheel::onTouchMoved(float x, float y) {
    constexpr float kPress = 20;
    if (isTurning()) return;
    if (pressedSlot_ >= 0) {
        // Small tremors keep the description open; beyond 20 points the press becomes a drag.
        if (ccpDistance(pressed_, {x, y}) <= kPress) return;
        describe(-1);
    }
    drag({x, y});
}

void PrizeWheel::drag(Vec2 to) {
    constexpr float kLeast = 30, kDegreesAPoint = 270.0f / 640;
    if (axis_ == Axis::None) {
        // The axis is chosen once for each touch, after 30 points, so the finger's first wobble
        // does not decide it.
        if (ccpDistance(pressed_, to) <= kLeast) return;
        const Vec2 from = convertToNodeSpace(pressed_), now = convertToNodeSpace(to);
        const Size size = getContentSize();
        axis_ = std::fabs(now.x - from.x) > std::fabs(now.y - from.y) ? Axis::Horizontal : Axis::Vertical;
        // The wheel follows the finger: above the middle a move to the right turns it clockwise,
        // and so does a move upwards on the left half. On the opposite halves the same moves turn
        // it back.
        const bool withClock = axis_ == Axis::Horizontal ? from.y > size.height / 2 : from.x < size.width / 2;
        direction_ = withClock ? 1.0f : -1.0f;
        return;
    }
    // Where the screen is read from the right, the wheel is mirrored.
    const float across = convertToNodeSpace(to).x - convertToNodeSpace(pressed_).x;
    offset_ = axis_ == Axis::Horizontal ? std::copysign(to.x - pressed_.x, across) : to.y - pressed_.y;
    // Counting from the rotation at the press, not from the last move, keeps errors from adding
    // up. A drag across 640 points makes 270 degrees, one of 64 makes 27.
    turnTo(pressedRotation_ + offset_ * kDegreesAPoint * direction_);
}

void PrizeWheel::onTouchEnded(float, float) {
    constexpr float kSwing = 250;
    describe(-1);
    // Quick means released within the same whole second of the clock as the press: 10.1 to 10.9
    // counts, 10.9 to 11.1 does not.
    const bool isQuick = axis_ != Axis::None && std::floor(getTimeStamp()) == pressedSecond_;
    if (isTurning() || !isQuick || std::fabs(offset_) < kSwing) return;
    // The next spin turns the way the finger has swung.
    if (offset_ < 0) direction_ = -direction_;
    // direction_ now holds the sense of the swing, so a spin started in this callback carries it
    // on: an offset of -300 with direction 1 has become -1.
    if (swung) swung();
}
