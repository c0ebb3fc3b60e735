/*
 * Fills one layer with smoke and another with the burst. Each layer lists its batch nodes by blend
 * function: add puts a particle into a matching batch or opens a new one, and clear empties the
 * layer before the next show.
 */
#include "game/equipment/NewEquip/ForgeEffects.h"

#include <algorithm>
#include <ranges>

#include "host/ParticleController.h"

ForgeEffects::ForgeEffects(Node* smoke, Node* burst) : smoke_{smoke}, burst_{burst} {}

void ForgeEffects::showParticle() {
    clear(smoke_);
    constexpr int kParts = 3;
    for (int part = 1; part <= kParts; ++part) add(smoke_, "Forge_bg_" + std::to_string(part), false);
}

void ForgeEffects::playCrtEndParticle() {
    clear(burst_);
    constexpr int kParts = 8;
    for (int part = 1; part <= kParts; ++part) add(burst_, "CardOut_" + std::to_string(part), true);
}

void ForgeEffects::showIn(Node& node, std::string_view name) {
    constexpr float kLarge = 2;
    if (const NodePtr particle = ParticleController::createParticle(name)) {
        particle->setScale(kLarge);
        node.addChild(particle);
    }
}

void ForgeEffects::add(Layer& layer, const std::string& name, bool once) {
    const auto particle = std::dynamic_pointer_cast<Particle>(ParticleController::createParticle(name));
    if (!particle) return;
    // The burst's particles remove themselves when finished; the smoke stays until it is cleared.
    particle->setAutoRemoveOnFinish(once);
    // The newest batch is the likeliest to blend the same way.
    const auto newestFirst = layer.batches | std::views::reverse;
    const auto batch = std::ranges::find(newestFirst, particle->getBlendFunc(), &Batch::blend);
    if (batch != newestFirst.end()) return batch->node->addChild(particle);
    const NodePtr node = ParticleController::createParticleBatch();
    if (!node) return;
    node->addChild(particle);
    layer.node->addChild(node);
    // The list holds a plain pointer, while the layer's node keeps the batch alive as its child.
    // That is why clear must drop the children and the list together.
    layer.batches.push_back({particle->getBlendFunc(), node.get()});
}

void ForgeEffects::clear(Layer& layer) {
    layer.node->removeAllChildren();
    layer.batches.clear();
}
