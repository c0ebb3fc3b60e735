/*
 * Keeps the talent skills of the dragons: what they can do comes from configuration rows, and how
 * far the player has brought them comes from the server. The first question sends one request
 * through fetch, and its reply builds the map of skills and announces it. After that each start
 * method sends a command whose reply goes to the matching end method; this changes the stored
 * skill first and posts the notification with its id afterwards. Values and effects are not stored
 * but worked out from the row and the level at each call.
 */
#include "game/NewDragon/DragonActiveSkillManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Tables.h"
#include "game/NewDragon/DragonNotifications.h"
#include "game/NewDragon/DragonSkills.h"
#include "game/skill/SkillNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"

namespace {

// Rows of "dragon_skill" with a type below this are left out when endGetData builds the map.
constexpr int kTalents = 10;

}  // namespace

// Requests. The dragon is named by its kind.

struct DragonActiveSkillCmd : FlyTextCommand {
    DragonActiveSkillCmd(const char* command, const std::string& skillId) : FlyTextCommand(command) {
        putParam("skillId", skillId);
        putParam("id", fieldOf(skillId, "born_dragon"));
    }
};

struct DragonActiveSkillDataCmd : StrictCommand {
    DragonActiveSkillDataCmd() : StrictCommand("dragonskill.openUi") {}
    void onReply(const Dictionary& reply) override { dragonTalents().endGetData(reply); }
    /// Asked for without a press: the player is told of no failure.
    void errorCallBack(const Dictionary&) override {}
};

struct DragonActiveSkillUnlockCmd : DragonActiveSkillCmd {
    explicit DragonActiveSkillUnlockCmd(const std::string& skillId)
        : DragonActiveSkillCmd("dragonskill.unlock", skillId) {}
    void onReply(const Dictionary& reply) override { dragonTalents().endUnlockSkill(reply); }
};

struct DragonActiveSkillAddExpCmd : DragonActiveSkillCmd {
    DragonActiveSkillAddExpCmd(const std::string& skillId, int itemId, int count)
        : DragonActiveSkillCmd("dragonskill.eatitem", skillId) {
        putParam("itemId", std::to_string(itemId));
        putParam("num", count);
    }
    void onReply(const Dictionary& reply) override {
        // The reply doesn't name the skill.
        Dictionary named = reply.copy();
        // The id is taken from the parameters of the request, where the base constructor put it;
        // endFeedItem finds the skill by it. The reply is constant, hence the copy.
        named.set("skillId", getData()["skillId"]);
        dragonTalents().endFeedItem(named);
    }
};

struct DragonActiveSkillUseCmd : DragonActiveSkillCmd {
    explicit DragonActiveSkillUseCmd(const std::string& skillId) : DragonActiveSkillCmd("dragonskill.use", skillId) {}
    void onReply(const Dictionary& reply) override { dragonTalents().endUseSkill(reply); }
};

std::string DragonActiveSkillInfo::field(const char* name) const { return fieldOf(id_, name); }
int DragonActiveSkillInfo::number(const char* name) const { return static_cast<int>(tonumber(field(name))); }

std::string DragonActiveSkillInfo::getName() const { return getLang(field("name")); }

// A row that leaves "init_lv" empty starts at level 1.
int DragonActiveSkillInfo::getInitLevel() const { return field("init_lv").empty() ? 1 : number("init_lv"); }

// Growth counts from the first level of the skill, not from 0. With "desc_num" 10, "desc_num_add"
// 2 and a first level of 3, level 5 gives 10 + 2 * 2 = 14, and levels below 3 still give 10.
double DragonActiveSkillInfo::getValueByLevel(int level) const {
    return tonumber(field("desc_num")) + tonumber(field("desc_num_add")) * std::max(0, level - getInitLevel());
}

std::string DragonActiveSkillInfo::textOf(const char* name, int level) const {
    return getLang(field(name), getValueByLevel(level));
}

// An end time of 0, as before any use, counts as long past. At the very second of the end the
// skill is no longer active.
bool DragonActiveSkillInfo::isActive() const { return getTimeStamp() < actEndTime_; }
bool DragonActiveSkillInfo::isInCD() const { return cdEndTime_ > getTimeStamp(); }

// Only skills of one type have effects; others give an empty map. "101;5|102;8" becomes 101 with 5
// and 102 with 8. Entries that aren't two numbers are skipped, and of two entries for the same
// effect the later one wins.
std::map<int, double> DragonActiveSkillInfo::baseEffects() const {
    constexpr int kStrengthens = 12;
    std::map<int, double> effects;
    if (getType() != kStrengthens) return effects;
    for (const auto& fields : splitRows(field("base"), "|", ";")) {
        double effect = 0, value = 0;
        if (fields.size() == 2 && spellsNumber(fields[0], effect) && spellsNumber(fields[1], value))
            effects[static_cast<int>(effect)] = value;
    }
    return effects;
}

std::vector<int> DragonActiveSkillInfo::getAllEffectIds() const {
    std::vector<int> ids;
    for (const auto& [effect, value] : baseEffects()) ids.push_back(effect);
    return ids;
}

// The index operator works on a temporary map, so an effect that the skill lacks gives 0 and
// leaves nothing behind.
double DragonActiveSkillInfo::getBaseEffectValue(int effect) const { return baseEffects()[effect]; }

double DragonActiveSkillInfo::getEffectValueByNum(int effect) const {
    // Kept in a local because base points into it until the return.
    const std::map<int, double> effects = baseEffects();
    const auto* base = findIn(effects, effect);
    if (!isUnLocked_ || !isActive() || !base) return 0;
    // The first entry of "base_add" is the growth per level for whichever effect is asked. With a
    // base of 5, "2|3" and level 4 after a first level of 1, this gives 5 + 2 * 3 = 11.
    return *base + tonumber(splitString(field("base_add"), "|").front()) * (level_ - getInitLevel());
}

void DragonActiveSkillInfo::updateFromServer(const Dictionary& state) {
    constexpr double kNever = 3000000000;
    // The server's state for a skill is itself the sign that it is unlocked. A missing level or
    // experience keeps the old value, but both end times are replaced at each call.
    isUnLocked_ = true;
    level_ = state.integer("level", level_);
    curExp_ = state.number("exp", curExp_);
    actEndTime_ = secondsOf(state["actTime"]);
    cdEndTime_ = secondsOf(state["endTime"]);
    // An end this far away is stored as 0, so that isInCD says no instead of showing an endless
    // rest.
    if (cdEndTime_ > kNever) cdEndTime_ = 0;
}

// Feeding changes only these two; the end times and the unlocking stay as they are.
void DragonActiveSkillInfo::takeExperience(double exp, int level) {
    curExp_ = exp;
    level_ = level;
}

double DragonActiveSkillInfo::getNextLevelNeedExp() const {
    // No known need, for whatever reason toNextLevel has none, is told as 0, so callers must not
    // divide by it untested.
    return dragonSkills::toNextLevel(getQuality(), getLevel()).value_or(0);
}

std::pair<int, int> DragonActiveSkillInfo::getUnLockItemIdAndCnt() const {
    const auto fields = splitString(field("talentskill_item_condition"), ";");
    // Anything but a pair counts as no item: "5001;3" gives item 5001 three times, while "5001"
    // alone gives {0, 0}.
    if (fields.size() != 2) return {0, 0};
    return {static_cast<int>(tonumber(fields[0])), static_cast<int>(tonumber(fields[1]))};
}

std::vector<int> DragonActiveSkillInfo::getUpLevelCostItemIds() const {
    std::vector<int> items;
    const std::string all = field("talentskill_item_levelup");
    if (all.empty()) return items;
    for (const std::string& item : splitString(all, ";")) items.push_back(static_cast<int>(tonumber(item)));
    return items;
}

void DragonActiveSkillManager::initData(const Dictionary& login) {
    const Dictionary dragon = login.dictionary("dataConfig").dictionary("dragon");
    // Without "k3" the table from before stays; with it, the old table is emptied first, so no
    // item from an earlier login remains.
    if (!dragon.has("k3")) return;
    itemExpChange_.clear();
    for (const auto& fields : splitRows(dragon.text("k3"), "|", ";")) {
        double item = 0, exp = 0;
        // The item is the second field and its experience the third; the first is not read.
        // "1;5001;200" makes item 5001 worth 200.
        if (fields.size() == 3 && spellsNumber(fields[1], item) && spellsNumber(fields[2], exp))
            itemExpChange_[static_cast<int>(item)] = exp;
    }
}

double DragonActiveSkillManager::getItemExp(int itemId) const { return valueIn(itemExpChange_, itemId); }

const Dictionary& DragonActiveSkillManager::getExpTable() {
    if (expTable_.empty()) expTable_ = getGroupByKey("dragon_skill_exp");
    return expTable_;
}

/// True once the skills are known: the first look asks for them.
bool DragonActiveSkillManager::fetch() {
    // The flag is set before the request goes out, so questions that come while it is on its way
    // don't send another. The answer stays false until endGetData has run.
    if (std::exchange(isAsked_, true)) return activeSkillDataInit_;
    std::make_shared<DragonActiveSkillDataCmd>()->send();
    return activeSkillDataInit_;
}

void DragonActiveSkillManager::endGetData(const Dictionary& reply) {
    // The map is built in two steps: first each talent skill from its row, still locked, then the
    // server's states on top. takeState only changes skills already in the map, so the order
    // matters.
    activeSkillData_.clear();
    for (const auto& [id, row] : getGroupByKey("dragon_skill").records()) {
        if (tonumber(row["type"]) >= kTalents) activeSkillData_.emplace(id, DragonActiveSkillInfo(id));
    }
    for (const Dictionary& state : reply.array("dragonTalentSkill").records()) takeState(state);
    // Set before the notification, because listeners that ask at once would otherwise still be
    // told that nothing is known.
    activeSkillDataInit_ = true;
    CCSafeNotificationCenter::postNotification(kDragonSkillsArrived);
}

std::string DragonActiveSkillManager::takeState(const Dictionary& state) {
    // States spell the key "skillid", unlike the "skillId" of the requests. A state for a skill
    // outside the map changes nothing and gives an empty id.
    const auto skill = activeSkillData_.find(state.text("skillid"));
    if (skill == activeSkillData_.end()) return {};
    skill->second.updateFromServer(state);
    return skill->first;
}

const std::map<std::string, DragonActiveSkillInfo>& DragonActiveSkillManager::getActiveSkillData() {
    fetch();
    return activeSkillData_;
}

const DragonActiveSkillInfo* DragonActiveSkillManager::getDataById(const std::string& skillId) {
    if (!fetch()) return nullptr;
    // The pointer leads into the map, so it must not be kept across endGetData, which clears it.
    return findIn(activeSkillData_, skillId);
}

std::vector<std::string> DragonActiveSkillManager::getAllActiveIdsByDragonId(const std::string& kind) {
    std::vector<std::string> ids;
    if (!fetch() || kind.empty()) return ids;
    for (const auto& [id, skill] : activeSkillData_) {
        if (skill.getDragonId() == kind) ids.push_back(id);
    }
    return ids;
}

std::vector<std::string> DragonActiveSkillManager::getOwnDragonActiveSkillIds() {
    std::vector<std::string> ids;
    if (!fetch()) return ids;
    for (const auto& [id, skill] : activeSkillData_) {
        const DragonObject dragon = skill.getDragonInfo();
        // The player may have no dragon of this kind, so the object is tested before its state is
        // read.
        if (dragon && dragon.getState() == DragonState::Normal) ids.push_back(id);
    }
    return ids;
}

double DragonActiveSkillManager::getEffectValueByNum(int effect) const {
    double sum = 0;
    // Skills that are locked or not active add 0, and before the reply the empty map gives 0 as
    // well.
    for (const auto& [id, skill] : activeSkillData_) sum += skill.getEffectValueByNum(effect);
    return sum;
}

// Only sends; the skill stays locked here until the reply reaches endUnlockSkill.
void DragonActiveSkillManager::startUnlockSkill(const std::string& skillId) {
    std::make_shared<DragonActiveSkillUnlockCmd>(skillId)->send();
}

void DragonActiveSkillManager::startFeedItem(const std::string& skillId, int itemId, int count) {
    std::make_shared<DragonActiveSkillAddExpCmd>(skillId, itemId, count)->send();
}

void DragonActiveSkillManager::startUseSkill(const std::string& skillId) {
    std::make_shared<DragonActiveSkillUseCmd>(skillId)->send();
}

void DragonActiveSkillManager::endUnlockSkill(const Dictionary& reply) {
    // Listeners hear of it only when the reply names a skill in the map, and by then its new state
    // is stored.
    if (const std::string id = takeState(reply.dictionary("skillInfo")); !id.empty())
        CCSafeNotificationCenter::postNotification(kDragonSkillUnlocked, id);
}

void DragonActiveSkillManager::endFeedItem(const Dictionary& reply) {
    const auto skill = activeSkillData_.find(reply.text("skillId"));
    if (skill == activeSkillData_.end()) return;
    // What the reply leaves out keeps its present value. For a skill still locked, getLevel gives
    // the first level, so that is what gets stored.
    skill->second.takeExperience(reply.number("exp", skill->second.getCurExp()),
                                 reply.integer("level", skill->second.getLevel()));
    CCSafeNotificationCenter::postNotification(kDragonSkillFed, skill->first);
}

void DragonActiveSkillManager::endUseSkill(const Dictionary& reply) {
    // The state in the reply carries the new end times, so isActive and isInCD already follow them
    // when the notification goes out.
    if (const std::string id = takeState(reply.dictionary("skillInfo")); !id.empty())
        CCSafeNotificationCenter::postNotification(kDragonSkillUsed, id);
}
