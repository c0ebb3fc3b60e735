// What the player is pressing: known to whatever runs because of it, so that a request finds the button that sent it.
#pragma once

#include <functional>
#include <memory>
#include <utility>

class Control;

/// While one lives, what happens is done by that press. Touches and controls make them.
class Press {
public:
    /// A touch, or a button's handler.
    explicit Press(const std::shared_ptr<Control>& control = nullptr) : Press({true, control}) {}
    Press(const Press&) = delete;
    Press& operator=(const Press&) = delete;
    ~Press() { current() = std::move(before_); }

    /// Nobody's press, for what comes from outside while a button's handler runs.
    static Press none() { return Press(State{}); }
    static bool isOn() { return current().isOn; }
    /// The button whose handler runs, if it is one.
    static std::shared_ptr<Control> control() { return current().control.lock(); }

    /// `function` as a part of the present press, whenever it runs: for the answers to a question that a button asks.
    template <class... Arguments>
    static std::function<void(Arguments...)> later(std::function<void(Arguments...)> function) {
        if (!function || !isOn()) return function;
        return [state = current(), function = std::move(function)](Arguments... arguments) {
            const Press press(state);
            function(std::forward<Arguments>(arguments)...);
        };
    }

private:
    struct State {
        bool isOn = false;
        std::weak_ptr<Control> control;
    };
    explicit Press(State state) : before_(std::exchange(current(), std::move(state))) {}
    static State& current() {
        static State state;
        return state;
    }

    State before_;
};
