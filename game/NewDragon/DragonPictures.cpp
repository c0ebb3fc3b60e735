/*
 * Builds dragon models, eggs and skill icons from the rows of the tables and hangs them on a node
 * that the caller gives. Art of a pack may not be there yet: a skill icon then falls back to a
 * common one and an egg to a still picture, while a model is left out and null comes back. The two
 * skill pictures by icon share one fallback, and the one by skill id only looks up icon and
 * quality before it hands on.
 */
#include "game/NewDragon/DragonPictures.h"

#include <algorithm>

#include "CommonLib/Tables.h"
#include "engine/Effects.h"
#include "engine/Sprite.h"
#include "game/NewDragon/NewDragonFunc.h"
#include "game/utility/Particles.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/DragonController.h"
#include "host/RoundGround.h"
#include "host/ZKSkeletonAnimation.h"

// The fondness share picks the idle action and goes to the texture as well: 30 of 120 gives 0.25.
// A top limit of 0 counts as 1, so nothing is divided by zero.
Node* addDragonModel(Node& area, const DragonObject& dragon, float width) {
    const double share = dragon.getIntimacy() / std::max(1.0, dragon.getIntimacyTopLimit());
    const NodePtr model = getDragonTexture(dragon.getBaseId(), dragonIdleAction(share), width, share);
    if (!model) return nullptr;
    model->setPosition(area.getContentSize().width / 2, 0);
    area.addChild(model);
    return model.get();
}

Node* addDragonEgg(Node& area, const std::string& kind, float scale, float besideMiddle) {
    const std::string pack = fieldOf(kind, "package_name");
    const std::string data = DragonController::getDragonEggJson(pack);
    NodePtr egg = data.empty() ? nullptr : ZKSkeletonAnimation::create(data, DragonController::getDragonEggAtlas(pack));
    // The cast fails both when the pack names no data file and when no skeleton came of it, so
    // both cases end in the still picture. That one keeps its own size: `scale` is for the
    // skeleton alone.
    if (const auto skeleton = std::dynamic_pointer_cast<SkeletonAnimation>(egg)) {
        skeleton->setAnimation(0, "daiji", true);
        skeleton->setScale(scale);
    } else {
        // The pack is still on its way.
        egg = CCLoadSprite::createSprite("egg_" + fieldOf(kind, "model") + ".png");
        if (!egg) return nullptr;
        egg->setAnchorPoint(0.5F, 0);
    }
    egg->setName("m_dragonEgg");
    egg->setPosition(area.getContentSize().width / 2 + besideMiddle, 0);
    area.addChild(egg);
    return egg.get();
}

static std::shared_ptr<Sprite> createSkillIcon(const std::string& icon) {
    return CCLoadSprite::createSprite(CCLoadSprite::getSF(icon) ? icon : "dragon_skill_1.png");
}

std::shared_ptr<Sprite> addDragonSkillPicture(Node& parent, const std::string& icon, int quality, float size) {
    auto picture = createSkillIcon(icon);
    // The ground goes in first so that the icon lies on top of it.
    addPicture(parent, CCLoadSprite::createSprite(CCCommonUtilsForLua::getToolCircleBgByColor(quality)), size);
    addPicture(parent, picture, size);
    return picture;
}

std::shared_ptr<Sprite> addDragonSkillPicture(Node& parent, const std::string& skillId, float size) {
    const int quality = Value(fieldOf(skillId, "quality")).integer();
    return addDragonSkillPicture(parent, CCCommonUtilsForLua::getIcon(skillId), quality, size);
}

std::shared_ptr<Sprite> addDragonSkillTile(Node& parent, const std::string& icon, int quality, float ground,
                                           float size) {
    auto picture = createSkillIcon(icon);
    addOnGround(parent, quality, ground, picture, size);
    return picture;
}

// With "2|3|4" in the row, slot 1 gives 3, while slots -1 and 3 give 0.
int dragonSlotQuality(const DragonObject& dragon, int slot) {
    const auto qualities = splitString(fieldOf(dragon.getBaseId(), "skill_slot_quality"), "|");
    return slot >= 0 && static_cast<std::size_t>(slot) < qualities.size() ? Value(qualities[slot]).integer() : 0;
}

void addSlotShine(Node& picture, int quality) {
    constexpr int kGood = 3;
    if (quality < kGood) return;
    addParticle(picture, quality == kGood ? "DragonSkill_1" : "DragonSkill_0");
}
