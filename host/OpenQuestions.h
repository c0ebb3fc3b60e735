// The questions that the player has not answered yet.
#pragma once

#include <functional>
#include <memory>
#include <utility>

/// Another player logs in: he can't agree to what the one before him was asked.
void forgetQuestions();
/// Ends when the next one logs in.
std::weak_ptr<const void> presentPlayer();

/// What the "yes" to a question does.
template <class... Arguments>
std::function<void(Arguments...)> agreed(std::function<void(Arguments...)> yes) {
    if (!yes) return yes;
    return [asked = presentPlayer(), yes = std::move(yes)](Arguments... arguments) {
        if (!asked.expired()) yes(arguments...);
    };
}
