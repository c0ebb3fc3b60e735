#include "game/utility/RewardLook.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/RewardController.h"
#include "host/ToolController.h"

namespace {

std::string effectName(int effect) {
    const std::string name = CCCommonUtilsForLua::getNameById(effect);
    if (!name.empty() && name != std::to_string(effect)) return name;
    switch (effect) {
        case 502600: return getLang("138074");
        case 502601: return getLang("138075");
        case 502602: return getLang("138076");
        default: return name;
    }
}

}  // namespace

RewardLook::RewardLook(const RewardEntry& reward) {
    constexpr int kCommon = 2, kRare = 5;
    const int value = reward.count.integer();
    if (reward.type == R_EFFECT) {
        name = effectName(value);
        icon = CCCommonUtilsForLua::getICon(value);
        color = kRare;
        return;
    }
    // What isn't told is 0, the type below, too.
    amount = "X" + CC_CMDITOA(tonumber(reward.count));
    if (reward.type == R_GOODS) {
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(reward.id);
        name = RewardController::getNameByType(reward.type, reward.id);
        icon = RewardController::getPicByType(reward.type, reward.id);
        color = tool ? tool.color() : kCommon;
        return;
    }
    const int type = std::max(reward.type, 0);
    name = RewardController::getNameByType(type, 0);
    icon = RewardController::getPicByType(type, value);
    color = kCommon;
    switch (type) {
        case R_DRAGON_MODEL:
            name = getLang("140357");
            color = kRare;
            break;
        case R_DRAGON_RING:
            name = getLang("140358");
            color = kRare;
            break;
        case R_CRYSTAL:
        case R_WIN_POINT:
        case R_GOLD: color = kRare; break;
        default: break;
    }
}

void RewardLook::draw(Node& place, float ground, float picture) const {
    place.removeAllChildren();
    const auto sprite = CCLoadSprite::createSprite(icon);
    const Size own = sprite ? sprite->getContentSize() : Size{};
    // A small picture keeps its size.
    addOnGround(place, color, ground, sprite, std::min(picture, std::max(own.width, own.height)));
}
