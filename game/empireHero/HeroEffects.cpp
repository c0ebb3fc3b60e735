/*
 * Plays a skeleton animation once in a given node, provided that its bones and the shared sheet
 * exist on disk.
 */
#include "game/empireHero/HeroEffects.h"

#include <utility>

#include "engine/Effects.h"
#include "engine/Files.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

constexpr char kSheet[] = "Imperial/Imperial_32.atlas";

std::string bonesOf(std::string_view name) { return "Spine/Imperial/" + std::string(name) + ".json"; }

}  // namespace

bool hasHeroEffect(std::string_view name) {
    const std::string art = files::dataPath() + "/art/";
    return files::exists(art + bonesOf(name)) && files::exists(art + kSheet);
}

Node* playHeroEffect(Node* at, std::string_view name, float scale, std::function<void()> done) {
    if (!hasHeroEffect(name)) return nullptr;
    const auto effect =
        std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(bonesOf(name), kSheet));
    if (!effect) return nullptr;
    effect->setScale(scale);
    at->addChild(effect);
    // The callback holds a plain pointer: it is stored in the effect itself, and a shared one
    // would keep the effect alive through its own member. `at` holds the effect as its child.
    effect->finished = [effect = effect.get(), done = std::move(done)] {
        effect->removeFromParent();
        if (done) done();
    };
    effect->setAnimation(0, "animation", false);
    return effect.get();
}
