// Particles that share a texture and a blend mode, drawn together.
#pragma once

#include "engine/Effects.h"

/// Holds a batch for each texture and blend mode, in the order in which they came.
class ParticelBatchLayer : public Node {
public:
    static std::shared_ptr<ParticelBatchLayer> create() { return std::make_shared<ParticelBatchLayer>(); }

    void addParticle(const std::shared_ptr<Particle>& particle);
    /// Particles stay as long as the city: these leave them where they are.
    void removeParticleByName(std::string_view) {}
    void removeParticleByTag(int) {}
};
