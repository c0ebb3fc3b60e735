// The harbour's timed reward, and the alliance that the host suggests on the way.
#include "host/PlayerInfo.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

constexpr double kUntilNext = 2 * 3600;

/// Entries of a kind, an id and a count with "|" between them; only goods are given this way.
Array rewardsOf(const std::string& list) {
    Array rewards;
    for (const std::string& entry : split(list, '|')) {
        const auto fields = split(entry, ',');
        if (fields.size() > 2 && fields[0] == "goods") rewards.add(itemReward(fields[1], Value(fields[2]).number(1)));
    }
    return rewards;
}

void take(LocalHost& host) {
    Dictionary data = host.object("PortActController")->data;
    if (host.worldTime() < data.number("getRemainTimes")) return;
    data.set("getRemainTimes", host.worldTime() + kUntilNext);
    // The page's tab in the welfare center.
    host.postNotification(Notification{"integrate_cell_refresh_tip_count"}, Dictionary{{"1", "integrateRewardShow"}});
    const Array award = host.player().give(rewardsOf(data.text("getRewardInfo")));
    if (award.empty()) return;
    HostRef::named("PortActController").call("flyReward", award, true);
    host.hint(HostRef::named("RewardController").call<std::string>("retReward", award));
}

void addTimedReward(LocalHost& host) {
    host.object("PortActController")->order("startTimeRwd", [&host] { host.answerLater([&host] { take(host); }); });
    host.object("AllianceManager")->order("showRecAlliance", [] {
        if (!GlobalData::playerInfo().isInAlliance()) HostRef::named("LuaController").call("openJoinAllianceView");
    });
}

const LocalPart part(addTimedReward);

}  // namespace
