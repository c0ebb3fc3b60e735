// `DragonController`: the host's dragons are those of the feature layer's store, and its operations are the store's.
#include <algorithm>
#include <string>
#include <vector>

#include "game/NewDragon/DragonManager.h"
#include "host/CommonItems.h"
#include "host/ToolController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/PopupStack.h"
#include "local/Tables.h"
#include "local/game/CivFortresses.h"
#include "local/game/Dragons.h"
#include "local/game/SpeedUps.h"

namespace {

// Connects the scripts' dragon object to the one DragonManager, which holds the dragons and
// skills. Questions are answered with dictionaries copied from the store at that moment, and
// orders hand their arguments on to it. The only state kept here is the numbering of dragons,
// which lets callers name a dragon by a small index instead of its uuid. addDragons registers the
// object, sends the speed-up view to the right list of items and gives the dragon server its two
// ways into the store.
DragonManager& store() { return DragonManager::getInstance(); }

/// Items shorten the hatching of an egg until it is ready.
void listEggSpeedUps(LocalHost& host, const std::string& uuid) {
    // The egg is looked up by uuid each time instead of keeping a pointer, because the popup's
    // callback runs later, when the store may have changed.
    const auto isHatching = [uuid] {
        const DragonInfo* egg = store().getDragonInfoByUuid(uuid);
        return egg && egg->dragonState == DragonState::Hatching;
    };
    if (!isHatching()) return;
    // The check above has just found the egg, so this lookup can't give null.
    const std::string kind = store().getDragonInfoByUuid(uuid)->baseId;
    host.popups().show(listSpeedUps(host,
                                    [&host, isHatching, kind](const std::string& item) {
                                        // The item's uuid is fetched when it is used, not when the
                                        // list opens, so it reflects what the player holds then.
                                        const std::string held = ToolController::getToolInfoByIdForLua(item).uuid();
                                        // The egg may have become ready while the list was open,
                                        // so its state is checked again before an item is spent.
                                        // The request names the egg by its kind and uses one item
                                        // at a time.
                                        if (isHatching()) host.ask("speedUpDragonEgg", {kind, held, 1});
                                    }),
                       false);
}

// Two kinds of entries are registered here: offers, which answer with a value, and orders, which
// only pass a call on. Their callbacks capture this or the host, so the object must outlive its
// registrations.
class Dragons : public LocalObject {
public:
    explicit Dragons(LocalHost& host) : LocalObject("DragonController"), host_(host) {
        offer("getActiveDragonInfo", [this] { return record(store().getActiveDragonInfo()); });
        offer("getDragonInfoByUuid",
              [this](const std::string& uuid) { return record(store().getDragonInfoByUuid(uuid)); });
        offer("getDragonInfoByDragonBaseId",
              [this](const std::string& kind) { return record(store().getDragonInfoByBaseId(kind)); });
        // An index goes through uuidOf first. An unknown one becomes an empty uuid, which is then
        // looked up like any other.
        offer("getDragonInfoByIndex", [this](int index) { return record(store().getDragonInfoByUuid(uuidOf(index))); });
        offer("getDragonIndexByUuid", &Dragons::indexOf);
        offer("getDragonTotalUuid", [] {
            Array uuids;
            for (const DragonInfo& dragon : store().dragons()) {
                // Dragons the player hasn't obtained are also in the store, so they are filtered
                // out here just as record does.
                if (dragon.obtain) uuids.add(dragon.uuid);
            }
            return uuids;
        });
        offer("getFristTargetName",
              [](int soldiers) { return DragonManager::getFristTargetName(static_cast<SoilderDetailType>(soldiers)); });
        offer("getIntimacyTipsFlagByUuid", [](const std::string& uuid) { return store().getIntimacyTipsFlag(uuid); });
        offer("getExploreRewardTipsFlag",
              [this](int index) { return store().getExploreRewardTipsFlag(uuidOf(index)); });
        offer("getExploreCDByType", [](int type) { return numberText(store().getExploreTimeAndLimit(type).first); });
        offer("overExploreIntimacyLimit", [this](int index, int type) {
            const DragonInfo* dragon = store().getDragonInfoByUuid(uuidOf(index));
            const double limit = store().getExploreTimeAndLimit(type).second;
            // A negative limit means that there is none, so the answer is false. With a limit of
            // 100, a dragon at 100 already counts as over it, and so does one at 120. An unknown
            // dragon is never over.
            return dragon && limit >= 0 && dragon->friendly >= limit;
        });
        offer("getDragonEggJson",
              [](const std::string& pack) { return DragonManager::getDragonEggJsonAndAtlas(pack).first; });
        offer("getDragonEggAtlas",
              [](const std::string& pack) { return DragonManager::getDragonEggJsonAndAtlas(pack).second; });
        offer("getDragon3DTexture", [](const std::string& pack, const std::string& texture) {
            return DragonManager::getDragon3DTexture(pack, texture);
        });
        addSkills();
        addOrders();
    }

    std::string uuidOf(int index) {
        // Every obtained dragon gets its number before the lookup, so an index works even if
        // nobody asked for that dragon's number before. Dragons already numbered keep theirs, and
        // new ones are appended in the store's order.
        for (const DragonInfo& dragon : store().dragons()) {
            if (dragon.obtain) indexOf(dragon.uuid);
        }
        // Negative or too large indices give an empty text instead of reading outside the list.
        return index >= 0 && index < static_cast<int>(numbered_.size()) ? numbered_[index] : std::string();
    }

private:
    void addSkills() {
        offer("getDragonSkillInfoByUuid",
              [this](const std::string& uuid) { return record(store().getDragonSkillInfoByUuid(uuid)); });
        offer("getDragonSkillVector", [this] {
            Dictionary skills;
            // The address picks the overload of record for skills, so each entry has the same
            // shape as the answer for a single skill.
            for (const auto& [uuid, skill] : store().skills()) skills.set(uuid, record(&skill));
            return skills;
        });
        offer("getDragonSkillTotalUuid", [] {
            Array uuids;
            for (const auto& [uuid, skill] : store().skills()) uuids.add(uuid);
            return uuids;
        });
        offer("getDragonSkillUnlockLevel", [](const std::string& uuid, int slot) {
            const DragonInfo* dragon = store().getDragonInfoByUuid(uuid);
            // Zero stands both for an unknown dragon and for a slot that has no unlock level.
            return dragon ? DragonManager::skillUnlockLevel(*dragon, slot).value_or(0) : 0;
        });
        offer("getDragonSkillDescValue",
              [](const std::string& skill, int level) { return store().getDragonSkillValueByItemId(skill, level); });
        offer("getDragonDataConfig", [] {
            Array settings;
            const Dictionary& config = store().dataConfig;
            // The settings are read as k1, k2 and so on until the first missing key. With k1, k2
            // and k4 the answer has two entries, so the numbering must have no gaps.
            for (int i = 1; config.has("k" + std::to_string(i)); ++i) settings.add(config["k" + std::to_string(i)]);
            return settings;
        });
    }

    // These entries give nothing back. A caller sees their effect by asking for a record again,
    // because records received earlier are copies.
    void addOrders() {
        order("updateDragonInfo", [] { store().updateDragonInfo(); });
        order("updateDragonInfoByUuid", [](const std::string& uuid) { store().updateDragonInfoByUuid(uuid); });
        order("synchronizeDragonData", [](const Dictionary& dragon) { store().refreshDragonInfo(dragon); });
        order("dragonHatchingFinish", [](const std::string& uuid) { store().dragonHatchingFinish(uuid); });
        order("addDragonExp",
              [](const std::string& uuid, bool gold, int count) { store().addDragonExp(uuid, gold, count); });
        order("upgradeDragon", [](const std::string& uuid) { store().upgradeDragon(uuid); });
        order("changeActiveDragon", [](const std::string& uuid) { store().changeActiveDragon(uuid); });
        order("checkDragonNickName", [](const std::string& name) { store().checkDragonNickName(name); });
        order("dragonChangeNickName", [](const std::string& uuid, const std::string& name, bool share) {
            store().dragonChangeNickName(uuid, name, share);
        });
        order("addIntimacyByType", [](const std::string& uuid, int type) {
            // The number from the script is cast without a range check, so it has to be one of the
            // enumeration's values.
            store().addIntimacyByType(uuid, static_cast<DragonIntimacyType>(type));
        });
        order("addIntimacyByUsingTool", [](const std::string& uuid, const std::string& item, int count) {
            store().addIntimacyByUsingTool(uuid, item, count);
        });
        order("sendDragonToExplore",
              [](const std::string& uuid, int type) { store().sendDragonToExplore(uuid, type); });
        order("callBackDragonFromExplore", [](const std::string& uuid) { store().callBackDragonFromExplore(uuid); });
        order("getExploreReward", [](const std::string& uuid, bool share) { store().getExploreReward(uuid, share); });
        order("upgradeDragonSkill", [](const std::string& skill, const Array& eaten) {
            std::vector<std::string> uuids;
            // The script's array is turned into plain texts, since the store takes the uuids of
            // the consumed skills as a vector of strings.
            for (const Value& uuid : eaten) uuids.push_back(uuid.text());
            store().upgradeDragonSkill(skill, uuids);
        });
        order("replaceDragonSkill", [](const std::string& skill, const std::string& other, const std::string& dragon) {
            store().replaceDragonSkill(skill, other, dragon);
        });
    }

    /// Nothing for a kind that the player doesn't have.
    Value record(const DragonInfo* dragon) {
        if (!dragon || !dragon->obtain) return {};
        Dictionary ends, available, levels;
        // Both dictionaries are keyed by the type's number as text, from "0" up to one less than
        // kDragonIntimacyTypes, so they have the same keys.
        for (int type = 0; type < kDragonIntimacyTypes; ++type) {
            ends.set(std::to_string(type), valueIn(dragon->commInfo, type));
            available.set(std::to_string(type),
                          DragonManager::isFondEnough(*dragon, static_cast<DragonIntimacyType>(type)));
        }
        // The number of slots isn't stored anywhere here: the loop runs until a slot has no unlock
        // level. A dragon with levels for slots 0 to 2 gets three entries, and slot 3 ends the
        // loop.
        for (int slot = 0; DragonManager::skillUnlockLevel(*dragon, slot); ++slot)
            levels.set(std::to_string(slot), *DragonManager::skillUnlockLevel(*dragon, slot));
        // The keys are named like getters but hold values taken now. Only setIntimacy reaches back
        // to the store.
        return Dictionary{
            {"getUuid", dragon->uuid},
            {"getBaseId", dragon->baseId},
            {"getItemId", dragon->itemId},
            {"getName", host_.configuration().field(dragon->baseId, "name")},
            {"getNickName", dragon->nickName},
            {"getState", dragon->dragonState},
            {"getLevel", dragon->level},
            {"getExp", dragon->exp},
            {"getPower", dragon->power},
            {"getOrder", dragon->order},
            {"getUseFlag", dragon->useFlag ? 1 : 0},
            {"getInMarch", dragon->inMarch},
            {"getHatchFinishTime", dragon->incubateEndTime},
            {"getSkill", dragon->skillInfo},
            {"getSkillUnlockLevel", levels},
            {"getIntimacy", dragon->friendly},
            {"getIntimacyTopLimit", Value(host_.configuration().field(dragon->itemId, "friendship")).number()},
            {"setIntimacy", Function([uuid = dragon->uuid](const Values& values) -> Value {
                 // The function holds a copy of the uuid rather than the dragon's pointer, so it
                 // doesn't depend on where the store keeps the dragon. Called without a value it
                 // changes nothing, and getIntimacy in this same record keeps its old number.
                 if (!values.empty()) store().setFriendly(uuid, values[0].number());
                 return {};
             })},
            {"getIntimacyCDEndTime", ends},
            {"getIntimacyTypeAvailable", available},
            {"getExploreState", dragon->exploreState},
            {"getExploreEndTime", dragon->exploreEndTime},
            {"getExploreReward", dragon->exploreReward}};
    }

    Value record(const DragonSkillInfo* skill) const {
        if (!skill) return {};
        const auto field = [&](const char* name) { return host_.configuration().field(skill->skillId, name); };
        // The owner may be missing, as for a skill that no dragon carries. The record then has an
        // empty getOwnerId; otherwise it gives the owner's kind, not its uuid.
        const DragonInfo* owner = store().getDragonInfoByUuid(skill->ownerId);
        const std::string description = field("desc");
        // The value depends on the skill's level and is put into the text of the description
        // below.
        const Value value = store().getDragonSkillValueByItemId(skill->skillId, skill->level);
        return Dictionary{{"getUuid", skill->uuid},
                          {"getItemId", skill->skillId},
                          {"getLevel", skill->level},
                          {"getMaxLv", Value(field("maxlv")).integer()},
                          {"getQuality", Value(field("quality")).integer()},
                          {"getIndex", skill->index},
                          {"getState", skill->state},
                          {"getSpecialFlag", Value(field("special")).integer()},
                          {"getExp", skill->exp},
                          {"getTotalExp", skill->totalExp},
                          {"getBelongId", field("skill_learn_object")},
                          {"getOwnerId", owner ? owner->baseId : std::string()},
                          {"getStrenLevel", skill->strenLevel},
                          {"getPic", CCCommonUtilsForLua::getIcon(skill->skillId)},
                          {"getName", CCCommonUtilsForLua::getNameById(skill->skillId)},
                          {"getDescription", host_.text(description, value)}};
    }

    /// A dragon keeps its number while others come.
    int indexOf(const std::string& uuid) {
        const auto known = std::find(numbered_.begin(), numbered_.end(), uuid);
        // The number is computed before push_back, which may move the elements and invalidate the
        // iterator. For a new uuid it equals the old size: with three dragons known, the next gets
        // 3. Entries are never removed or reordered, which keeps numbers stable.
        const auto index = static_cast<int>(known - numbered_.begin());
        if (known == numbered_.end()) numbered_.push_back(uuid);
        return index;
    }

    LocalHost& host_;
    std::vector<std::string> numbered_;
};

}  // namespace

static void addDragons(LocalHost& host) {
    const auto dragons = std::make_shared<Dragons>(host);
    host.add(dragons);
    // The callback holds a plain pointer, so the host must keep the object added above for as long
    // as this order can be called.
    host.object("PropSpeedupView")
        ->order("show", [&host, dragons = dragons.get()](const Value&, int, int qid, int kind, int index) {
            constexpr int kQueue = 0, kFortress = 4;
            if (kind == kQueue) return host.popups().show(listSpeedUps(host, qid), false);
            if (kind == kFortress) return listFortressSpeedUps(host);
            // Kinds other than the two above are taken as eggs, and index is then the dragon's
            // number. If it leads to no hatching egg, no list opens.
            listEggSpeedUps(host, dragons->uuidOf(index));
        });
    // The server side receives the store as two callbacks, one for a dragon that is new and one
    // for skill data.
    addDragonServer(
        host, [](const Dictionary& dragon) { store().addNewDragonInfo(dragon); },
        [](const Dictionary& skills) { store().initDragonSkillInfo(skills); });
}

static const LocalPart part(addDragons);
