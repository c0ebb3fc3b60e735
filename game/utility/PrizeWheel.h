// A wheel of up to twelve prizes. The player turns it by hand while it rests; a spin ends where the server says.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "WheelSlot_ui.h"
#include "engine/Node.h"

struct WheelPrize {
    std::string itemId;
    int count = 0;
    /// From 1 (white): one more than the item's colour.
    int quality = 1;
    bool isImportant = false;
};

/// Puts what was won into the bag. A spin's request does it, for a player who closes the wheel early, too.
void takeWheelPrizes(const std::vector<WheelPrize>& prizes);
/// Shows them flying in.
void flyWheelPrizes(const std::vector<WheelPrize>& prizes);

class PrizeWheel : public Node {
public:
    static constexpr int kSlots = 12;

    /// The wheel covers `area`. `turning`, in its middle, carries the slots; in `description` stands what a pressed one holds.
    static std::shared_ptr<PrizeWheel> create(Node& area, Node& turning, Node& description);

    /// What lies on the slots, against the clock from the top. Those left over stay empty.
    void showPrizes(std::vector<WheelPrize> prizes, int slots = kSlots);

    /// What a pressed slot tells before anything lies on it.
    void announce(std::vector<WheelPrize> prizes);

    /// Turns until `stopAt`; without it the wheel gives up after ten seconds. It turns as the player swung it last.
    void spin();
    void spinWithClock() {
        direction_ = 1;
        spin();
    }
    /// The slot, counted from 0, that comes to the top.
    void stopAt(int slot);
    /// Shows the result at once, if there is one: also one that came after the wheel had given up.
    void hurry();
    /// Back to where it stood at first.
    void rest();
    bool isTurning() const { return step_ != Step::Idle; }

    /// The prize is at the top.
    std::function<void()> stopped;
    std::function<void()> gaveUp;
    /// The player has given the resting wheel a quick swing.
    std::function<void()> swung;
    /// It runs out as it turned, without a last stretch with the clock.
    bool runsOut = false;

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override { describe(-1); }

private:
    enum class Step { Idle, SpeedingUp, Waiting, Planning, SlowingDown, Approaching, Arriving };
    enum class Axis { None, Horizontal, Vertical };
    struct Slot : Node {
        std::shared_ptr<WheelSlot_ui> ui;
    };

    void tick(float dt);
    float slotAngle() const;
    void turnTo(float degrees);
    void turnBy(float degrees);
    void arrive();
    void stopTicking();
    void describe(int slot);
    void drag(Vec2 to);

    Node* turning_ = nullptr;
    Node* description_ = nullptr;
    std::array<Slot*, kSlots> slots_{};
    int count_ = kSlots;
    std::vector<WheelPrize> prizes_;

    Step step_ = Step::Idle;
    int timer_ = 0;
    float rotation_ = 0, speed_ = 0, slowing_ = 0, waited_ = 0, left_ = 0;
    /// Clockwise is 1.
    float direction_ = 1;
    /// The rotation that brings the prize to the top.
    std::optional<float> target_;

    // The finger on the resting wheel.
    Vec2 pressed_;
    int pressedSlot_ = -1;
    Axis axis_ = Axis::None;
    float pressedRotation_ = 0, offset_ = 0;
    double pressedSecond_ = 0;
};
