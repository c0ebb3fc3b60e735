#include "game/utility/Particles.h"

void addFireFrame(Node& to, const Rect& around) {
    constexpr int kFlames = 5;
    constexpr float kInside = 3;
    const auto add = [&](const std::string& effect, Vec2 at) {
        const NodePtr flame = ParticleController::createParticle(effect);
        if (!flame) return;
        flame->setPosition(at);
        to.addChild(flame);
    };
    for (int i = 1; i <= kFlames; ++i) {
        const std::string number = std::to_string(i);
        const float along = (static_cast<float>(i) - 0.5f) / kFlames;
        const float x = around.x + around.width * along, y = around.y + around.height * along;
        add("ShowFire_" + number, {x, around.y - kInside});
        add("ShowFire_" + number, {x, around.y + around.height - kInside});
        add("ShowFireUp_" + number, {around.x, y});
        add("ShowFireUp_" + number, {around.x + around.width, y});
    }
}
