/*
 * Draws the border of a range from one picture, mirrored into the four quarters of a diamond. The
 * tile measures behind it are also registered as host functions, so both sides count with the same
 * numbers.
 */
#include "game/utility/TileDiamond.h"

#include <algorithm>

#include "CommonLib/HostFunctions.h"
#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"

namespace {

float tileWidth() { return kTileWidth; }
float tileHeight() { return kTileHeight; }
int tileCount() { return kWorldTiles; }

const HostFunctionRows numbers{{"_tile_width", answers<&tileWidth>},
                               {"_tile_height", answers<&tileHeight>},
                               {"_tile_count_x", answers<&tileCount>},
                               {"_tile_count_y", answers<&tileCount>}};

}  // namespace

bool addTileDiamond(Node& node, int range, std::string_view frame) {
    if (!CCLoadSprite::loadResource(frame)) return false;
    range = std::min(range, kWorldTiles);
    for (int i = 0; i < range; ++i) {
        // For a range of 3 the quarter's pieces stand at (0, 128), (128, 64) and (256, 0).
        const float dx = static_cast<float>(i) * kTileWidth / 2;
        const float dy = static_cast<float>(range - 1 - i) * kTileHeight / 2;
        for (const float sideX : {1.0f, -1.0f}) {
            for (const float sideY : {1.0f, -1.0f}) {
                const auto piece = CCLoadSprite::createSprite(frame);
                if (!piece) return false;
                piece->setPosition(sideX * dx, sideY * dy);
                // A scale of -1 mirrors the piece, so one picture serves all four sides.
                piece->setScale(sideX, sideY);
                node.addChild(piece);
            }
        }
    }
    return true;
}
