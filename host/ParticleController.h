// Particle effects by name.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"

class ParticleController {
public:
    /// Nothing for an effect that the host lacks.
    static NodePtr createParticle(std::string_view name) {
        return HostRef::named("ParticleController").call<NodePtr>("createParticle", name);
    }
    /// The same at a place, with a measure that the host knows.
    static NodePtr createParticle(std::string_view name, const Dictionary& point, double measure) {
        return HostRef::named("ParticleController").call<NodePtr>("createParticle", name, point, measure);
    }
    /// An empty node for particles that are drawn together.
    static NodePtr createParticleBatch() {
        return HostRef::named("ParticleController").call<NodePtr>("createParticleBatch");
    }
    /// The same from a file that the host has downloaded.
    static NodePtr createFromDownload(std::string_view path) {
        return HostRef::named("ParticleController").call<NodePtr>("createParticleForLua", path);
    }
    /// The same from a file of the particle folder.
    static NodePtr createParticleForLua(std::string_view path) {
        return HostRef::named("LuaController").call<NodePtr>("createParticleForLua", path);
    }
};
