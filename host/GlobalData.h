// What the host keeps about the player and the game: player and resource information, clocks, reward definitions.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/enums.h"

class PlayerInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string uid() const { return get<std::string>("uid"); }
    std::string name() const { return get<std::string>("name"); }
    int level() const { return get<int>("level"); }
    double gold() const { return get<double>("gold"); }
    void setGold(double gold) const { set("gold", gold); }
    int currentServerId() const { return get<int>("currentServerId"); }
    /// The player's own server, wherever he is now.
    int selfServerId() const { return get<int>("selfServerId"); }
    bool isInAlliance() const { return call<bool>("isInAlliance"); }
    int SVIPLevel() const { return get<int>("SVIPLevel"); }
    int SVIPPoint() const { return get<int>("SVIPPoint"); }
    int svipShopLevel() const { return get<int>("svipShop_level"); }
    int vipPoints() const { return get<int>("vipPoints"); }
    /// In seconds of the world clock.
    double vipEndTime() const { return get<double>("vipEndTime"); }
    double protectCDTime() const { return get<double>("protectCDTime"); }
};

/// The amounts stand under the host's names, such as "lWood" and "lWood_bind".
class ResourceInfo : public HostRef {
public:
    using HostRef::HostRef;

    double amount(std::string_view name) const { return get<double>(name); }
    void setAmount(std::string_view name, double amount) const { set(name, amount); }
    double totalWood() const { return call<double>("totalWood"); }
    double totalStone() const { return call<double>("totalStone"); }
    double totalFood() const { return call<double>("totalFood"); }
    double totalIron() const { return call<double>("totalIron"); }
};

/// The wishing pool. The server sends its counts, amounts and costs; the record takes them in.
class SacrificeInfo : public HostRef {
public:
    using HostRef::HostRef;

    int getLeftFreeCount() const { return call<int>("getLeftFreeCount"); }
    bool canPray() const { return call<bool>("canPray"); }
    /// The next prayer costs nothing.
    bool canFreePray() const { return call<bool>("canFreePray"); }
    int getMaxAllCount() const { return call<int>("getMaxAllCount"); }
    int getLeftCount() const { return call<int>("getLeftCount"); }
    bool isSteelOpen() const { return get<bool>("isSteelOpen"); }
    /// The player has never prayed and is shown how.
    bool isFirstFree() const { return get<int>("isFirstFree") == 1; }
    /// False while a prayer is on its way.
    bool isDataReturn() const { return get<bool>("isDataReturn"); }
    void setDataReturn(bool isReturned) const { set("isDataReturn", isReturned); }
    void parse(const Dictionary& reply) const { call("parse", reply); }
};

/// The player's lord.
class GeneralInfo : public HostRef {
public:
    using HostRef::HostRef;
    /// The talent page in use.
    int curMapIdx() const { return get<int>("curMapIdx"); }
};

class GlobalData {
public:
    static PlayerInfo playerInfo() { return host().get<PlayerInfo>("playerInfo"); }
    static ResourceInfo resourceInfo() { return host().get<ResourceInfo>("resourceInfo"); }
    static SacrificeInfo sacrificeInfo() { return host().get<SacrificeInfo>("sacrificeInfo"); }
    /// Empty before the lord is known.
    static GeneralInfo getSelfGeneralInfo() { return host().call<GeneralInfo>("getSelfGeneralInfo"); }
    /// The player's generals by id.
    static Dictionary generals() { return host().get<Dictionary>("generals"); }
    /// The most stamina that the player can have.
    static int stamineMax() { return host().get<HostRef>("worldConfig").get<int>("stamineMax"); }
    /// The player is warned before the castle reaches this level.
    static int shield_base() { return host().get<int>("shield_base"); }
    /// The city's style of buildings; 0 for the usual one.
    static int contryResType() { return host().get<int>("contryResType"); }
    /// Seconds of a queue that are skipped for nothing.
    static int freeSpdT() { return host().get<int>("freeSpdT"); }
    /// Uses of the wish item that are still allowed.
    static int cntforsacrifice() { return host().get<int>("cntforsacrifice"); }

    /// Time stamp of the client, in seconds.
    static double getTimeStamp() { return host().call<double>("getTimeStamp"); }
    /// Time of the game world, in seconds.
    static double getWorldTime() { return host().call<double>("getWorldTime"); }
    /// Milliseconds of the world clock on the clock of the player's times.
    static double renewTime(double milliseconds) { return host().call<double>("renewTime", milliseconds); }
    /// A server time in seconds on the client's clock.
    static double changeTime(double seconds) { return host().call<double>("changeTime", seconds); }
    /// When a status of the player ends, in seconds; -1 for never.
    static double getEndTimeByStatus(int status) { return host().call<double>("getEndTimeByStatus", status); }
    static int getTimeZone() { return host().call<int>("getTimeZone"); }
    /// The next daily reset, as last told by the server.
    static double tomorrowTime() { return host().get<double>("tomorrow_time"); }

    /// The entries of a reward definition; empty until it is cached. Its arrival is posted as
    /// "MSG_GET_REWARD_DETAIL_BACK" with the reward id.
    static Array getCachedRewardData(const ItemId& rewardId) { return host().call<Array>("getCachedRewardData", rewardId); }
    static void requestRewardData(const ItemId& rewardId) { host().call("requestRewardData", rewardId); }
    static void checkAndRequestRewardData(const ItemId& rewardId) { host().call("checkAndRequestRewardData", rewardId); }

    /// The distribution channel.
    static std::string analyticID() { return host().get<std::string>("analyticID"); }
    static ServerType serverType() { return host().get<ServerType>("serverType"); }
    /// The player takes part in a throne battle on another server.
    static bool isKuaFuWangZhan() { return host().call<bool>("isKuaFuWangZhan"); }
    /// Effects that the host must ask about before it counts them.
    static void setAllFunCorrelationEffNum(const Array& effects) { host().set("allFunCorrelationEffNum", effects); }
    /// The player's effects, by number.
    static double getEffectValueByNum(int effect) { return host().call<double>("getEffectValueByNum", effect); }
    static void setEffectValueByNum(int effect, double value) { host().call("setEffectValueByNum", effect, value); }
    /// Channels and countries for which an account may be bound, or not.
    static Array bindingList(std::string_view name) { return host().get<Array>(name); }
    static void setBindingList(std::string_view name, const Array& list) { host().set(name, list); }
    /// Settings of the world map.
    static HostRef worldConfig() { return host().get<HostRef>("worldConfig"); }
    static int selfServerId() { return host().get<int>("selfServerId"); }
    /// Bound resources are kept apart from the others.
    static bool fun_bindRes_switch() { return host().get<bool>("fun_bindRes_switch"); }
    static void setIsBind(bool isBind) { host().set("isBind", isBind); }
    static void setVipBoxFree(bool isFree) { host().call("setVipBoxFree", isFree); }
    /// Compensations of the king that the player may take.
    static int kingCompensateCount() { return host().get<int>("KingCompensateCount"); }
    /// The player is watching a throne battle of other servers.
    static bool crossThroneObTag() { return host().get<bool>("crossThroneObTag"); }
    static void setCrossThroneObTag(bool isWatching) { host().set("crossThroneObTag", isWatching); }
    /// The recharge for newcomers runs, until a time in seconds.
    static bool bFreshRechargeOpen() { return host().get<bool>("bFreshRechargeOpen"); }
    static double bFreshRechargeEndTime() { return host().get<double>("bFreshRechargeEndTime"); }
    /// Codes of the languages that keep the former icons.
    static std::string newIconCountry() { return host().get<std::string>("newIcon_country"); }
    static bool checkModelAllow(std::string_view module) { return host().call<bool>("checkModelAllow", module); }
    static Dictionary monthCardInfoList() { return host().call<Dictionary>("toTable", "monthCardInfoList").dictionary("monthCardInfoList"); }

private:
    static HostRef host() { return HostRef::named("GlobalData"); }
};
