/*
 * Draws a totem's range as a diamond outline with a faint fill, and hands it to whoever raises the
 * "createTotemBounder" event.
 */
#include "game/Totem/TotemRange.h"

#include <algorithm>

#include "CommonLib/Events.h"
#include "engine/Sprite.h"
#include "game/utility/TileDiamond.h"
#include "host/CCLoadSprite.h"

TotemRange::TotemRange(int range) {
    // Keeps a negative or huge range from reaching the drawing below.
    range = std::clamp(range, 0, kWorldTiles);
    if (!addTileDiamond(*this, range, "allianceLine_blue.png")) return;
    const auto fill = CCLoadSprite::createSprite("blue_block_spiculate.png");
    if (!fill) return;
    // The picture's tip stands a little low in its frame.
    constexpr float kRisePerTile = 50.0f / 9;
    // The offset grows with the scale: a range of 9 lifts the picture by 50.
    fill->setOpacity(80);
    fill->setScale(static_cast<float>(range));
    fill->setPosition(0, kRisePerTile * static_cast<float>(range));
    // Below the outline, which would otherwise be covered.
    addChild(fill, -1);
}

namespace {

const EventRows events{
    {"createTotemBounder", withData<[](Dictionary data) {
         // The node goes back to the caller inside the event's own data; without a range nothing
         // is added.
         if (data.has("range")) data.set("rangeNode", std::make_shared<TotemRange>(data.integer("range")));
     }>},
};

}  // namespace
