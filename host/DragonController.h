// The player's dragons as the host keeps them. After any change it posts "msg_dragon_refresh_view".
#pragma once

#include <string>
#include <string_view>

#include "host/DragonType.h"
#include "host/HostObject.h"
#include "host/ItemId.h"

/// The friendship, the journey and the level of one dragon. Ask for it anew at each refresh.
class DragonObject : public HostRef {
public:
    using HostRef::HostRef;

    std::string getUuid() const { return call<std::string>("getUuid"); }
    /// The row of its kind, and that of its kind at its level.
    std::string getBaseId() const { return call<std::string>("getBaseId"); }
    std::string getItemId() const { return call<std::string>("getItemId"); }
    /// Text id of its kind's name.
    std::string getName() const { return call<std::string>("getName"); }
    /// The name that the player gave; empty for none.
    std::string getNickName() const { return call<std::string>("getNickName"); }
    DragonState getState() const { return call<DragonState>("getState"); }
    int getLevel() const { return call<int>("getLevel"); }
    double getExp() const { return call<double>("getExp"); }
    double getPower() const { return call<double>("getPower"); }
    double getOrder() const { return call<double>("getOrder"); }
    /// 1 for the active dragon.
    int getUseFlag() const { return call<int>("getUseFlag"); }
    bool getInMarch() const { return call<bool>("getInMarch"); }
    /// When the egg is hatched, in seconds.
    double getHatchFinishTime() const { return call<double>("getHatchFinishTime"); }
    /// The uuids of its skills, with a bar between them.
    std::string getSkill() const { return call<std::string>("getSkill"); }
    /// The level from which the dragon can use a slot.
    int getSkillUnlockLevel(int slot) const { return call<int>("getSkillUnlockLevel", slot); }

    double getIntimacy() const { return call<double>("getIntimacy"); }
    double getIntimacyTopLimit() const { return call<double>("getIntimacyTopLimit"); }
    void setIntimacy(double friendship) const { call("setIntimacy", friendship); }
    /// When it can be done again, in seconds.
    double getIntimacyCDEndTime(DragonIntimacyType type) const { return call<double>("getIntimacyCDEndTime", type); }
    /// The dragon is fond enough of the player for it.
    bool getIntimacyTypeAvailable(DragonIntimacyType type) const {
        return call<bool>("getIntimacyTypeAvailable", type);
    }

    DragonExploreState getExploreState() const { return call<DragonExploreState>("getExploreState"); }
    double getExploreEndTime() const { return call<double>("getExploreEndTime"); }
    /// What it has brought home: entries of "type" and "value".
    Array getExploreReward() const { return call<Array>("getExploreReward"); }
};

class DragonSkillObject : public HostRef {
public:
    using HostRef::HostRef;

    std::string getUuid() const { return call<std::string>("getUuid"); }
    /// The skill's row.
    std::string getItemId() const { return call<std::string>("getItemId"); }
    int getLevel() const { return call<int>("getLevel"); }
    int getMaxLv() const { return call<int>("getMaxLv"); }
    int getQuality() const { return call<int>("getQuality"); }
    /// The slot that it is in, from 0; -1 for none.
    int getIndex() const { return call<int>("getIndex"); }
    DragonSkillState getState() const { return call<DragonSkillState>("getState"); }
    /// 1 for a special skill.
    int getSpecialFlag() const { return call<int>("getSpecialFlag"); }
    /// Gathered within its level, and what it is worth when another skill eats it.
    double getExp() const { return call<double>("getExp"); }
    double getTotalExp() const { return call<double>("getTotalExp"); }
    /// "all", or the kinds of dragons that may learn it.
    std::string getBelongId() const { return call<std::string>("getBelongId"); }
    /// The kind of the dragon that has it; empty for none.
    std::string getOwnerId() const { return call<std::string>("getOwnerId"); }
    int getStrenLevel() const { return call<int>("getStrenLevel"); }
    std::string getPic() const { return call<std::string>("getPic"); }
    std::string getName() const { return call<std::string>("getName"); }
    std::string getDescription() const { return call<std::string>("getDescription"); }
};

class DragonController {
public:
    // Dragons. An empty one stands for none.
    static DragonObject getActiveDragonInfo() { return host().call<DragonObject>("getActiveDragonInfo"); }
    static DragonObject getDragonInfoByUuid(std::string_view uuid) {
        return host().call<DragonObject>("getDragonInfoByUuid", uuid);
    }
    static DragonObject getDragonInfoByDragonBaseId(const ItemId& kind) {
        return host().call<DragonObject>("getDragonInfoByDragonBaseId", kind);
    }
    static DragonObject getDragonInfoByIndex(int index) {
        return host().call<DragonObject>("getDragonInfoByIndex", index);
    }
    static int getDragonIndexByUuid(std::string_view uuid) { return host().call<int>("getDragonIndexByUuid", uuid); }
    /// The uuids of all that the player has.
    static Array getDragonTotalUuid() { return host().call<Array>("getDragonTotalUuid"); }

    // What the server tells about them.
    static void updateDragonInfo() { host().call("updateDragonInfo"); }
    static void updateDragonInfoByUuid(std::string_view uuid) { host().call("updateDragonInfoByUuid", uuid); }
    /// Takes a dragon in as a reply tells it.
    static void synchronizeDragonData(const Dictionary& dragon) { host().call("synchronizeDragonData", dragon); }

    // Growing up.
    static void dragonHatchingFinish(std::string_view uuid) { host().call("dragonHatchingFinish", uuid); }
    static void addDragonExp(std::string_view uuid, bool gold, int count) {
        host().call("addDragonExp", uuid, gold, count);
    }
    static void upgradeDragon(std::string_view uuid) { host().call("upgradeDragon", uuid); }
    static void changeActiveDragon(std::string_view uuid) { host().call("changeActiveDragon", uuid); }
    /// The name of the soldiers that a dragon attacks first.
    static std::string getFristTargetName(int soldierType) {
        return host().call<std::string>("getFristTargetName", soldierType);
    }
    /// Asks whether a name is free; the answer is posted as "msg_nickname_checked".
    static void checkDragonNickName(std::string_view name) { host().call("checkDragonNickName", name); }
    /// Renames a dragon; "msg_nickname_changed" tells the end.
    static void dragonChangeNickName(const ItemId& dragon, std::string_view name, bool announce) {
        host().call("dragonChangeNickName", dragon, name, announce);
    }

    // Friendship.
    /// Something can be done for it, or the reward of a journey waits.
    static bool getIntimacyTipsFlagByUuid(std::string_view uuid) {
        return host().call<bool>("getIntimacyTipsFlagByUuid", uuid);
    }
    static void addIntimacyByType(std::string_view uuid, DragonIntimacyType type) {
        host().call("addIntimacyByType", uuid, type);
    }
    static void addIntimacyByUsingTool(std::string_view uuid, std::string_view itemUuid, int count) {
        host().call("addIntimacyByUsingTool", uuid, itemUuid, count);
    }

    /// How long a journey of this type takes, as a text.
    static std::string getExploreCDByType(int type) { return host().call<std::string>("getExploreCDByType", type); }
    /// The dragon is fond enough of the player for it.
    static bool overExploreIntimacyLimit(int index, int type) {
        return host().call<bool>("overExploreIntimacyLimit", index, type);
    }
    static bool getExploreRewardTipsFlag(int index) { return host().call<bool>("getExploreRewardTipsFlag", index); }
    static void sendDragonToExplore(std::string_view uuid, int type) { host().call("sendDragonToExplore", uuid, type); }
    static void callBackDragonFromExplore(std::string_view uuid) { host().call("callBackDragonFromExplore", uuid); }
    static void getExploreReward(std::string_view uuid, bool share) { host().call("getExploreReward", uuid, share); }

    static DragonSkillObject getDragonSkillInfoByUuid(std::string_view uuid) {
        return host().call<DragonSkillObject>("getDragonSkillInfoByUuid", uuid);
    }
    /// Every skill that the player has, by uuid.
    static Dictionary getDragonSkillVector() { return host().call<Dictionary>("getDragonSkillVector"); }
    static Array getDragonSkillTotalUuid() { return host().call<Array>("getDragonSkillTotalUuid"); }
    static int getDragonSkillUnlockLevel(std::string_view dragon, int slot) {
        return host().call<int>("getDragonSkillUnlockLevel", dragon, slot);
    }
    /// What stands in a skill's description at that level.
    static double getDragonSkillDescValue(const ItemId& skill, int level) {
        return host().call<double>("getDragonSkillDescValue", skill, level);
    }
    /// Settings; the 13th is the share of a skill's experience that another one gains by eating it.
    static Array getDragonDataConfig() { return host().call<Array>("getDragonDataConfig"); }
    static void upgradeDragonSkill(std::string_view skill, const Array& eaten) {
        host().call("upgradeDragonSkill", skill, eaten);
    }
    static void replaceDragonSkill(std::string_view skill, std::string_view other, std::string_view dragon) {
        host().call("replaceDragonSkill", skill, other, dragon);
    }

    // Art. Empty while it is not there.
    static std::string getDragonEggJson(std::string_view pack) {
        return host().call<std::string>("getDragonEggJson", pack);
    }
    static std::string getDragonEggAtlas(std::string_view pack) {
        return host().call<std::string>("getDragonEggAtlas", pack);
    }
    static std::string getDragon3DTexture(std::string_view pack, std::string_view texture) {
        return host().call<std::string>("getDragon3DTexture", pack, texture);
    }

private:
    static HostRef host() { return HostRef::named("DragonController"); }
};
