/*
 * Shows a feature's picture and explains the feature for as long as a touch rests on an area. A
 * touch takes only once hold has supplied the area and the callback. Drifting away, the touch's
 * end or leaving the scene ends the explanation.
 */
#include "game/civilization/prestige/HeldFeature.h"

#include "CommonLib/Format.h"
#include "CommonLib/NodeHelpers.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"

void HeldFeature::hold(const CivilizationFeature& feature, const Node* area, ExplainFeature explain) {
    feature_ = feature;
    area_ = area;
    explain_ = std::move(explain);
}

void HeldFeature::showIcon(Node& place, float size) const {
    place.removeAllChildren();
    const std::string icon = feature_.icon();
    const auto picture = icon.empty() ? nullptr : CCLoadSprite::createSprite(icon);
    if (size > 0) addPicture(place, picture, size);
    else if (picture) place.addChild(picture);
}

bool HeldFeature::onTouchBegan(float x, float y) {
    if (!area_ || !explain_ || !isTouchInside(area_, x, y)) return false;
    isHeld_ = true;
    from_ = {x, y};
    explain_(&feature_, from_);
    return true;
}

void HeldFeature::onTouchMoved(float x, float y) {
    constexpr float kStill = 20;
    // Measured from where the touch began, so small moves add up: from (0, 0), (12, 16) still
    // holds and (15, 20) ends it.
    if (ccpDistance(from_, {x, y}) > kStill) hide();
}

void HeldFeature::hide() {
    // The flag is cleared as it is read, so several calls in a row report the end once.
    if (std::exchange(isHeld_, false)) explain_(nullptr, {});
}
