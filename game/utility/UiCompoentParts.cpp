#include "game/utility/UiCompoentParts.h"

#include "engine/Files.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/ParticleController.h"
#include "host/ZKSkeletonAnimation.h"

NodePtr hudParts::addPicture(Node& to, std::string_view frame, float size, Vec2 at) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return nullptr;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    picture->setPosition(at);
    to.addChild(picture);
    return picture;
}

void hudParts::addPlate(Node& to, Vec2 at, std::string_view frame) {
    constexpr float kPlate = 80;
    const auto plate = CCLoadSprite::createScale9Sprite(frame);
    if (!plate) return;
    plate->setContentSize({kPlate, kPlate});
    plate->setPosition(at);
    to.addChild(plate);
}

hudParts::Strip hudParts::addStrip(Node& to, std::string_view frame, Vec2 at, const std::string& text, Size size) {
    constexpr float kFontSize = 16;
    const auto strip = CCLoadSprite::createScale9Sprite(frame);
    if (!strip) return {};
    strip->setContentSize(size);
    strip->setPosition(at);
    const auto label = Label::create(text, kFontSize);
    label->setDimensions({size.width - 6, size.height});
    label->setShrinkToFit(true);
    label->setPosition(size.width / 2, size.height / 2);
    strip->addChild(label);
    to.addChild(strip);
    return {strip, label};
}

hudParts::Strip hudParts::addBadge(Node& to, Vec2 at) {
    constexpr float kBadge = 30;
    NodePtr badge = Node::create();
    badge->setContentSize({kBadge, kBadge});
    badge->setAnchorPoint(0.5f, 0.5f);
    badge->setPosition(at);
    if (!addPicture(*badge, "info_green.png", kBadge, {kBadge / 2, kBadge / 2})) return {};
    badge->setVisible(false);
    const auto label = Label::create("", 18);
    label->setPosition(kBadge / 2, kBadge / 2);
    badge->addChild(label);
    to.addChild(badge, 2);
    return {badge, label};
}

std::shared_ptr<SkeletonAnimation> hudParts::createSkeleton(const std::string& dataFile, const std::string& atlasFile) {
    const auto isThere = [](const std::string& file) {
        return files::exists(file.starts_with('/') ? file : files::dataPath() + "/art/" + file);
    };
    if (!isThere(dataFile) || !isThere(atlasFile)) return nullptr;
    return std::dynamic_pointer_cast<SkeletonAnimation>(ZKSkeletonAnimation::create(dataFile, atlasFile));
}

void hudParts::addParticle(Node& to, std::string_view effect, Vec2 at) {
    const NodePtr particle = ParticleController::createParticle(effect);
    if (!particle) return;
    particle->setPosition(at);
    to.addChild(particle);
}
