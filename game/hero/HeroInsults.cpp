/*
 * Plays short animations of what is done to a prisoner. getHeroInsultAnimation picks one by number
 * and returns a node that the caller adds to the scene; its actions then run by themselves, and it
 * removes itself at the end. Both animations first make sure that their art is there, and without
 * it they give null.
 */
#include "game/hero/HeroInsults.h"

#include <string>

#include "CommonLib/Screens.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/DynamicResourceController2.h"

/// Three strokes of a whip, from one side and from the other.
class HeroLashAni : public Node {
public:
    static std::shared_ptr<HeroLashAni> create();

private:
    void addBlood(Vec2 at);
};

/// A branding iron comes near, glows and fades.
class HeroForcedConfessionAni : public Node {
public:
    static std::shared_ptr<HeroForcedConfessionAni> create();
};

namespace {

const ScreenRows screens{{"HeroLashAni", creates<&HeroLashAni::create>, {}, Shown::Node},
                         {"HeroForcedConfessionAni", creates<&HeroForcedConfessionAni::create>, {}, Shown::Node}};

/// False while the pack is missing or still being unpacked.
bool loadArt() {
    constexpr std::string_view kArt = "newHero";
    if (!DynamicResourceController2::checkDynamicResource(kArt) || CCCommonUtilsForLua::isTmpZipFileExist(kArt))
        return false;
    CCLoadSprite::loadDynamicResourceByName(kArt);
    return true;
}

}  // namespace

// Null is a normal answer: for kinds without an animation, for unknown numbers, while no heroes
// are loaded, and when the art is not ready. Callers must test for it.
std::shared_ptr<Node> getHeroInsultAnimation(int insult) {
    if (heroes().getHeroInfo().empty()) return nullptr;
    switch (static_cast<HeroInsultType>(insult)) {
        case HeroInsultType::Lash: return HeroLashAni::create();
        case HeroInsultType::ForcedConfession: return HeroForcedConfessionAni::create();
        default: return nullptr;
    }
}

void HeroLashAni::addBlood(Vec2 at) { addParticle(*this, "Heroblood", at); }

std::shared_ptr<HeroLashAni> HeroLashAni::create() {
    using namespace actions;
    constexpr float kStep = 0.07f;
    constexpr int kStrokes = 3;
    constexpr float kSide = 50;
    if (!loadArt()) return nullptr;
    auto lash = std::make_shared<HeroLashAni>();
    const auto whip = CCLoadSprite::createSprite("hero_wiping_1.png");
    if (!whip) return nullptr;
    lash->addChild(whip);
    // The actions hold plain pointers to the nodes that run them. A shared pointer here would let
    // node and action keep each other alive.
    const auto show = [sprite = whip.get()](int picture) {
        return call([sprite, picture] { sprite->setFrame("hero_wiping_" + std::to_string(picture) + ".png"); });
    };
    const auto bleed = [self = lash.get()](float side) { return call([self, side] { self->addBlood({side, side}); }); };
    // Mirrors the whip for the next stroke, so the second comes from the other side and the third
    // from the first side again.
    const auto turn = call([sprite = whip.get()] { sprite->setScaleX(-sprite->getScaleX()); });
    // The pictures change at 0, 0.07 and 0.14 seconds while blood falls at (50, 50) and then (-50,
    // -50). The second sequence is the longer one, four steps or 0.28 seconds, and sets the length
    // of a stroke.
    const auto stroke = spawn({sequence({show(1), delay(kStep), show(2), delay(kStep), show(3)}),
                               sequence({bleed(kSide), delay(kStep), bleed(-kSide), delay(3 * kStep), turn})});
    whip->runAction(repeat(stroke, kStrokes));
    // Three strokes take 0.84 seconds; one more stroke's time, up to 1.12, lets the last blood be
    // seen. It runs on the parent, so whip and blood go together.
    lash->runAction(sequence({delay((kStrokes + 1) * 4 * kStep), removeSelf()}));
    return lash;
}

std::shared_ptr<HeroForcedConfessionAni> HeroForcedConfessionAni::create() {
    using namespace actions;
    constexpr float kNear = 0.25f, kGlow = 1, kFade = 1;
    constexpr float kAway = 150, kLarge = 1.5f;
    constexpr int kSparks = 3;
    constexpr Vec2 kSparksAt{0, -20};
    if (!loadArt()) return nullptr;
    auto confession = std::make_shared<HeroForcedConfessionAni>();
    const auto iron = CCLoadSprite::createSprite("hero_forceConfession.png");
    if (!iron) return nullptr;
    iron->setAnchorPoint(0.5f, 0.7f);
    // Starts to the lower right at one and a half times its size, and reaches the middle at normal
    // size in a quarter of a second.
    iron->setPosition(kAway, -kAway);
    iron->setScale(kLarge);
    confession->addChild(iron);
    iron->runAction(sequence({spawn({moveTo(kNear, {}), scaleTo(kNear, 1)}), delay(kGlow), fadeOut(kFade)}));
    const auto sparkle = call([self = confession.get()] {
        for (int i = 0; i < kSparks; ++i) addParticle(*self, "HeroIron_" + std::to_string(i), kSparksAt);
    });
    // Keeps step with the iron: sparks at 0.25 seconds, when it arrives, and removal at 2.25, when
    // its fade ends. Both sequences use the same constants, so a change of one moves both.
    confession->runAction(sequence({delay(kNear), sparkle, delay(kGlow + kFade), removeSelf()}));
    return confession;
}
