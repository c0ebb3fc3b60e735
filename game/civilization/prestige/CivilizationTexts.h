// What several prestige screens show.
#pragma once

#include <string>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/civilization/CivilizationController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"

/// The picture stays as it is when the level has none, or none that is loaded.
inline void showLevelIcon(Sprite& sprite, const ReputationLevel& level) {
    constexpr float kSize = 64;
    const std::string frame = level.icon + ".png";
    if (level.icon.empty() || !CCLoadSprite::getSF(frame)) return;
    sprite.setFrame(frame);
    CCCommonUtilsForLua::setSpriteMaxSize(&sprite, kSize, true);
}

/// How much of the period's prestige from actions the player has earned; empty without a civilization or a level.
inline std::string prestigeFromActions() {
    const int type = CivilizationController::getCivilizationType();
    if (type == 0 || civilizations().getReputationGroup().empty()) return {};
    const auto& earned = civilizations().getCivilizationBehaviorLimit();
    return getLang("5530227", CC_CMDITOA(valueIn(earned, type)), CC_CMDITOA(civilizations().getActionLimit()));
}
