/*
 * Makes the parts of a sign on the world map: a building's picture, its text and the strip behind
 * the text. Picture and strip belong to the building's node, while the text goes on the map's
 * shared label layer.
 */
#include "game/utility/MapSign.h"

#include "engine/Sprite.h"
#include "game/utility/TileDiamond.h"
#include "host/CCLoadSprite.h"
#include "host/WorldMapView.h"

// The result is never null: without a usable picture it is an empty node. The spare is only used
// when one is named and the frame isn't found.
NodePtr createBuilding(const std::string& frame, const std::string& spare, int tiles, float below) {
    const NodePtr building = Node::create();
    const auto picture = CCLoadSprite::createSprite(spare.empty() || CCLoadSprite::getSF(frame) ? frame : spare);
    const float width = kTileWidth * static_cast<float>(tiles);
    if (!picture || picture->getContentSize().width <= 0) return building;
    // Scaled evenly to the width of the tiles, so the height follows: a picture 300 wide is
    // doubled to fill 600.
    picture->setScale(width / picture->getContentSize().width);
    picture->setAnchorPoint(0, 0);
    picture->setPosition(-width / 2, -below);
    building->addChild(picture);
    return building;
}

std::shared_ptr<Label> addMapLabel(const std::string& text, Vec2 place, int tileIndex) {
    constexpr float kFont = 20;
    constexpr Color3 kText{242, 237, 222};
    const NodePtr layer = WorldMapView::instance().getUnBatchLabelNode();
    if (!layer) return nullptr;
    auto label = Label::create(text, kFont, "Helvetica");
    label->setColor(kText);
    label->setPosition(place);
    // The tile index is the drawing order on the layer. The label isn't the building's child, so
    // removing the building leaves it standing.
    layer->addChild(label, tileIndex);
    return label;
}

void addLabelStrip(Node& building, Vec2 place, int lines) {
    const auto strip = CCLoadSprite::createScale9Sprite("name_bg.png");
    if (!strip) return;
    const Size line = strip->getContentSize();
    strip->setContentSize({line.width, line.height * static_cast<float>(lines)});
    strip->setPosition(place);
    building.addChild(strip);
}
