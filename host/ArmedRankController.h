// The player's military rank: a weekly contest with its awards, and the skills that its honour buys.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "host/HostObject.h"

class ArmedRankInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// 0 before the first rank.
    int getLevel() const { return call<int>("getLevel"); }
    double getArmedPoint() const { return call<double>("getArmedPoint"); }
    double getArmedHonor() const { return call<double>("getArmedHonor"); }
    double getArmedPointLastWeek() const { return call<double>("getArmedPointLastWeek"); }
    /// 0 or less for a player without a place.
    int getArmedRankLastWeek() const { return call<int>("getArmedRankLastWeek"); }
    bool getPrizeReceived() const { return call<bool>("getPrizeReceived"); }
    /// 0 to 1.
    float getArmedExpPercent() const { return call<float>("getArmedExpPercent"); }
};

/// One level of a military skill.
class ArmedSkillInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string getName() const { return call<std::string>("getName"); }
    std::string getDesc() const { return call<std::string>("getDesc"); }
    int getLevel() const { return call<int>("getLevel"); }
    /// The rank that it takes to learn it, and its price in honour.
    int getNeedLevel() const { return call<int>("getNeedLevel"); }
    double getCostValue() const { return call<double>("getCostValue"); }
    std::string getPic() const { return call<std::string>("getPic"); }
};

class ArmedRankController {
public:
    /// Empty before the first reply.
    static ArmedRankInfo getArmedRankInfo() { return host().call<ArmedRankInfo>("getArmedRankInfo"); }
    static void updateArmedRankData(const Dictionary& reply) { host().call("updateArmedRankData", reply); }
    static std::string getArmedLevelName(int level) { return host().call<std::string>("getArmedLevelName", level); }
    static std::string getArmedLevelIcon(int level) { return host().call<std::string>("getArmedLevelIcon", level); }

    /// Bands of places with "min", "max" and "item"; nothing until they were stored.
    static std::optional<Array> getArmedPrizeArr() {
        const Value bands = host().call("getArmedPrizeArr");
        return bands.isArray() ? std::optional(bands.array()) : std::nullopt;
    }
    static void updateArmedPrizeArr(const Array& bands) { host().call("updateArmedPrizeArr", bands); }

    /// Empty for a skill that the host doesn't know.
    static ArmedSkillInfo skill(std::string_view id) {
        return ArmedSkillInfo(host().call<Dictionary>("getArmedSkillDic")[id]);
    }
    static void updateArmedBuffArr(const Array& buffs) { host().call("updateArmedBuffArr", buffs); }

    /// What a rank, or a status, does for the player in words; empty when it does nothing. Nothing for a status that the
    /// host doesn't know.
    static std::string effectOfRank(int id) {
        return host().call<HostRef>("getEffectInfoById", std::to_string(id)).call<std::string>("getDescFinal");
    }
    static std::optional<std::string> effectOfStatus(std::string_view id) {
        const auto effect = host().call<HostRef>("getEffectInfoByStatus", id);
        return effect ? std::optional(effect.call<std::string>("getDescFinal")) : std::nullopt;
    }

private:
    static HostRef host() { return HostRef::named("ArmedRankController"); }
};
