/*
 * Builds the nodes that show a hero: a looping skeleton read from the writable folder, or still
 * sprites named by fields of the hero's row. A body tries the skeleton first and turns to a sprite
 * when any step of that fails; backgrounds and heads are sprites from the start. The sprites come
 * from createStanding, which looks only at frames known at that moment, so bodies and heads ask
 * for their pack before they call it.
 */
#include "game/utility/HeroPictures.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/ZKSkeletonAnimation.h"

namespace {

constexpr float kBodyHeight = 700;

std::shared_ptr<Node> createAnimatedBody(const std::string& heroId) {
    const auto name = files::safeName("hero_spine_" + heroId);
    if (!name) return nullptr;
    const std::string folder = files::writablePath() + "/dresource/";
    const std::string data = folder + *name + ".json";
    // Without its data on disk no skeleton is created; the test of isLoaded below then catches
    // data that is there but didn't load.
    if (!files::exists(data)) return nullptr;
    const auto body = ZKSkeletonAnimation::create(data, folder + "sk_" + *name + ".atlas");
    const auto skeleton = std::dynamic_pointer_cast<SkeletonAnimation>(body);
    if (!skeleton || !skeleton->isLoaded()) return nullptr;
    skeleton->setAnimation(0, "dj", true);
    // Larger than any window, so that it is never taken for being out of sight.
    skeleton->setContentSize(99999, 99999);
    return skeleton;
}

/// The picture that a field of the hero's row names, or the usual one.
std::shared_ptr<Sprite> createStanding(std::string name, const char* usual) {
    // The frame is looked up before a sprite is made, so a name whose pack isn't there yet also
    // ends at the usual picture. The usual one isn't looked up, so the result may still be null.
    if (name.empty() || !CCLoadSprite::getSF(name + ".png")) name = usual;
    auto picture = CCLoadSprite::createSprite(name + ".png");
    if (picture) picture->setAnchorPoint(0.5f, 0);
    return picture;
}

}  // namespace

void HeroPictures::loadDynamicHeroResource() {
    if (CCLoadSprite::loadDynamicResourceByName("newHero")) CCLoadSprite::loadDynamicResourceByName("newHero_head");
}

std::shared_ptr<Node> HeroPictures::createHeroBody(const ItemId& heroId, float height, bool bePic) {
    std::shared_ptr<Node> body = bePic ? nullptr : createAnimatedBody(heroId.text());
    if (!body) {
        const std::string name = fieldOf(heroId, "body");
        CCLoadSprite::loadDynamicResourceByName(name);
        body = createStanding(name, "hero_body_1");
    }
    // A height of 350 gives a scale of 0.5, as the art counts as 700 points high; the default of 0
    // leaves the scale alone.
    if (body && height > 0) body->setScale(height / kBodyHeight);
    return body;
}

std::shared_ptr<Sprite> HeroPictures::createHeroBackground(const ItemId& heroId) {
    auto background = createStanding(fieldOf(heroId, "background"), "hero_bg_1");
    // The background's art is half as large as a phone's window.
    if (background) background->setScale(2);
    return background;
}

std::shared_ptr<Sprite> HeroPictures::createHeroHead(const ItemId& heroId) {
    CCLoadSprite::loadDynamicResourceByName("newHero_head");
    return createStanding(fieldOf(heroId, "pic"), "hero_head_1");
}
