/*
 * Finds the name, picture, sheet and quality colour of a reward, and draws them in layers. The
 * look functions differ in where they ask: `itemLook` reads configuration fields, `recordLook` the
 * host's records, and `typeLook` goes by the reward type; `prizeLook` picks a way for each kind.
 * All return a `RewardLook`, whose `draw` empties the target before it adds anything.
 */
#include "game/utility/RewardLook.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/EquipmentController.h"
#include "host/RewardController.h"
#include "host/ToolController.h"

namespace {

// Quality colours, from which the ground behind a picture is chosen.
constexpr int kCommon = 2, kRare = 5;

// A name that merely repeats the id counts as missing. Three ids then have texts of their own; for
// others the result stays empty or the bare id.
std::string effectName(const std::string& effect) {
    const std::string name = CCCommonUtilsForLua::getNameById(effect);
    if (!name.empty() && name != effect) return name;
    switch (Value(effect).integer()) {
        case 502600: return getLang("138074");
        case 502601: return getLang("138075");
        case 502602: return getLang("138076");
        default: return name;
    }
}

CCLoadSpriteType sheetOf(const RewardEntry& item) {
    return item.type == R_EQUIP ? CCLoadSpriteType_EQUIP : CCLoadSpriteType_GOODS;
}

}  // namespace

// Without a picture the place is left empty: neither frame nor ground is drawn alone.
std::shared_ptr<Sprite> RewardLook::draw(Node& place, const RewardSizes& sizes) const {
    place.removeAllChildren();
    auto picture = icon.empty() ? nullptr : CCLoadSprite::createSprite(icon, sheet);
    if (!picture) return nullptr;
    // A size above 0 wins over the scale; with neither, the layer is left out. The scale is set
    // after `addPicture`, so that it is the one that stays.
    const auto add = [&](const std::shared_ptr<Sprite>& sprite, float size) {
        if (!sprite || (size <= 0 && sizes.scale <= 0)) return;
        addPicture(place, sprite, size);
        if (size <= 0) sprite->setScale(sizes.scale);
    };
    // Later layers cover earlier ones, so the order is frame, ground, picture. The frame needs a
    // size of its own: `{.scale = 0.6F}` draws ground and picture at 0.6 and no frame.
    if (sizes.frame > 0) add(CCLoadSprite::createSprite("icon_kuang.png"), sizes.frame);
    if (color >= 0) add(CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolBgByColor(color)), sizes.ground);
    add(picture, sizes.picture);
    return picture;
}

RewardLook itemLook(const RewardEntry& item) {
    if (item.id.empty()) return {};
    return {LibaoCommonFunc::itemName(item.id), CCCommonUtilsForLua::getIcon(item.id), sheetOf(item),
            Value(fieldOf(item.id, "color")).integer()};
}

// An unknown id gives an empty look even if an icon was found, so `draw` shows nothing. Equipment
// names are text keys and go through `getLang`, while those of goods are used as they come.
RewardLook recordLook(const RewardEntry& item) {
    const std::string icon = CCCommonUtilsForLua::getIcon(item.id);
    if (item.type == R_EQUIP) {
        const EquipInfo equip = host::EquipmentController::getEquipInfoById(item.id);
        return equip ? RewardLook{getLang(equip.getName()), icon, sheetOf(item), equip.getColor()} : RewardLook{};
    }
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(item.id);
    return tool ? RewardLook{tool.getName(), icon, sheetOf(item), tool.color()} : RewardLook{};
}

RewardLook typeLook(int type, const ItemId& idOrAmount, int color) {
    return {RewardController::getNameByType(type, idOrAmount), RewardController::getPicByType(type, idOrAmount),
            CCLoadSpriteType_DEFAULT, color};
}

// For an effect the count is no amount but the id of the effect, which names it and finds its
// picture.
RewardLook prizeLook(const RewardEntry& reward) {
    const int value = reward.count.integer();
    if (reward.type == R_EFFECT) {
        const std::string effect = std::to_string(value);
        return {effectName(effect), CCCommonUtilsForLua::getICon(effect), CCLoadSpriteType_DEFAULT, kRare};
    }
    // A reward without a type counts as type 0.
    const int type = std::max(reward.type, 0);
    if (type == R_GOODS) {
        const int id = Value(reward.id).integer();
        const ToolInfo tool = ToolController::getToolInfoByIdForLua(id);
        // Goods without a record still get a look, on the common colour.
        return typeLook(type, id, tool ? tool.color() : kCommon);
    }
    const bool isRare =
        type == R_DRAGON_MODEL || type == R_DRAGON_RING || type == R_CRYSTAL || type == R_WIN_POINT || type == R_GOLD;
    const std::string name = type == R_DRAGON_MODEL  ? getLang("140357")
                             : type == R_DRAGON_RING ? getLang("140358")
                                                     : RewardController::getNameByType(type, 0);
    // The picture may depend on the id or, when there is none, on the amount: 100 gold without an
    // id asks for the picture with 100.
    return {name, RewardController::getPicByType(type, reward.id.empty() ? ItemId(value) : reward.id),
            CCLoadSpriteType_DEFAULT, isRare ? kRare : kCommon};
}
