/*
 * Hands the name of an effect to the one listener held here; without a listener, playing does
 * nothing.
 */
#include "engine/Sound.h"

namespace {

std::function<void(std::string_view)>& listener() {
    static std::function<void(std::string_view)> held;
    return held;
}

}  // namespace

namespace sound {

void play(std::string_view effect) {
    if (listener()) listener()(effect);
}

void setListener(std::function<void(std::string_view)> newListener) { listener() = std::move(newListener); }

}  // namespace sound
