// What the player can do with his dragons: each action sends one request, or tells whether it is worth a look.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Files.h"
#include "game/NewDragon/DragonCommands.h"
#include "game/NewDragon/DragonManager.h"
#include "game/NewDragon/DragonNotifications.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

double numberField(std::string_view row, const char* name) { return Value(fieldOf(row, name)).number(); }

// The uuid becomes the first argument of the command, and the rest follow in their order. An empty
// uuid sends nothing, so callers that use this need no test of their own.
template <class Command, class... Args>
void sendFor(std::string_view uuid, Args&&... args) {
    if (!uuid.empty()) std::make_shared<Command>(uuid, std::forward<Args>(args)...)->send();
}

}  // namespace

void DragonManager::startHatchingDragon() {
    if (const DragonInfo* dragon = getActiveDragonInfo()) sendFor<DragonStartHatchCommand>(dragon->uuid);
}

// An egg that has hatched takes two clicks. The first sets clickTimes to 1 and posts the egg
// click; the next finds the 1, sends the birth request and posts the birth. While it is still
// hatching, a click only shows the time left, and in other states it does nothing.
void DragonManager::handleClickDragon() {
    const auto active = std::ranges::find_if(dragons_, &DragonInfo::useFlag);
    if (active == dragons_.end()) return;
    // A reference into dragons_ and not a copy, because the first click must still be recorded
    // when the second one comes.
    DragonInfo& dragon = *active;
    if (dragon.dragonState == DragonState::Hatching) {
        const double left = dragon.incubateEndTime - getTimeStamp();
        // Once the end time has passed, the state may still say hatching; no hint is shown then,
        // as there is no time left to tell.
        if (left > 0) CCCommonUtilsForLua::flyHint(getLang("167000", format_time(left)));
    } else if (dragon.dragonState == DragonState::Hatched) {
        if (dragon.clickTimes == 1) {
            dragonHatchingFinish(dragon.uuid);
            CCSafeNotificationCenter::postNotification(MSG_DRAGON_BORNING);
        } else {
            dragon.clickTimes = 1;
            CCSafeNotificationCenter::postNotification(MSG_DRAGON_CLICK_EGG);
        }
    }
}

void DragonManager::clickDragonBubble() {
    const DragonInfo* dragon = getActiveDragonInfo();
    // The count of clicks left is only read here, not lowered.
    if (dragon && dragon->leftClickBubbleTimes > 0) sendFor<DragonClickIntimacyCommand>(dragon->uuid);
}

void DragonManager::dragonHatchingFinish(std::string_view uuid) {
    // Asks for the birth only of a dragon that the manager knows, which is stricter than the test
    // for an empty uuid in sendFor.
    if (getDragonInfoByUuid(uuid)) std::make_shared<DragonBornCommand>(uuid)->send();
}

void DragonManager::speedUpDragonEgg(std::string_view uuid, std::string_view itemUuid, int count) {
    if (!uuid.empty() && !itemUuid.empty() && count != 0)
        std::make_shared<DragonEggSpeedUpCommand>(uuid, itemUuid, count)->send();
}

void DragonManager::changeActiveDragon(std::string_view uuid) { sendFor<DragonChangeActiveCommand>(uuid); }

// Compares the dragon's friendliness, as a percentage of the "friendship" in its item row, with
// the entry for this type in "communicate_cond". With "10|30|60", type 1 needs at least 30
// percent, while type 3 has no entry and is refused.
bool DragonManager::isFondEnough(const DragonInfo& dragon, DragonIntimacyType type) {
    const auto needed = splitString(fieldOf(dragon.baseId, "communicate_cond"), "|");
    const auto index = static_cast<std::size_t>(type);
    const double percent = portion(100, dragon.friendly, numberField(dragon.itemId, "friendship"));
    // The index is tested first, since needed[index] must not be read beyond the end of a short
    // list.
    return index < needed.size() && percent >= Value(needed[index]).number();
}

bool DragonManager::canCommunicate(std::string_view uuid, DragonIntimacyType type) const {
    const DragonInfo* dragon = getDragonInfoByUuid(uuid);
    if (!dragon || !isFondEnough(*dragon, type)) return false;
    // commInfo keeps one end time for each type. No entry means that there is nothing to wait for;
    // an end of 1000 still refuses at 1000 and allows anything later.
    const auto* end = findIn(dragon->commInfo, static_cast<int>(type));
    return !end || *end < getTimeStamp();
}

// Only a dragon in the normal state is worth a look. One type that can be communicated now is
// enough; failing that, a waiting explore reward decides.
bool DragonManager::getIntimacyTipsFlag(std::string_view uuid) const {
    const DragonInfo* dragon = getDragonInfoByUuid(uuid);
    if (!dragon || dragon->dragonState != DragonState::Normal) return false;
    for (int type = 0; type < kDragonIntimacyTypes; ++type) {
        if (canCommunicate(uuid, static_cast<DragonIntimacyType>(type))) return true;
    }
    return getExploreRewardTipsFlag(uuid);
}

void DragonManager::addIntimacyByType(std::string_view uuid, DragonIntimacyType type) {
    sendFor<DragonCommunicateCommand>(uuid, type);
}

void DragonManager::addIntimacyByUsingTool(std::string_view uuid, std::string_view itemUuid, int count) {
    if (!uuid.empty()) std::make_shared<DragonSendGiftCommand>(uuid, itemUuid, count)->send();
}

// Gives the length of the journey in hours and the friendliness it asks for, or {-1, -1} when no
// row has this type. With 3600 seconds to the hour, a "time" of 7200 gives 2; a condition of 50
// less an effect of 60 gives 0, as the limit never falls below that.
std::pair<double, double> DragonManager::getExploreTimeAndLimit(int exploreType) {
    // The rows are read at the first call and kept for later ones.
    if (exploreConfig_.empty()) exploreConfig_ = getGroupByKey("dragon_travel");
    for (const auto& [id, row] : exploreConfig_.records()) {
        // A row without a type reads as -1, so it matches no type from 0 upwards.
        if (row.integer("type", -1) != exploreType) continue;
        const double less = CCCommonUtilsForLua::getEffectValueByNum(DragonEffectNum::ExploreLimit);
        return {row.number("time") / SEC_OF_HOUR, std::max(0.0, row.number("friendship_cond") - less)};
    }
    return {-1, -1};
}

void DragonManager::sendDragonToExplore(std::string_view uuid, int exploreType) {
    sendFor<DragonExploreCommand>(uuid, exploreType);
}

void DragonManager::callBackDragonFromExplore(std::string_view uuid) { sendFor<DragonExploreCallbackCommand>(uuid); }

bool DragonManager::getExploreRewardTipsFlag(std::string_view uuid) const {
    const DragonInfo* dragon = getDragonInfoByUuid(uuid);
    // The state alone isn't enough: a dragon back from its journey with an empty reward gives no
    // tip.
    return dragon && dragon->exploreState == DragonExploreState::Rewarding && !dragon->exploreReward.empty();
}

void DragonManager::getExploreReward(std::string_view uuid, bool share) {
    sendFor<DragonExploreGetRewardCommand>(uuid, share);
}

void DragonManager::addDragonExp(std::string_view uuid, bool gold, int count) {
    if (!uuid.empty()) std::make_shared<DragonAddExpCommand>(uuid, gold, count)->send();
}

// No value means an unknown dragon, which callers can tell from false, a dragon that cannot be
// upgraded yet. The experience must reach "exp", and each item in "level_item" must be there in
// its number: "200;3|201;1" asks for three of item 200 and one of item 201.
std::optional<bool> DragonManager::getUpgradeTipsFlag(std::string_view uuid) const {
    const DragonInfo* dragon = getDragonInfoByUuid(uuid);
    if (!dragon) return std::nullopt;
    if (dragon->exp < numberField(dragon->itemId, "exp")) return false;
    return std::ranges::all_of(splitString(fieldOf(dragon->itemId, "level_item"), "|"), [](const std::string& entry) {
        const auto item = splitString(entry, ";");
        // The size is tested before item[1] is read, and an entry that isn't a pair makes the
        // whole answer false.
        return item.size() == 2 && ToolController::getToolInfoByIdForLua(item[0]).getCNT() >= Value(item[1]).integer();
    });
}

void DragonManager::upgradeDragon(std::string_view uuid) { sendFor<DragonUpgradeCommand>(uuid); }

void DragonManager::checkDragonNickName(std::string_view name) {
    std::make_shared<DragonCheckNicknameCommand>(name)->send();
}

void DragonManager::dragonChangeNickName(std::string_view uuid, std::string_view name, bool share) {
    sendFor<DragonChangeNicknameCommand>(uuid, name, share);
}

void DragonManager::upgradeDragonSkill(std::string_view uuid, const std::vector<std::string>& material) {
    // Nothing is sent while the manager holds no skills or when no material was chosen.
    if (!skills_.empty() && !material.empty()) sendFor<DragonUpgradeSkillCommand>(uuid, material);
}

void DragonManager::replaceDragonSkill(std::string_view skill, std::string_view replacement, std::string_view dragon) {
    // A second skill for the place of this one would be paid for and land in none.
    if (getDragonSkillInfoByUuid(skill) && getDragonSkillInfoByUuid(replacement))
        std::make_shared<DragonChangeSkillCommand>(skill, replacement, dragon)
            ->send({.about = "dragon skill " + std::string(skill)});
}

void DragonManager::updateDragonInfo() { std::make_shared<DragonGetAllCommand>()->send(); }

void DragonManager::updateDragonInfoByUuid(std::string_view uuid) { sendFor<DragonGetInfoCommand>(uuid); }

// Gives the paths of both files or a pair of empty strings, never one path alone. The name must
// pass safeName before it becomes part of a path.
std::pair<std::string, std::string> DragonManager::getDragonEggJsonAndAtlas(std::string_view pack) {
    const auto name = files::safeName(pack);
    if (!name || !DynamicResourceController2::checkDynamicResource(*name)) return {};
    const std::string path = files::writablePath() + "/dresource/" + *name;
    if (!files::exists(path + ".json") || !files::exists(path + ".atlas")) return {};
    // Loaded only when both files are known to exist, so a refused pack loads nothing.
    CCLoadSprite::loadDynamicResourceByName(*name);
    return {path + ".json", path + ".atlas"};
}

// The pack decides whether the resource is there, while the texture names the file. On Android a
// texture "red" is looked for as "red_alpha.pkm" in the dresource folder, elsewhere as "red.pvr".
std::string DragonManager::getDragon3DTexture(std::string_view pack, std::string_view texture) {
    const char* kind = CCCommonUtilsForLua::isAndroid() ? "_alpha.pkm" : ".pvr";
    const auto name = files::safeName(texture);
    if (!pack.empty() && name && DynamicResourceController2::checkDynamicResource(pack)) {
        const std::string path = files::writablePath() + "/dresource/" + *name + kind;
        if (files::exists(path)) {
            CCLoadSprite::loadDynamicResourceByName(*name);
            return path;
        }
    }
    // Each failed test above ends here, so the caller gets a path in every case. This one is
    // relative, not below the writable path.
    return std::string("image3d/neichenglong") + kind;
}
