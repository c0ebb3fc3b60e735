/*
 * Sorts particles into one batch for each pair of blend mode and texture, and starts a new batch
 * when none fits.
 */
#include "game/ImperialScene/ImperialSceneUsedClass.h"

void ParticelBatchLayer::addParticle(const std::shared_ptr<Particle>& particle) {
    if (!particle) return;
    for (const NodePtr& child : getChildren()) {
        // The cast needs every child to be a batch, so nothing else may be added to this layer.
        auto& batch = static_cast<ParticleBatch&>(*child);
        if (batch.getBlendFunc() != particle->getBlendFunc() || batch.getTexture() != particle->getTexture()) continue;
        batch.addChild(particle);
        return;
    }
    auto batch = ParticleBatch::create(particle->getTexture());
    batch->setBlendFunc(particle->getBlendFunc());
    batch->addChild(particle);
    addChild(std::move(batch));
}
