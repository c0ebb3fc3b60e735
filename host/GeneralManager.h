// The lord's talents and skills as the host keeps them, and what it calls the values that they add to.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "host/ItemId.h"
#include "host/PlayerInfo.h"

/// The points of the lord's talents that he has beside those of his level.
inline int extraTalentPoints() { return GlobalData::playerInfo().get<int>("skillPoint"); }

/// One talent of a talent page. Whoever spends a point raises its level here, and then has the page saved.
class GeneralSkillInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// A talent of a tree that the lord hasn't learned.
    static GeneralSkillInfo create(std::string_view skillId, std::string_view abilityId) {
        return HostRef::named("GeneralSkillInfo").call<GeneralSkillInfo>("create", skillId, 0, "", abilityId);
    }

    std::string skillId() const { return get<std::string>("skillId"); }
    /// The tree that it belongs to.
    std::string abilityId() const { return get<std::string>("abilityId"); }
    int level() const { return get<int>("level"); }
    void setLevel(int level) const { set("level", level); }
    int maxLevel() const { return get<int>("maxLevel"); }
    int type() const { return get<int>("type"); }
    /// 0 for an effect in percent.
    int showType() const { return get<int>("showType"); }
    /// Its column, from 1 to 7, and its row, counted downward.
    int x() const { return get<int>("x"); }
    int y() const { return get<int>("y"); }
    /// The talents that it opens.
    Array next() const { return get<Array>("next"); }
    void setPlace(int column, int row, const Array& next) const {
        set("x", column);
        set("y", row);
        set("next", next);
    }
    bool isLocked(int page) const { return call<bool>("isLocked", page); }
    /// Points that its next level takes.
    int getUpgradeSkillPointNeed() const { return call<int>("getUpgradeSkillPointNeed"); }
};

/// The player's lord with his two talent pages, 0 and 1.
class LordInfo : public GeneralInfo {
public:
    LordInfo() = default;
    explicit LordInfo(const Value& record) : GeneralInfo(record) {}

    std::string uuid() const { return get<std::string>("uuid"); }
    /// By page, tree and talent. A tree that isn't learned is missing.
    Dictionary generalSkillMaps() const { return get<Dictionary>("generalSkillMaps"); }
    Dictionary skillsOf(int page, std::string_view ability) const {
        return generalSkillMaps().dictionary(std::to_string(page)).dictionary(ability);
    }
    bool hasTree(int page, std::string_view ability) const {
        return generalSkillMaps().dictionary(std::to_string(page)).has(ability);
    }
    void setCurMapIdx(int page) const { set("curMapIdx", page); }
    /// The trees that he has, and those that he may choose from.
    Array ability() const { return get<Array>("ability"); }
    Array abilityToChoose() const { return get<Array>("abilityToChoose"); }
    void setAbilityToChoose(const Array& trees) const { set("abilityToChoose", trees); }

    bool checkHaveStudy(std::string_view skillId, int page) const {
        return call<bool>("checkHaveStudy", skillId, page);
    }
    /// Learned on the page in use.
    bool hasLearned(std::string_view skillId) const { return checkHaveStudy(skillId, curMapIdx()); }
    std::string getAbilityBySkillId(std::string_view skillId, int page) const {
        return call<std::string>("getAbilityBySkillId", skillId, page);
    }
    /// Points spent in a tree.
    int getUsePoint(std::string_view ability, int page) const { return call<int>("getUsePoint", ability, page); }
    GeneralSkillInfo getSkill(std::string_view ability, std::string_view skillId, int page) const {
        return call<GeneralSkillInfo>("getSkill", ability, skillId, page);
    }
    /// Takes every level of a tree back.
    void resetGsmLevel(int page, std::string_view ability) const { call("resetGsmLevel", page, ability); }
    /// Sets the levels of a page: a record for each tree, with its "id" and the levels by talent, all of them texts.
    void setAbilityByIdx(const Array& trees, int page) const { call("setAbilityByIdx", trees, page); }
};

/// When a skill can be used again. Times are in seconds of the world clock, 0 for none.
class SkillCDInfo : public HostRef {
public:
    using HostRef::HostRef;

    double endTime() const { return get<double>("endTime"); }
    double effectEndTime() const { return get<double>("effectEndTime"); }
    /// 1 while a skill is switched on.
    int stat() const { return get<int>("stat"); }
    void setStat(int stat) const { set("stat", stat); }
};

/// A value of the player that effects add to.
class GeneralAttribute : public HostRef {
public:
    using HostRef::HostRef;
    /// Effect numbers, separated by "|".
    std::string effect() const { return get<std::string>("effect"); }
    /// A text id.
    std::string name() const { return get<std::string>("name"); }
    /// 0 for a percentage.
    int show() const { return get<int>("show"); }
    /// 1 lowers the value, 2 raises it.
    int buff() const { return get<int>("buff"); }
};

/// By how many percent the player's effects shorten the rest of the lord's skills; `usual` when the host gives no number.
inline double shorterSkillRest(double usual) {
    constexpr int kEffect = 415;
    return HostRef::named("CCCommonUtilsForLua").call<Value>("getEffectValueByNum", kEffect).number(usual);
}

class GeneralManager {
public:
    /// In the order in which the host lists them.
    static std::vector<GeneralAttribute> attributes() {
        std::vector<GeneralAttribute> list;
        const auto known = host().get<Dictionary>("GeneralAttMap");
        for (const auto& [id, attribute] : known) list.emplace_back(attribute);
        return list;
    }
    /// Points that a lord has left to spend on a talent page.
    static int getTotalFreeSkillPoint(const Value& general, int page) {
        return host().call<int>("getTotalFreeSkillPoint", general, page);
    }
    /// Empty for a skill that was never used.
    static SkillCDInfo getSkillCDInfoById(std::string_view skillId) {
        return host().call<SkillCDInfo>("getSkillCDInfoById", skillId);
    }
    /// Seconds until a skill can be used again; 0 when it can.
    static double getSkillCdEndTime(std::string_view skillId) {
        return host().call<double>("getSkillCdEndTime", skillId);
    }
    /// Takes in what a reply says of the skill that was used or switched off.
    static void updateOneSkillCDInfo(const Dictionary& reply) { host().call("updateOneSkillCDInfo", reply); }
    /// The same for a whole reply that need not name the skill.
    static void updateSKillCdTime(std::string_view skillId, const Dictionary& reply) {
        host().call("updateSKillCdTime", skillId, reply);
    }
    /// The talent is learned and its switch is on.
    static bool checkSkillActivating(std::string_view skillId) {
        return host().call<bool>("checkSkillActivating", skillId);
    }

    static void addGeneralAbility(const LordInfo& lord, std::string_view ability) {
        host().call("addGeneralAbility", lord, ability);
    }
    static void removeGeneralAbility(const LordInfo& lord, std::string_view ability, int page) {
        host().call("removeGeneralAbility", lord, ability, page);
    }
    /// The trees that the lord has from now on.
    static void resetGeneralAbility(const LordInfo& lord, const Value& ids) {
        host().call("resetGeneralAbility", lord, ids);
    }
    /// Takes back a level that the server refused.
    static void saveSkillFail(std::string_view ability, std::string_view skillId, int page) {
        host().call("saveSkillFail", ability, skillId, page);
    }
    /// The effects and the cool-downs follow from the talents: work them out again after a change.
    static void resetGeneralSkillEffectValue() { host().call("resetGeneralSkillEffectValue"); }
    static void resetSkillCDMap() { host().call("resetSkillCDMap"); }
    static void setSendingResetCommand(bool isSending) { host().set("isSendingResetCommand", isSending); }

    /// A head that has no middle-sized picture.
    static bool isSpeIcon(std::string_view picture) { return host().call<bool>("isSpeIcon", picture); }

private:
    static HostRef host() { return HostRef::named("GeneralManager"); }
};

namespace GlobalData {

/// Gold for another tree, and for a reset without its item.
inline int abilityResetGold() { return object().get<HostRef>("generalConfig").get<int>("abilityResetGold"); }

}  // namespace GlobalData
