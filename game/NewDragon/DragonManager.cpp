/*
 * Keeps the player's dragons, their skills and the effects that follow from them. Login data
 * passes through init, which fills the dragons, then the skills, and then joins the two into
 * effects_. That map is derived: it is rebuilt whole when a dragon is refreshed, skills are loaded
 * or another dragon is put into use. The dragon list also holds entries for kinds that the player
 * lacks, marked by obtain being false and an empty uuid. Changes are told to the views by
 * notifications, and a timer watches the dragon in use.
 */
#include "game/NewDragon/DragonManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "engine/Director.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/controller/ActivityController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/ChatController.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonRows.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/LocalNotice.h"
#include "host/Notifications.h"

namespace {

double numberField(std::string_view row, const char* name) { return Value(fieldOf(row, name)).number(); }

/// A long journey is something to tell friends about.
void tellOfJourney(const DragonInfo& dragon) {
    constexpr int kEightHours = 3, kTwelveHours = 4;
    // Journey types other than these two post nothing.
    if (dragon.exploreType == kEightHours) ActivityController::facebookPostMethod("dragon_8hr_tour");
    if (dragon.exploreType == kTwelveHours) ActivityController::facebookPostMethod("dragon_12hr_tour");
}

// Takes a span from now, not a point in time; the caller passes only spans above zero.
void announceHatching(double seconds) {
    constexpr int kHatched = 167001, kFlag = 22;
    pushNotice(kHatched, seconds, getLang("167001"), "0", "6", kFlag);
}

}  // namespace

void DragonManager::init(const Dictionary& login) {
    // Zero means that no timer runs. A repeated login without a purge keeps the running one
    // instead of adding a second.
    if (entry_ == 0) entry_ = Director::getInstance().scheduler().schedule([this](float) { onEnterFrame(); }, 1);
    initDragonConfig(login);
    initDragonInfo(login);
    // Comes last because it works out the effects, which need the dragons to be in place.
    initDragonSkillInfo(login);
}

void DragonManager::initDragonConfig(const Dictionary& login) {
    const Dictionary settings = login.dictionary("dataConfig");
    // Login data without this part leaves the earlier settings as they are.
    if (settings.has("dragon_new")) dataConfig = settings.dictionary("dragon_new");
}

void DragonManager::initDragonDataConfig(const Dictionary& config) {
    if (config.has("dragon")) dragonDataConfig = config.dictionary("dragon");
}

void DragonManager::purge() {
    // Setting entry_ back to zero lets init start the timer again and keeps a second purge from
    // unscheduling twice.
    if (entry_ != 0) Director::getInstance().scheduler().unschedule(std::exchange(entry_, 0));
    dragons_.clear();
    skills_.clear();
    effects_.clear();
    toldRefusal.clear();
}

// Turns server data into an entry and puts it into dragons_. The result refers to the entry in the
// list, so use it before the list grows or is sorted.
DragonInfo& DragonManager::createDragonInfo(const Dictionary& params) {
    DragonInfo dragon;
    dragon.itemId = params.text("itemId");
    dragon.uuid = params.text("uuid");
    dragon.dragonState = static_cast<DragonState>(params.integer("dragonState"));
    dragon.friendly = params.number("friendly");
    dragon.leftClickBubbleTimes = params.integer("leftClickBubbleTimes");
    // The times go through secondsOf, so that they can be compared with getTimeStamp.
    dragon.nextClickBubbleTime = secondsOf(params["nextClickBubbleTime"]);
    dragon.incubateEndTime = secondsOf(params["incubateEndTime"]);
    dragon.useFlag = params.integer("useFlag") == 1;
    dragon.exp = params.number("exp");
    dragon.power = params.number("power");
    dragon.inMarch = params.integer("inMarch") == 1;
    dragon.nickName = params.text("nickName");
    dragon.skillInfo = params.text("skillInfo");
    for (const Dictionary& end : params.dictionary("communicateInfo").array("endTimeArray").records()) {
        // An entry lacking either key is skipped; otherwise a missing time would be stored as if
        // it had been sent.
        if (end.has("commType") && end.has("endTime"))
            dragon.commInfo[end.integer("commType")] = secondsOf(end["endTime"]);
    }
    const Dictionary travel = params.dictionary("travelInfo");
    dragon.exploreState = static_cast<DragonExploreState>(travel.integer("travelState"));
    // Without a journey the type is -1, which matches neither of the types in tellOfJourney.
    dragon.exploreType = travel.integer("travelType", -1);
    dragon.exploreEndTime = secondsOf(travel["travelEndTime"]);
    dragon.exploreReward = travel.array("rewardItems");
    // The item row leads to the kind, and the kind's row to the order, so baseId has to be set
    // first. The level comes from the item row.
    dragon.baseId = fieldOf(dragon.itemId, "base_id");
    dragon.order = numberField(dragon.baseId, "order");
    dragon.level = static_cast<int>(numberField(dragon.itemId, "level"));
    dragon.obtain = true;

    if (dragon.exploreState == DragonExploreState::Rewarding) tellOfJourney(dragon);
    // With an end at 1000 and the clock at 940 the notice is set for 60 seconds ahead. A time
    // already past gets none.
    const double left = dragon.incubateEndTime - getTimeStamp();
    if (dragon.dragonState == DragonState::Hatching && left > 0) announceHatching(left);

    const auto known =
        std::find_if(dragons_.begin(), dragons_.end(), [&](const DragonInfo& d) { return d.baseId == dragon.baseId; });
    // The whole entry is replaced: whatever the data lacks falls back to its default, not to the
    // former value.
    if (known != dragons_.end()) return *known = std::move(dragon);
    return dragons_.emplace_back(std::move(dragon));
}

void DragonManager::initDragonInfo(const Dictionary& params) {
    // Data without a list changes nothing and sends no notice.
    if (!params["userPetDragonList"].isArray()) return;
    for (const Dictionary& each : params.array("userPetDragonList").records()) {
        const std::string kind = createDragonInfo(each).baseId;
        DynamicResourceController2::initDragonResource(
            fieldOf(kind, "package_name"), fieldOf(kind, CCCommonUtilsForLua::isAndroid() ? "androidmd5" : "md5"));
    }
    // Adds an entry for each kind that is switched on and not yet listed. The look-up also finds
    // entries from an earlier login, so they aren't added twice.
    for (const auto& [id, row] : getGroupByKey("dragon_base").records()) {
        if (getDragonInfoByBaseId(id) || !CCCommonUtilsForLua::isPropOnById(id)) continue;
        DragonInfo place;
        place.baseId = id;
        place.order = row.number("order");
        dragons_.push_back(std::move(place));
    }
    sortDragonInfo();
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_ACTIVE_CHANGED);
}

// Obtained dragons come first, and within each group the greater order. Owned ones with orders 2
// and 5 and a missing kind with order 9 end up as 5, 2, 9.
void DragonManager::sortDragonInfo() {
    std::stable_sort(dragons_.begin(), dragons_.end(), [](const DragonInfo& a, const DragonInfo& b) {
        return a.obtain != b.obtain ? a.obtain : a.order > b.order;
    });
}

void DragonManager::refreshDragonInfo(const Dictionary& dragon) {
    toldRefusal.clear();
    createDragonInfo(dragon);
    // The new data may bring another level, skill list or use flag, all of which the effects
    // depend on.
    initDragonEffect();
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

void DragonManager::addNewDragonInfo(const Dictionary& dragon) {
    createDragonInfo(dragon);
    // The dragon may have taken over the entry of a missing kind at the back of the list, and now
    // belongs among the owned ones.
    sortDragonInfo();
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

// Builds a skill and stores it under its uuid, replacing an earlier one with the same uuid
// entirely.
DragonSkillInfo& DragonManager::createDragonSkillInfo(const Dictionary& params) {
    DragonSkillInfo skill;
    skill.uuid = params.text("uuid");
    skill.skillId = params.text("skillId");
    skill.level = params.integer("level", 1);
    skill.exp = params.number("exp");
    skill.totalExp = params.number("totalExp");
    skill.ownerId = params.text("ownerId");
    // -1 stands for no slot; skillUnlockLevel gives nothing for it.
    skill.index = params.integer("index", -1);
    skill.strenLevel = params.integer("strenLevel");
    // A skill is in use only if it has both an owner and a slot.
    if (!skill.ownerId.empty() && skill.index != -1) skill.state = DragonSkillState::Using;
    return skills_[params.text("uuid")] = std::move(skill);
}

void DragonManager::initDragonSkillInfo(const Dictionary& params) {
    if (!params["petdragonSkillList"].isArray()) return;
    for (const Dictionary& skill : params.array("petdragonSkillList").records()) createDragonSkillInfo(skill);
    // Done once after the loop, when every skill that a dragon may name is in the map.
    initDragonEffect();
    CCSafeNotificationCenter::postNotification(DRAGON_SKILL_REFRESH_VIEW);
}

std::optional<int> DragonManager::skillUnlockLevel(const DragonInfo& dragon, int slot) {
    // With "1|5|10" slot 1 opens at level 5; slot 3 or -1 has no level and gives nothing.
    const auto levels = splitString(fieldOf(dragon.baseId, "skill_unlock_lv"), "|");
    if (slot < 0 || slot >= static_cast<int>(levels.size())) return std::nullopt;
    return Value(levels[slot]).integer();
}

// Starts from an empty map, so that effects of a dragon no longer in use don't linger.
void DragonManager::initDragonEffect() {
    effects_.clear();
    for (const DragonInfo& dragon : dragons_) {
        if (!dragon.useFlag) continue;
        for (const std::string& uuid : splitString(dragon.skillInfo, "|")) {
            const DragonSkillInfo* skill = getDragonSkillInfoByUuid(uuid);
            // A uuid without a known skill and a slot without a level both end here as nothing,
            // and the skill is left out.
            const auto unlocked = skill ? skillUnlockLevel(dragon, skill->index) : std::nullopt;
            // The slot's level itself is enough: a slot that opens at 5 counts for a dragon at
            // level 5.
            if (unlocked && *unlocked <= dragon.level) addEffects(*skill);
        }
    }
}

void DragonManager::addEffects(const DragonSkillInfo& skill) {
    const auto values = splitString(fieldOf(skill.skillId, "base"), "|");
    const auto steps = splitString(fieldOf(skill.skillId, "base_add"), "|");
    // Each value is paired with the step at the same place, so lists of different length are not
    // used at all.
    if (values.size() != steps.size()) return;
    // Steps count from the skill's starting level. With a base of "101;5", a step of 2, a starting
    // level of 1 and level 4, effect 101 becomes 5 + 2 * 3 = 11.
    const double raised = skill.level - numberField(skill.skillId, "init_lv");
    for (std::size_t i = 0; i < values.size(); ++i) {
        const auto parts = splitString(values[i], ";");
        // A later skill takes the place of an earlier one.
        if (parts.size() == 2)
            effects_[Value(parts[0]).integer()] = Value(parts[1]).number() + Value(steps[i]).number() * raised;
    }
}

// The same sum as in addEffects, but for the first value only and for a level that the caller
// chooses, so it also serves skills that nobody wears. Malformed or empty fields give 0.
double DragonManager::getDragonSkillValueByItemId(std::string_view skillId, int level) const {
    const auto values = splitString(fieldOf(skillId, "base"), "|");
    const auto steps = splitString(fieldOf(skillId, "base_add"), "|");
    if (values.empty() || values.size() != steps.size()) return 0;
    const auto first = splitString(values[0], ";");
    if (first.size() != 2) return 0;
    return Value(first[1]).number() + Value(steps[0]).number() * (level - numberField(skillId, "init_lv"));
}

// Reads what initDragonEffect gathered last, so only skills of a dragon in use, in slots already
// open, have a part in it.
double DragonManager::getDragonBuffByEffNum(int effect) const { return valueIn(effects_, effect); }

std::string DragonManager::getFristTargetName(SoilderDetailType soldiers) {
    using enum SoilderDetailType;
    switch (soldiers) {
        case Pikeman: return getLang("164439");
        case Cavalry: return getLang("164441");
        case CavalryArcher: return getLang("164442");
        case Archer: return getLang("164443");
        case Crossbowman: return getLang("164444");
        case Catapult: return getLang("164445");
        case BatteringRam: return getLang("164446");
        default: return getLang("164440");
    }
}

DragonInfo* DragonManager::find(std::string_view uuid) {
    // Kinds that the player lacks have an empty uuid, so without this an empty search would find
    // one of them.
    if (uuid.empty()) return nullptr;
    const auto found =
        std::find_if(dragons_.begin(), dragons_.end(), [&](const DragonInfo& dragon) { return dragon.uuid == uuid; });
    return found == dragons_.end() ? nullptr : &*found;
}

const DragonInfo* DragonManager::getDragonInfoByUuid(std::string_view uuid) const {
    // The search itself changes nothing; the cast only shares it with the methods that edit the
    // entry, and the result is const again.
    return const_cast<DragonManager*>(this)->find(uuid);
}

// May return the entry of a kind that the player doesn't have; check obtain before taking it for
// his dragon.
const DragonInfo* DragonManager::getDragonInfoByBaseId(std::string_view baseId) const {
    const auto found = std::find_if(dragons_.begin(), dragons_.end(),
                                    [&](const DragonInfo& dragon) { return dragon.baseId == baseId; });
    return found == dragons_.end() ? nullptr : &*found;
}

const DragonInfo* DragonManager::getActiveDragonInfo() const {
    const auto found =
        std::find_if(dragons_.begin(), dragons_.end(), [](const DragonInfo& dragon) { return dragon.useFlag; });
    return found == dragons_.end() ? nullptr : &*found;
}

const DragonSkillInfo* DragonManager::getDragonSkillInfoByUuid(std::string_view uuid) const {
    return uuid.empty() ? nullptr : findIn(skills_, uuid);
}

void DragonManager::removeDragonSkillInfoByUuid(std::string_view uuid) {
    if (const auto found = skills_.find(uuid); found != skills_.end()) skills_.erase(found);
}

void DragonManager::refreshDragonSkillByUuid(std::string_view uuid, std::string_view skills) {
    if (DragonInfo* dragon = find(uuid)) dragon->skillInfo = skills;
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
}

void DragonManager::updateActiveDragonInfo(const Dictionary& reply) {
    // The old flag is cleared before the new one is set, so if both uuids name the same dragon it
    // remains in use.
    if (DragonInfo* old = find(reply.text("oldUseUuid"))) old->useFlag = false;
    if (DragonInfo* next = find(reply.text("newUseUuid"))) next->useFlag = true;
    // Needs both flags settled, since it counts the dragons by useFlag.
    initDragonEffect();
    CCCommonUtilsForLua::flyHint(getLang("164582"));
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_ACTIVE_CHANGED);
}

void DragonManager::updateDragonNickName(const Dictionary& reply, bool share) {
    if (DragonInfo* dragon = find(reply.text("petDragonUid"))) {
        dragon->nickName = reply.text("nickName");
        const std::string kind = CCCommonUtilsForLua::getNameById(dragon->baseId);
        // Shared only if the dragon was found. The chat gets the finished text as well as its key
        // and parts.
        if (share)
            ChatController::sendCountryChat(getLang("164576", kind, dragon->nickName), "164576",
                                            {kind, dragon->nickName});
    }
    CCSafeNotificationCenter::postNotification(MSG_DRAGON_REFRESH_VIEW);
    CCSafeNotificationCenter::postNotification(MSG_NICKNAME_CHANGED);
}

void DragonManager::setDragonMarchState(const Dictionary& march) {
    // An unknown uuid is ignored, and any value but 1 means that the dragon isn't marching.
    if (DragonInfo* dragon = find(march.text("uuid"))) dragon->inMarch = march.integer("inMarch") == 1;
}

void DragonManager::setFriendly(std::string_view uuid, double friendship) {
    if (DragonInfo* dragon = find(uuid)) dragon->friendly = friendship;
}

// Runs at each tick and looks at the dragon in use alone; without one there is nothing to do.
void DragonManager::onEnterFrame() {
    const DragonInfo* dragon = getActiveDragonInfo();
    if (!dragon) return;
    const double now = getTimeStamp();
    if (dragon->dragonState == DragonState::Hatching && dragon->incubateEndTime <= now) {
        // The state isn't changed here, so the call is repeated at each tick until new data ends
        // the hatching.
        updateDragonInfoByUuid(dragon->uuid);
    } else if (dragon->dragonState == DragonState::Normal && dragon->leftClickBubbleTimes > 0 &&
               dragon->nextClickBubbleTime > 0 && dragon->nextClickBubbleTime <= now) {
        // Sent at each tick while clicks are left and the next time has come; a time of zero
        // counts as none set.
        CCSafeNotificationCenter::postNotification(MSG_DRAGON_SHOW_BUBBLE);
    }
}
