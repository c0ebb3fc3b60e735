/*
 * Assembles the pictures, grounds, strips and badges of main screen entries as child nodes. The
 * functions keep no state: each works on the node it is given, and most add what they make to it.
 * When art is missing they return an empty result or leave the part out, so callers check before
 * they use a returned node.
 */
#include "game/utility/UiCompoentParts.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

NodePtr hudParts::addPicture(Node& to, std::string_view frame, float size, Vec2 at) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return nullptr;
    CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), size, true);
    picture->setPosition(at);
    to.addChild(picture);
    return picture;
}

NodePtr hudParts::addScaled(Node& to, std::string_view frame, float scale, Vec2 at) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return nullptr;
    picture->setScale(scale);
    picture->setPosition(at);
    to.addChild(picture);
    return picture;
}

bool hudParts::addEventPicture(Node& to, const std::string& frame, std::string_view otherwise, int sheets) {
    // The common sheets are needed only for the substitute picture, so they are loaded before it
    // is created.
    if (frame.empty()) CCLoadSprite::doResourceByCommonIndex(sheets, true);
    const auto picture = CCLoadSprite::createSprite(frame.empty() ? otherwise : frame);
    // Checked before the ground is added, so that a failure leaves no bare ground in the entry.
    if (!picture) return false;
    // Added ahead of the picture, so that it lies underneath.
    addScaled(to, "icon_BG.png", 0.63f);
    picture->setScale(0.6f);
    picture->setPosition(kMiddle);
    to.addChild(picture);
    return true;
}

void hudParts::placeOnTopEdge(Node& entry, Vec2 at, float side, std::string_view name) {
    entry.setContentSize({side, side});
    entry.setPosition(at);
    entry.setScale(kTopEdgeScale);
    const auto ground = CCLoadSprite::createScale9Sprite("new_iconBg.png");
    // Without its art the entry still has its size, place and scale, only no ground.
    if (!ground) return;
    ground->setName(name);
    ground->setContentSize({side, side});
    ground->setPosition(side / 2, side / 2);
    entry.addChild(ground);
}

Size hudParts::stretched(std::string_view frame, float widthScale) {
    // Made only to be measured; it joins no node.
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return {};
    const Size size = picture->getContentSize();
    return {size.width * widthScale, size.height};
}

hudParts::Strip hudParts::addStrip(Node& to, std::string_view frame, Vec2 at, const std::string& text, Size size,
                                   float fontSize) {
    const auto strip = CCLoadSprite::createScale9Sprite(frame);
    if (!strip) return {};
    // A width of 0 means the art's own size, and a height passed with it is dropped too.
    if (size.width == 0) size = stretched(frame, 1);
    strip->setContentSize(size);
    strip->setPosition(at);
    const auto label = Label::create(text, fontSize);
    label->setDimensions({size.width - 2, size.height});
    label->setShrinkToFit(true);
    label->setPosition(size.width / 2, size.height / 2);
    strip->addChild(label);
    to.addChild(strip);
    return {strip, label};
}

hudParts::Strip hudParts::addBadge(Node& to, Vec2 at, float scale, float fontSize) {
    const NodePtr badge = addScaled(to, "info_green.png", scale, at);
    if (!badge) return {};
    // Lifts the badge above siblings that keep the default order of 0.
    badge->setZOrder(2);
    badge->setVisible(false);
    const auto label = Label::create("0", fontSize);
    // The badge's unscaled size is right here, because a child's position is scaled along with its
    // parent.
    label->setPosition(badge->getContentSize().width / 2, badge->getContentSize().height / 2);
    badge->addChild(label);
    return {badge, label};
}
