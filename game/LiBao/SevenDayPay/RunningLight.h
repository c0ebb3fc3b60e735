// The light that runs around the prizes of the lucky draw: it speeds up, jumps about, and slows down onto the prize that
// the server has drawn. It moves by ticks of a twentieth of a second.
#pragma once

class RunningLight {
public:
    static constexpr int kSlots = 10;

    /// From the first slot to `end`; both are counted from 1.
    void start(int end);
    void tick();
    void stop() { step_ = Step::Resting; }
    bool isRunning() const { return step_ != Step::Resting; }
    int slot() const { return slot_; }

private:
    enum class Step { Resting, SpeedingUp, Fast, RunningIn, SlowingDown };
    void advance(int slots = 1);

    Step step_ = Step::Resting;
    int slot_ = 1, end_ = 1;
    /// How many ticks the light stands on a slot, and how many it has stood.
    int pace_ = 0, ticks_ = 0;
};
