// Effects that are played together.
#pragma once

#include <string>
#include <string_view>

#include "engine/Node.h"
#include "host/ParticleController.h"

/// Adds the effects NAME0, NAME1 and so on to a node; they last as long as it does.
inline void addParticles(Node& to, std::string_view name, int count) {
    for (int i = 0; i < count; ++i) {
        if (const NodePtr particle = ParticleController::createParticle(std::string(name) + std::to_string(i)))
            to.addChild(particle);
    }
}
