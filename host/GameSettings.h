// What the host and the server have set for the game.
#pragma once

#include <string>
#include <string_view>

#include "host/GlobalDataObject.h"

namespace GlobalData {

/// The most stamina that the player can have.
inline int stamineMax() { return object().get<HostRef>("worldConfig").get<int>("stamineMax"); }
inline int MaxStamina() { return object().get<int>("MaxStamina"); }
/// The player is warned before the castle reaches this level.
inline int shield_base() { return object().get<int>("shield_base"); }
/// The highest level that every building has; stars come on top of it.
inline int MaxBuildLv() { return object().get<int>("MaxBuildLv"); }
/// The city's style of buildings; 0 for the usual one.
inline int contryResType() { return object().get<int>("contryResType"); }
/// Seconds of a queue that are skipped for nothing.
inline int freeSpdT() { return object().get<int>("freeSpdT"); }
/// The distribution channel.
inline std::string analyticID() { return object().get<std::string>("analyticID"); }
/// The code of the country in which the player registered.
inline std::string getRegCountry() { return object().get<HostRef>("playerInfo").call<std::string>("getRegCountry"); }
/// The client was made for a store that has no help by mail.
inline bool isXiaoMiPlatForm() { return object().call<bool>("isXiaoMiPlatForm"); }
/// Channels and countries for which an account may be bound, or not.
inline Array bindingList(std::string_view name) { return object().get<Array>(name); }
inline void setBindingList(std::string_view name, const Array& list) { object().set(name, list); }
/// Settings of the world map.
inline HostRef worldConfig() { return object().get<HostRef>("worldConfig"); }
inline void setVipBoxFree(bool isFree) { object().call("setVipBoxFree", isFree); }
/// Compensations of the king that the player may take.
inline int kingCompensateCount() { return object().get<int>("KingCompensateCount"); }
/// The recharge for newcomers runs, until a time in seconds.
inline bool bFreshRechargeOpen() { return object().get<bool>("bFreshRechargeOpen"); }
inline double bFreshRechargeEndTime() { return object().get<double>("bFreshRechargeEndTime"); }
/// Codes of the languages that keep the former icons.
inline std::string newIconCountry() { return object().get<std::string>("newIcon_country"); }
inline bool checkModelAllow(std::string_view module) { return object().call<bool>("checkModelAllow", module); }

/// "k5": the gold that founding one costs; "k6": the castle's level from which it is free; "k8": from which it is allowed.
inline int allianceCost(const std::string& key) { return object().get<int>("alliance_cost_" + key); }
/// In seconds. "k3": how long new members wait before they donate; "k4": what a piece of gold is worth; "k6": the wait
/// from which no more donations are taken.
inline double allianceScience(const std::string& key) { return object().get<double>("alliance_science_" + key); }
/// The player was sent from a donation to where he gets more of a resource.
inline bool lacksForScience() { return object().get<bool>("alscience_lackres"); }
inline void setLacksForScience(bool isLacking) { object().set("alscience_lackres", isLacking); }
/// The first opening of the alliances in this login.
inline bool isFirstInLogin() { return object().get<int>("isfirstInOneLogin") == 1; }
inline void setFirstInLogin(bool isFirst) { object().set("isfirstInOneLogin", isFirst ? 1 : 0); }
inline bool canShakeAlliance() { return object().get<int>("shakeAllianceFlag") != 0; }
/// Bosses that an alliance may call in a day, and the rank that a member needs for it.
inline int maxCallBossCntPerDay() { return object().get<int>("m_maxCallBossCntPerDay"); }
inline int minAllianceRankCallBoss() { return object().get<int>("m_minAllianceRankCallBoss"); }
inline std::string allianceBossDonateItemId() { return object().get<std::string>("m_allianceBossDonateItemId"); }

inline Dictionary monthCardInfoList() {
    return object().call<Dictionary>("toTable", "monthCardInfoList").dictionary("monthCardInfoList");
}

}  // namespace GlobalData
