/*
 * Chooses a sprite frame for a built-in head, falls back to g044 when the name is empty or its
 * sprite can't be made, and adds nothing to the node if that fails too.
 */
#include "game/utility/HeadPicture.h"

#include "engine/Sprite.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/GeneralManager.h"

void addHead(Node* place, const std::string& picture, float size) {
    constexpr char kUsual[] = "g044.png";
    // A picture told as "0" counts as no name, just like an empty text.
    const bool isNamed = !picture.empty() && picture != "0";
    auto head = CCLoadSprite::createSprite(isNamed ? picture + ".png" : kUsual, CCLoadSpriteType_HEAD_ICON);
    if (!head) head = CCLoadSprite::createSprite(kUsual);
    if (!head) return;
    CCCommonUtilsForLua::setSpriteMaxSize(head.get(), size, true);
    place->addChild(head);
}

std::shared_ptr<Sprite> middleHead(const std::string& picture) {
    const bool isPlain = picture.empty() || GeneralManager::isSpeIcon(picture);
    return CCLoadSprite::createSprite((isPlain ? "g044" : picture) + "_middle.png");
}
