// Running events. What features add for their own events stands with them.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "host/ActivityStage.h"
#include "host/HostObject.h"
#include "host/ItemId.h"
#include "host/ServerType.h"

/// A running event; its times are in seconds. Features use `ActivityEventObj`, which adds its pictures.
class ActivityObj : public HostRef {
public:
    using HostRef::HostRef;

    /// An empty one, to be filled by the feature layer.
    static ActivityObj create() { return HostRef::named("ActivityEventObjForLua").call<ActivityObj>("create"); }

    struct Stage {
        ActivityStage stage = ActivityStage_Preparing;
        /// Seconds; below 0 when there is nothing to count down.
        double left = -1;
    };

    std::string id() const { return get<std::string>("id"); }
    int type() const { return get<int>("type"); }
    std::string name() const { return get<std::string>("name"); }
    double startTime() const { return get<double>("startTime"); }
    double endTime() const { return get<double>("endTime"); }
    /// Digest of its downloaded art; empty when it has none.
    std::string md5() const { return get<std::string>("md5"); }
    /// Tile of the event's centre on the world map; 0 for none.
    int centerPoint() const { return get<int>("centerPoint"); }
    /// The level of the castle from which a player takes part.
    int getcastle_level() const { return call<int>("getcastle_level"); }
    /// An event of servers that were merged.
    bool getmerge() const { return call<bool>("getmerge"); }

    /// Nothing when the event does not tell.
    std::optional<Stage> getCurActivityStageAndLeftTime() const {
        const Dictionary now = call<Dictionary>("getCurActivityStageAndLeftTime");
        if (!now.has("curStage")) return {};
        return Stage{valueTo<ActivityStage>(now["curStage"]), now.number("curStageLeftTime", -1)};
    }
    bool isRunning() const {
        const auto now = getCurActivityStageAndLeftTime();
        return now && now->stage == ActivityStage_Running;
    }
    /// What is said of its time, ready to be shown.
    std::string getGameTickStr() const { return call<std::string>("getGameTickStr"); }
    void requestActivityDetail() const { call("requestActivityDetail"); }
};

/// A page of the activity icon, as the host keeps it.
class ActPageInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string getName() const { return call<std::string>("getName"); }
    std::string getDesc() const { return call<std::string>("getDesc"); }
    /// In seconds; 0 for none.
    double getEndTime() const { return call<double>("getEndTime"); }
    /// The frame of its picture; empty for none.
    std::string getAdFrame() const { return call<std::string>("getAdFrame"); }
    /// The event that it opens; empty for none.
    std::string getCallActivityId() const { return call<std::string>("getCallActivityId"); }
    /// Empty while that event doesn't run.
    ActivityObj getCallActivityObj() const { return call<ActivityObj>("getCallActivityObj"); }
};

namespace host {

/// Features use the class of this name in game/controller, which adds to it.
class ActivityController {
public:
    /// Empty when no event of that id is running.
    static ActivityObj getActObj(const ItemId& id) { return object().call<ActivityObj>("getActObj", id.text()); }
    /// Whether a time in seconds lies on the current day.
    static bool checkIsToday(double time) { return object().call<bool>("checkIsToday", time); }
    /// The host's part of showing an event's screen.
    static void shouActUIById(const ItemId& id) { object().call("shouActUIById", id); }
    /// Popups of the host after the login, by their names in the configuration.
    static void showEnterViewByType(std::string_view popup) { object().call("showEnterViewByType", popup); }
    static void showRandomActPop() { object().call("showRandomActPop"); }
    /// Draws a piece of equipment into a node.
    static void createEquipIcon(Node* node, const ItemId& id, float size) {
        object().call("createEquipIcon", ref(node), id.text(), size);
    }
    /// Opens the event centre.
    static void openActivityView() { object().call("openActivityView"); }
    static NeutralLandState neutralState() { return object().get<NeutralLandState>("m_neutralState"); }
    /// When the gold wheel ends, in seconds; 0 without one.
    static double goldBoxEndTime() { return object().get<double>("goldBoxEndTime"); }
    /// What ten spins of it cost, in percent; from which score a player is ranked; what a bronze, silver or gold spin scores.
    static int goldBoxCostDiscount() { return object().get<int>("goldBoxCostDiscount"); }
    static int goldBoxScoreLimit() { return object().get<int>("goldBoxScoreLimit"); }
    static int goldBoxScoreQingtong() { return object().get<int>("goldBoxScoreQingtong"); }
    static int goldBoxScoreBaiyin() { return object().get<int>("goldBoxScoreBaiyin"); }
    static int goldBoxScoreHuangjin() { return object().get<int>("goldBoxScoreHuangjin"); }
    /// The ids of the events in the order in which they are shown.
    static std::vector<std::string> getSortedActivityIds() { return ids("getSortedActivityIds"); }
    /// The host has that list; it may be empty.
    static bool hasSortedActivityIds() { return object().call("getSortedActivityIds").isArray(); }
    static std::vector<std::string> getAllActivityIds() { return ids("getAllActivityIds"); }
    /// Fetches what the events show of themselves.
    static void getActivityDetailInfo() { object().call("getActivityDetailInfo"); }
    /// The event centre is on the screen.
    static void setFromActivityMainView(bool isShown) { object().set("isFromActivityMainView", isShown); }
    /// The castle level from which the monthly card is offered after a login.
    static int mShowMainCityLv_1() { return object().get<int>("mShowMainCityLv_1"); }
    static Array getSortedActivityPageIds() { return object().call<Array>("getSortedActivityPageIds"); }
    /// The host's picture of an event, from its downloaded art.
    static NodePtr createActivityAdCellByActMain(const ActivityObj& event) {
        return HostRef::named("LuaController").call<NodePtr>("createActivityAdCellByActMain", event);
    }
    static ActPageInfo getActPageInfo(std::string_view pageId) {
        return object().call<ActPageInfo>("getActPageInfo", pageId);
    }
    /// Has the host fetch what an event exchanges, for both kinds of exchange.
    static void checkAndGetExc1Data(std::string_view id) { object().call("checkAndGetExc1Data", id); }
    static void checkAndGetExc2Data(std::string_view id) { object().call("checkAndGetExc2Data", id); }

    // The contest about resource fields: its levels and the fields left of each; the length of a round in hours, the
    // last round, the present one and its end in seconds.
    static int getHighestLv() { return object().call<int>("getHighestLv"); }
    static int getLeftCntByResLv(int level) { return object().call<int>("getLeftCntByResLv", level); }
    static double getFreshInterval() { return object().call<double>("getFreshInterval"); }
    static int getMaxRound() { return object().call<int>("getMaxRound"); }
    static int getCurRound() { return object().call<int>("getCurRound"); }
    static double getCurRdEndTime() { return object().call<double>("getCurRdEndTime"); }

    /// What castle levels add to the hospitals: pairs of a level and a number of beds.
    static std::string hospitalLimit() { return object().get<std::string>("hospitalLimit"); }
    /// How many hours before a throne war its countdown shows.
    static double despotBattleHour() { return object().get<double>("despotBattleHour"); }
    /// The new throne battle goes on; its hospitals hold that many percent.
    static bool isInNewThroneBattle() { return object().call<bool>("isInNewThroneBattle"); }
    static double getHealEff() { return object().call<double>("getHealEff"); }
    /// Wall points an hour that a fire takes on servers of the dragon battle and of the battle field.
    static double wa_fire_k1() { return object().get<double>("wa_fire_k1"); }
    static double wb_fire_k1() { return object().get<double>("wb_fire_k1"); }
    /// Offers the player to tell friends about it. True when he has.
    static bool facebookPostMethod(std::string_view key, const Value& values = {}) {
        return object().call<bool>("facebookPostMethod", key, values);
    }
    /// Fetches a boss's data; "MSG_WORLD_BOSS_TIME_GET" is posted with the boss type when it is there.
    static void startGetWorldBossTime(int bossType) { object().call("startGetWorldBossTime", bossType); }

private:
    static std::vector<std::string> ids(std::string_view list) {
        std::vector<std::string> ids;
        for (const Value& id : object().call<Array>(list)) ids.push_back(id.text());
        return ids;
    }
    static HostRef object() { return HostRef::named("ActivityController"); }
};

}  // namespace host
