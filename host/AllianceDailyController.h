// Treasures that alliance members publish for each other.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"

/// A treasure of the player's own batch, or one that somebody has published.
class AllianceDailyTask : public HostRef {
public:
    using HostRef::HostRef;

    /// Seconds that it takes.
    double vanishSeconds() const { return get<double>("m_vanishTime") / 1000; }
    /// When one that is published is found, in seconds of the world clock.
    double endTime() const { return get<double>("m_endTime") / 1000; }
    /// Text id.
    std::string nameId() const { return get<std::string>("m_nameid"); }
    /// Whoever has published it, and that player's head.
    std::string publishUid() const { return get<std::string>("m_publishUid"); }
    std::string pic() const { return get<std::string>("m_pic"); }
    int picVer() const { return get<int>("m_picVer"); }
};

class AllianceDailyController {
public:
    /// The castle level needed to publish one.
    static int conditionPublishLevel() { return host().get<int>("conditionPublishLevel"); }
    static int itemPublishUseCount() { return host().get<int>("itemPublishUseCount"); }
    static int maxPublishItemUseCount() { return host().get<int>("maxPublishItemUseCount"); }

    /// Ask the server for the player's own batch, and for what is published.
    static void startGetSendQuests() { host().call("startGetSendQuests"); }
    static void startGetDailyQuests() { host().call("startGetDailyQuests"); }
    /// Treasures by uid: the player's own batch, what the player has published, and what others have.
    static Dictionary dailySendMap() { return host().get<Dictionary>("DailySendMap"); }
    static Dictionary myDailyMap() { return host().get<Dictionary>("MyDailyMap"); }
    static Dictionary dailyMap() { return host().get<Dictionary>("DailyMap"); }
    /// Their uids in the order in which they are shown; some may be empty.
    static Array dailySendMapData() { return host().get<Array>("DailySendMapData"); }
    static Array dailyMapData() { return host().get<Array>("DailyMapData"); }
    /// What another batch costs in gold.
    static int getRefreshNeedGold() { return host().call<int>("getRefreshNeedGold"); }
    static int refreshCount() { return host().get<int>("m_refreshCount"); }
    static int sendCount() { return host().get<int>("m_sendCount"); }
    static int getMydailyTaskNum() { return host().call<int>("getMydailyTaskNum"); }
    static int getHelpRewardNum() { return host().call<int>("getHelpRewardNum"); }
    /// Whether the host points at news of the treasures.
    static void setIsNumTip(bool tells) { host().set("isNumTip", tells); }
    /// The treasure that the player came for.
    static void setLocuuid(std::string_view uid) { host().set("m_locuuid", uid); }

private:
    static HostRef host() { return HostRef::named("AllianceDailyController"); }
};
