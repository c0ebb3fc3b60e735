/*
 * Puts an activity's own downloaded picture on a rankings page; if the number, the activity, the
 * resource or the frame is missing, the usual picture stays, as it is hidden last.
 */
#include "game/rank/RankAdvert.h"

#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "host/CCLoadSprite.h"
#include "host/DynamicResourceController2.h"

void showRankAdvert(Node& place, Node& usual, const std::string& activityId, const std::string& type) {
    double number = 0;
    if (!spellsNumber(type, number) || !ActivityController::getActObj(activityId) ||
        !DynamicResourceController2::checkDynamicResource(activityId + "_face"))
        return;
    CCLoadSprite::loadDynamicResourceByName(activityId + "_face_" + type);
    const std::string frame = activityId + "_ad_" + type + ".png";
    const auto picture = CCLoadSprite::getSF(frame) ? CCLoadSprite::createSprite(frame) : nullptr;
    if (!picture) return;
    // Anchored by its top left corner, the picture extends right and down from the place.
    picture->setAnchorPoint(0, 1);
    place.addChild(picture);
    usual.setVisible(false);
}
