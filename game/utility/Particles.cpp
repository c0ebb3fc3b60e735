/*
 * Creates the host's effects by name and hangs them on nodes. The helpers for series, glows and
 * frames all go through addParticle, so an effect that cannot be made is left out and the others
 * still appear.
 */
#include "game/utility/Particles.h"

#include "engine/Action.h"
#include "host/ParticleController.h"

NodePtr addParticle(Node& to, std::string_view name, Vec2 at) {
    // A slash marks a path, which the host loads through another call than a plain name.
    const bool isFile = name.find('/') != std::string_view::npos;
    NodePtr particle =
        isFile ? ParticleController::createParticleForLua(name) : ParticleController::createParticle(name);
    if (!particle) return nullptr;
    particle->setPosition(at);
    to.addChild(particle);
    return particle;
}

void addParticles(Node& to, std::string_view name, int count, int first, Vec2 at) {
    // A count of 4 from 1 on gives NAME1 to NAME4.
    for (int i = first; i < first + count; ++i) addParticle(to, std::string(name) + std::to_string(i), at);
}

NodePtr burstParticles(Node& to, std::string_view name, int count, int first) {
    constexpr float kSeconds = 1.5F;
    const NodePtr sparks = Node::create();
    addParticles(*sparks, name, count, first);
    // The holder removes itself after 1.5 seconds and takes its effects along, so a caller should
    // not count on it staying in the tree.
    sparks->runAction(actions::sequence({actions::delay(kSeconds), actions::removeSelf()}));
    to.addChild(sparks);
    return sparks;
}

void playParticles(Node& place, std::string_view name, int count) {
    place.removeAllChildren();
    addParticles(place, name, count, 1);
}

void addGlow(Node& to) {
    for (const char* name : {"Rose_3", "VIPGlow_3"}) addParticle(to, name);
}

void addFireFrame(Node& to, const Rect& around) {
    constexpr int kFlames = 5;
    constexpr float kInside = 3;
    for (int i = 1; i <= kFlames; ++i) {
        const std::string number = std::to_string(i);
        // Flames stand in the middle of five equal parts: on a side of 100 at 10, 30, 50, 70 and
        // 90, which keeps them off the corners.
        const float along = (static_cast<float>(i) - 0.5f) / kFlames;
        const float x = around.x + around.width * along, y = around.y + around.height * along;
        addParticle(to, "ShowFire_" + number, {x, around.y - kInside});
        addParticle(to, "ShowFire_" + number, {x, around.y + around.height - kInside});
        addParticle(to, "ShowFireUp_" + number, {around.x, y});
        addParticle(to, "ShowFireUp_" + number, {around.x + around.width, y});
    }
}
