/*
 * Builds a loading screen from one picture and the particle effects of a civilization, and hangs
 * both into the parent as a single layer. The picture is fitted to the window's height, while the
 * effects are scaled by its width. A picture or effect that can't be made is passed over and the
 * screen still counts as built; only a missing parent gives false.
 */
#include "game/loading/loadingui.h"

#include <span>

#include "CommonLib/Screens.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"

namespace {

/// Places as shares of the window, and points of a design 640 points wide.
struct Effect {
    const char* name;
    float x;
    float y;
    float offset = 0;
};

constexpr Effect kingdom[] = {
    {"zhongshiji1", 0.469f, 0},
    {"zhongshiji2", 0.5f, 0, -250},
    {"zhongshiji3", 0.469f, 0.048f},
    {"zhongshiji4", 0.469f, 0.035f},
};
constexpr Effect north[] = {
    {"weijing1", 0.99f, 1.013f},
    {"weijing2", 0.520f, 0.102f},
    {"weijing3", 1.075f, 1.016f},
    {"weijing4", 0.99f, 0.111f},
};
constexpr Effect island[] = {
    {"riben1", 0.5f, 0.8875f},
    {"riben2", 0.5f, 0.8875f},
    {"riben3", 1.23f, 1.383f},
};
// The civilization is the index here, so the order matters, and the range check in create() has to
// match the number of entries.
constexpr std::span<const Effect> effects[] = {kingdom, north, island};

/// For the index and the tour: the host builds it into a layer of its own.
NodePtr sample(const Args& args) {
    NodePtr parent = Node::create();
    parent->setContentSize(Director::getInstance().getWinSize());
    return loadingui::create(parent.get(), args.integer(0)) ? parent : nullptr;
}

const ScreenRows screens{{"loadingui", sample, {0}, Shown::Node}};

}  // namespace

bool loadingui::create(Node* parent, int civilization) {
    if (!parent) return false;
    if (civilization < 0 || civilization > 2) civilization = 0;
    const Size window = Director::getInstance().getWinSize();
    constexpr float kDesignWidth = 640;
    const float scale = window.width / kDesignWidth;
    const auto screen = std::make_shared<loadingui>();

    if (const auto picture = CCLoadSprite::createSprite("loading.png");
        picture && picture->getContentSize().height > 0) {
        const Size size = picture->getContentSize();
        const float fit = window.height / size.height;
        // A picture narrower than the window keeps to its left edge.
        constexpr float kFrame = 17;
        // Only civilization 0 does this. A picture 640 wide at a fit of 1 in a window 1200 wide
        // gets its middle at (640 - 17) / 2 = 311.5, so it reaches from -8.5 to 631.5.
        const bool isNarrow = civilization == 0 && window.width > size.width * fit;
        picture->setAnchorPoint(0.5f, 1);
        picture->setScale(fit);
        picture->setPosition(isNarrow ? (size.width - kFrame) / 2 * fit : window.width / 2, window.height);
        screen->addChild(picture);
    }
    for (const Effect& effect : effects[civilization]) {
        const NodePtr particle = addParticle(*screen, effect.name);
        if (!particle) continue;
        // The offset is in design points and has to grow with the window: at a width of 1280 the
        // scale is 2, and -250 becomes -500.
        particle->setPosition(effect.x * window.width, effect.y * window.height + effect.offset * scale);
        particle->setScale(scale);
    }
    parent->addChild(screen);
    return true;
}
