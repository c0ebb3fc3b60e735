// Sounds by name.
#pragma once

#include <string_view>

#include "host/HostObject.h"

// Looks the host's object up by name at each call and keeps no state here; effects and music are
// stopped by separate calls to the host.
class SoundController {
public:
    static void playEffects(std::string_view effect) { HostRef::named("SoundController").call("playEffects", effect); }
    static void stopAllEffects() { HostRef::named("SoundController").call("stopAllEffects"); }
    static void stopAllMusic() { HostRef::named("SoundController").call("stopAllMusic"); }
    static void playBGMusic(std::string_view music) { HostRef::named("SoundController").call("playBGMusic", music); }
};
