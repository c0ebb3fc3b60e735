/*
 * Puts an event's advert or icon into a node, with a stock picture where the event names no frame.
 * showAdvert and showIcon empty the node first and can be repeated, while addAdvert leaves the
 * other children and the picture's size alone.
 */
#include "game/utility/EventPictures.h"

#include <string>

#include "engine/Fit.h"
#include "engine/Sprite.h"
#include "game/utility/Particles.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

std::shared_ptr<Sprite> eventPictures::createAdvert(const ActivityEventObj& event) {
    const std::string frame = event.getAdFrame();
    return CCLoadSprite::createSprite(frame.empty() ? "activity_ad_beiyong.png" : frame);
}

void eventPictures::addAdvert(Node& area, const ActivityEventObj& event, float belowMiddle) {
    // Only here may the event be an empty one; the other functions read it unchecked.
    const auto picture = event ? createAdvert(event) : nullptr;
    if (!picture) return;
    const Size room = area.getContentSize();
    // A positive `belowMiddle` moves the picture down: in an area 200 high, 30 puts it at y 70.
    picture->setPosition(room.width / 2, room.height / 2 - belowMiddle);
    area.addChild(picture);
}

void eventPictures::showAdvert(Node& area, const ActivityEventObj& event) {
    area.removeAllChildren();
    const auto picture = createAdvert(event);
    if (!picture) return;
    const Size room = area.getContentSize();
    cover(*picture, room);
    picture->setPosition(room.width / 2, room.height / 2);
    area.addChild(picture);
}

void eventPictures::showIcon(Node& holder, const ActivityEventObj& event, float size) {
    holder.removeAllChildren();
    const std::string frame = event.getIconFrame();
    if (const auto icon = CCLoadSprite::createSprite(frame.empty() ? "Ativity_iconLogo_1.png" : frame)) {
        // A `size` of 0 or less keeps the icon's own size.
        if (size > 0) CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), size, true);
        holder.addChild(icon);
    }
    // A merged event gets its particles even when no icon could be made.
    if (!event.getmerge()) return;
    addParticles(holder, "LimitActive_", 3);
}
