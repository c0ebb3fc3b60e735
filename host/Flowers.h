// Flowers and eggs that players throw at each other, as the host's `GeneralManager` keeps them.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

/// What may still be sent has arrived, with the other player's flowers.
constexpr Notification MSG_FLOWER_LIMIT_UPDATE{"flower.limit.update"};
/// The player's places and their rewards have arrived.
constexpr Notification MSG_FLOWER_RWD_UPDATE{"flower.rwd.update"};
constexpr Notification MSG_FLOWER_RECORD_UPDATE{"flower.record.update"};

/// A record of somebody's flowers.
struct FlowerRecord {
    explicit FlowerRecord(const Dictionary& record)
        : name(record.text("name")),
          uid(record.text("uid")),
          itemId(record.integer("itemID")),
          count(record.integer("count")),
          time(record.number("time")) {}

    /// Of the player that it names.
    std::string name, uid;
    int itemId, count;
    /// In seconds.
    double time;
};

class Flowers {
public:
    static void getFlowerToolLimit(std::string_view uid) { host().call("getFlowerToolLimit", uid); }
    static int otherFlowerNum() { return host().get<int>("m_otherFlowerNum"); }
    static int maxSendFlower() { return host().get<int>("m_maxSendFlower"); }
    static int curUseFlower() { return host().get<int>("m_curUseFlower"); }
    static int maxSendEgg() { return host().get<int>("m_maxSendEgg"); }
    static int curUseEgg() { return host().get<int>("m_curUseEgg"); }
    /// False when nothing is sent. "msg.tool.change" tells the answer, "msg_refreash_tool_data" with a text the other
    /// player's new count.
    static bool useFlowerTool(std::string_view uid, int serverId, int itemId, int count, bool buys) {
        return host().call<bool>("useFlowerTool", uid, std::to_string(serverId), std::to_string(itemId), count,
                                 buys ? 1 : 0);
    }

    // The player's own.
    static void startGetFlowerRank() { host().call("startGetFlowerRank"); }
    static int curFlowerRank() { return host().get<int>("m_curFlowerRank"); }
    static int lastFlowerRank() { return host().get<int>("m_lastFlowerRank"); }
    /// Among the players of all servers.
    static int curGlobalFlowerRank() { return host().get<int>("m_curGlobalFlowerRank"); }
    static int curRequestFlower() { return host().get<int>("m_curRequestFlower"); }
    static int maxRequestFlower() { return host().get<int>("m_maxRequestFlower"); }
    /// Reward ids by place, and what they hold.
    static Array rewardIds(bool ofAllServers) {
        return host().get<Array>(ofAllServers ? "m_rewardIdGlobalVec" : "m_rewardIdVec");
    }
    static Array rewardOf(std::string_view id) {
        return HostRef::named("ActivityController").get<Dictionary>("m_RankRwdMap").array(id);
    }
    /// "TEXT;SPRITE" for this server and for all of them, with "|" between.
    static std::string rewardWordBg() { return host().get<std::string>("m_rewardWordBg"); }

    static void getFlowerRecord(std::string_view uid) { host().call("getFlowerRecord", uid); }
    static Array ownRecords() { return host().get<Array>("m_flowerRecords"); }
    /// Of the player last asked for.
    static Array otherRecords() { return host().get<Array>("m_otherFlowerRecords"); }
    static bool hasNewFlowerMsg() { return host().get<bool>("NewFlowerMsg"); }
    static void setNewsSeen() { host().set("NewFlowerMsg", false); }

private:
    static HostRef host() { return HostRef::named("GeneralManager"); }
};
