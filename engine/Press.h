// What the player is pressing: known to whatever runs because of it.
#pragma once

#include <memory>
#include <utility>

class Node;

/// While one lives, what happens is done by that press. Touches and controls make them.
class Press {
public:
    explicit Press(const std::shared_ptr<Node>& node = nullptr) : Press({true, node}) {}
    Press(const Press&) = delete;
    Press& operator=(const Press&) = delete;
    ~Press() { current() = std::move(before_); }

    /// Nobody's press, for what comes from outside while a button's handler runs.
    static Press none() { return Press(State{}); }
    static bool isOn() { return current().isOn; }
    /// The button, cell or picture that is pressed.
    static std::shared_ptr<Node> node() { return current().node.lock(); }

private:
    struct State {
        bool isOn = false;
        std::weak_ptr<Node> node;
    };
    explicit Press(State state) : before_(std::exchange(current(), std::move(state))) {}
    static State& current() {
        static State state;
        return state;
    }

    State before_;
};
