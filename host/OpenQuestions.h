// The questions that the player has not answered yet.
#pragma once

#include <functional>
#include <memory>
#include <utility>

#include "engine/Press.h"

/// Another player logs in: he can't agree to what the one before him was asked.
void forgetQuestions();
/// Ends when the next one logs in.
std::weak_ptr<const void> presentPlayer();

/// What the "yes" to a question does. It is a press of its own, so it may order what is on its way already.
template <class... Arguments>
std::function<void(Arguments...)> agreed(std::function<void(Arguments...)> yes) {
    if (!yes) return yes;
    return [asked = presentPlayer(), yes = std::move(yes)](Arguments... arguments) {
        const Press press;
        if (!asked.expired()) yes(arguments...);
    };
}
