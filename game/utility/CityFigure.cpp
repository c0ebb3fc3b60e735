/*
 * Makes the parts of a figure: createAngel returns a node that has no parent yet, while the other
 * two attach their part to the figure. Those parts are anchored at the middle of their lower edge,
 * so they stand centred on the figure's origin at height `y`.
 */
#include "game/utility/CityFigure.h"

#include "engine/Sprite.h"
#include "game/utility/Skeletons.h"
#include "host/CCLoadSprite.h"
#include "host/DynamicResourceController2.h"

NodePtr createAngel() {
    if (!DynamicResourceController2::checkDynamicResource("Npc_Angel_face")) return nullptr;
    const NodePtr angel = createDownloadedSkeleton("Npc_Angel_face.json", "sk_Npc_Angel_face.atlas", "dj");
    // A negative x scale mirrors the skeleton.
    if (angel) angel->setScaleX(-1);
    return angel;
}

Node* addFigureArea(Node& figure, float side, float y) {
    const NodePtr area = Node::create();
    area->setContentSize(side, side);
    area->setAnchorPoint(0.5f, 0);
    area->setPosition(0, y);
    figure.addChild(area);
    // The figure owns the area, so the pointer holds only while it stays a child.
    return area.get();
}

NodePtr addFigurePicture(Node& figure, std::string_view frame, float y, float scale) {
    const auto picture = CCLoadSprite::createSprite(frame);
    if (!picture) return nullptr;
    picture->setAnchorPoint(0.5f, 0);
    picture->setPosition(0, y);
    picture->setScale(scale);
    figure.addChild(picture);
    return picture;
}
