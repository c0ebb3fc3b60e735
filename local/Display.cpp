// `CCLoadSprite`, particles, skeletons, sounds and waiting markers.
#include "engine/Director.h"
#include "engine/Effects.h"
#include "engine/Label.h"
#include "engine/Sound.h"
#include "engine/Sprite.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"

namespace {

/// A marker that turns over a node until somebody takes it away.
class WaitMarker : public LocalObject {
public:
    explicit WaitMarker(const NodePtr& over) : LocalObject("WaitInterface") {
        offer("remove", [this] { remove(); });
        if (!over) return;
        const Size size = over->getContentSize();
        auto marker = Label::create("...", 40);
        marker->setPosition(size.width / 2, size.height / 2);
        marker->runAction(actions::repeatForever(actions::sequence({actions::fadeTo(0.4f, 90), actions::fadeTo(0.4f, 255)})));
        over->addChild(marker, 1000);
        marker_ = marker;
    }

    void remove() {
        if (const NodePtr marker = marker_.lock()) marker->removeFromParent();
    }

private:
    std::weak_ptr<Node> marker_;
};

}  // namespace

void addDisplay(LocalHost& host) {
    auto sprites = std::make_shared<LocalObject>("CCLoadSprite");
    // The host has every frame; what has no art here is drawn as a quiet shape.
    sprites->offer("createSprite", [](const std::string& name) { return name.empty() ? nullptr : Sprite::create(name); });
    sprites->offer("createScale9Sprite", [](const std::string& name) { return name.empty() ? nullptr : Scale9Sprite::create(name); });
    for (const char* look : {"loadResource", "getSF"}) {
        sprites->offer(look, [](const std::string& name) { return name.empty() ? Value() : Value(name); });
    }
    host.add(sprites);

    auto particles = std::make_shared<LocalObject>("ParticleController");
    for (const char* make : {"createParticle", "createParticleForLua"}) {
        particles->offer(make, [](const std::string& name) { return Particle::create(name); });
    }
    host.add(particles);

    auto skeletons = std::make_shared<LocalObject>("ZKSkeletonAnimation");
    skeletons->offer("create", [](const std::string& data, const std::string& atlas) {
        return SkeletonAnimation::create(data, atlas);
    });
    host.add(skeletons);

    auto sounds = std::make_shared<LocalObject>("SoundController");
    sounds->offer("sharedSound", [sounds = sounds.get()] { return ref(sounds); });
    sounds->offer("playEffects", [](const std::string& name) { sound::play(name); });
    host.add(sounds);

    auto game = std::make_shared<LocalObject>("GameController");
    for (const char* show : {"showWaitInterface", "showWaitInterface1"}) {
        game->offer(show, [](const NodePtr& over) { return std::make_shared<WaitMarker>(over); });
    }
    host.add(game);
}
