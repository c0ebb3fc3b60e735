// Effects that are played together.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/ParticleController.h"

/// Adds the effects NAME0, NAME1 and so on to a node, or from another number on; they last as long as it does.
inline void addParticles(Node& to, std::string_view name, int count, int first = 0) {
    for (int i = first; i < first + count; ++i) {
        if (const NodePtr particle = ParticleController::createParticle(std::string(name) + std::to_string(i)))
            to.addChild(particle);
    }
}

/// The glow around what waits for a tap.
inline void addGlow(Node& to) {
    for (const char* name : {"Rose_3", "VIPGlow_3"}) {
        if (const NodePtr particle = ParticleController::createParticle(name)) to.addChild(particle);
    }
}

/// Flames along the four sides of a rectangle.
void addFireFrame(Node& to, const Rect& around);

/// Plays the effects of the particle folder that are called NAME1, NAME2 and so on, for a moment.
inline void playParticles(Node& place, std::string_view name, int count) {
    constexpr float kSeconds = 2;
    place.removeAllChildren();
    place.unscheduleAll();
    for (int i = 1; i <= count; ++i) {
        if (const NodePtr particle =
                ParticleController::createParticleForLua("particle/" + std::string(name) + std::to_string(i)))
            place.addChild(particle);
    }
    place.scheduleOnce([&place] { place.removeAllChildren(); }, kSeconds);
}
