/*
 * Drives one run of the light as a small state machine: start() sets the target, tick() then
 * passes through each step in turn, and the run ends in Resting. The caller ticks it and reads
 * slot() after each tick.
 */
#include "game/LiBao/SevenDayPay/RunningLight.h"

#include "CommonLib/Random.h"

namespace {

/// The last slots, on which the light slows down.
constexpr int kLastSlots = 6;

}  // namespace

void RunningLight::start(int end) {
    constexpr int kFirstPace = 4;
    step_ = Step::SpeedingUp;
    slot_ = 1;
    end_ = end;
    pace_ = kFirstPace;
    ticks_ = 0;
}

void RunningLight::advance(int slots) {
    slot_ += slots;
    // A jump past the last slot lands on 1, whatever is left of it.
    if (slot_ > kSlots) slot_ = 1;
}

void RunningLight::tick() {
    constexpr int kFastTicks = 40, kFullSpeed = 1, kLongestJump = 3;
    switch (step_) {
        case Step::Resting: return;
        case Step::SpeedingUp:
            if (++ticks_ <= pace_) return;
            ticks_ = 0;
            advance();
            if (--pace_ <= kFullSpeed) step_ = Step::Fast;
            return;
        case Step::Fast:
            advance(1 + randomBelow(kLongestJump));
            if (++ticks_ > kFastTicks) step_ = Step::RunningIn;
            return;
        case Step::RunningIn:
            advance();
            // Six single steps must remain: for end 3 this holds at slot 7, as 7 + 6 - 3 is 10,
            // and the light then slows over 8, 9, 10, 1, 2 and 3.
            if ((slot_ + kLastSlots - end_) % kSlots != 0) return;
            step_ = Step::SlowingDown;
            pace_ = 1;
            ticks_ = 0;
            return;
        case Step::SlowingDown:
            if (++ticks_ < pace_) return;
            ticks_ = 0;
            advance();
            if (++pace_ > kLastSlots) step_ = Step::Resting;
            return;
    }
}
