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

/// What the "yes" to a question does, as a part of the press that led to the question.
template <class... Arguments>
std::function<void(Arguments...)> agreed(std::function<void(Arguments...)> yes) {
    if (!yes) return yes;
    return Press::later(
        std::function<void(Arguments...)>([asked = presentPlayer(), yes = std::move(yes)](Arguments... arguments) {
            if (!asked.expired()) yes(arguments...);
        }));
}
