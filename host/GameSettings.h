// What the host and the server have set for the game.
#pragma once

#include <string>
#include <string_view>

#include "host/GlobalDataObject.h"

namespace GlobalData {

/// The most stamina that the player can have.
inline int stamineMax() { return object().get<HostRef>("worldConfig").get<int>("stamineMax"); }
/// The player is warned before the castle reaches this level.
inline int shield_base() { return object().get<int>("shield_base"); }
/// The city's style of buildings; 0 for the usual one.
inline int contryResType() { return object().get<int>("contryResType"); }
/// Seconds of a queue that are skipped for nothing.
inline int freeSpdT() { return object().get<int>("freeSpdT"); }
/// The distribution channel.
inline std::string analyticID() { return object().get<std::string>("analyticID"); }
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
inline Dictionary monthCardInfoList() {
    return object().call<Dictionary>("toTable", "monthCardInfoList").dictionary("monthCardInfoList");
}

}  // namespace GlobalData
