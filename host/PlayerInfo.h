// The player, his lord and his effects.
#pragma once

#include <string>

#include "host/GlobalDataObject.h"

class PlayerInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string uid() const { return get<std::string>("uid"); }
    std::string name() const { return get<std::string>("name"); }
    int level() const { return get<int>("level"); }
    /// The country that he registered in, as a short code.
    std::string regCountry() const { return get<std::string>("regCountry"); }
    double gold() const { return get<double>("gold"); }
    void setGold(double gold) const { set("gold", gold); }
    int currentServerId() const { return get<int>("currentServerId"); }
    /// The server that his city stands on now: in the neutral land, that land.
    int selfServerId() const { return get<int>("selfServerId"); }
    /// The server that he came from to a land of several kingdoms; -1 while he is at home.
    int crossFightSrcServerId() const { return get("crossFightSrcServerId").integer(-1); }
    bool isAwayFromHome() const { return crossFightSrcServerId() != -1; }
    /// His kingdom, wherever he is now.
    int homeServerId() const { return isAwayFromHome() ? crossFightSrcServerId() : selfServerId(); }
    /// The number of his office in the kingdom, empty for none.
    std::string officer() const { return get<std::string>("officer"); }
    bool isKing() const { return officer() == "216000"; }
    /// What he can spend in the neutral land's shop.
    double newNeutralScore() const { return get<double>("newNeutralScore"); }
    void setNewNeutralScore(double score) const { set("newNeutralScore", score); }
    /// Empty for a player without one.
    std::string allianceId() const { return call<std::string>("getAllianceId"); }
    bool isInAlliance() const { return call<bool>("isInAlliance"); }
    /// He has paid before.
    bool isPayFlag() const { return get<bool>("isPayFlag"); }
    /// He came here from the chat.
    bool isChatView() const { return get<bool>("isChatView"); }
    void setChatView(bool isChatView) const { set("isChatView", isChatView); }
    /// The present alliance isn't his first.
    bool hasJoinedBefore() const { return get<int>("isfirstJoin") != 0; }
    int getWorkerTotalCount() const { return call<int>("getWorkerTotalCount"); }
    int SVIPLevel() const { return get<int>("SVIPLevel"); }
    int SVIPPoint() const { return get<int>("SVIPPoint"); }
    void setSVIPPoint(int points) const { set("SVIPPoint", points); }
    /// The level of his SVIP store, 0 before he has opened it, and all the experience that it ever earned.
    int svipShopLevel() const { return get<int>("svipShop_level"); }
    void setSvipShopLevel(int level) const { set("svipShop_level", level); }
    int svipShopExp() const { return get<int>("svipShop_exp"); }
    void setSvipShopExp(int exp) const { set("svipShop_exp", exp); }
    int vipPoints() const { return get<int>("vipPoints"); }
    /// VIP points that tomorrow's login brings.
    int nextDayLoginVipReward() const { return get<int>("nextDayLoginVipReward"); }
    /// In seconds of the world clock.
    double vipEndTime() const { return get<double>("vipEndTime"); }
    double protectCDTime() const { return get<double>("protectCDTime"); }
    // What the player's civilization is, and his prestige and his score in it: `CivilizationController` keeps them.
    int getCivilizationType() const { return call<int>("getCivilizationType"); }
    void setCivilizationType(int type) const { call("setCivilizationType", type); }
    double getCivilizationPrestige() const { return call<double>("getCivilizationPrestige"); }
    void setCivilizationPrestige(double prestige) const { call("setCivilizationPrestige", prestige); }
    double getCivilizationScore() const { return call<double>("getCivilizationScore"); }
    void setCivilizationScore(double score) const { call("setCivilizationScore", score); }
};

/// The player's lord.
class GeneralInfo : public HostRef {
public:
    using HostRef::HostRef;
    /// The talent page in use.
    int curMapIdx() const { return get<int>("curMapIdx"); }
};

namespace GlobalData {

inline PlayerInfo playerInfo() { return object().get<PlayerInfo>("playerInfo"); }
/// Empty before the lord is known.
inline GeneralInfo getSelfGeneralInfo() { return object().call<GeneralInfo>("getSelfGeneralInfo"); }
/// The player's generals by id.
inline Dictionary generals() { return object().get<Dictionary>("generals"); }
/// The player's effects, by number.
inline double getEffectValueByNum(int effect) { return object().call<double>("getEffectValueByNum", effect); }
inline void setEffectValueByNum(int effect, double value) { object().call("setEffectValueByNum", effect, value); }
/// The account is bound as this channel asks for.
inline bool checkHasBindWeibo() { return object().call<bool>("checkHasBindWeibo"); }
/// Effects that the host must ask about before it counts them.
inline void setAllFunCorrelationEffNum(const Array& effects) { object().set("allFunCorrelationEffNum", effects); }
/// When a status of the player ends, in seconds; -1 for never.
inline double getEndTimeByStatus(int status) { return object().call<double>("getEndTimeByStatus", status); }

}  // namespace GlobalData
