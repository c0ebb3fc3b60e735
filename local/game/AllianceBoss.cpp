// The alliance's boss: what the members have donated for it, where it stands, and who was faster.
#include <algorithm>
#include <string>

#include "host/AllianceManager.h"
#include "host/GameSettings.h"
#include "host/HostObject.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/game/Mails.h"
#include "local/game/WorldTiles.h"

namespace {

// Runs the boss that the alliance calls: at most one stands at a time. Donated items fill stock_,
// open() checks a call and only then pays and puts the boss on the home map, and a timer polls
// leave() until end_ has passed. A hunt reported on its tile goes to hunted(), which sends the
// rewards, may open the next level, enters the ranking and ends the stay early. A boss stands
// while end_ lies ahead, and leave() sets tile_ back to 0 once the tile is cleared.
class AllianceBoss {
public:
    explicit AllianceBoss(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { beginDay(); });
        host.object("AllianceManager")->order("forgetBoss", [this] { beginAnew(); });
    }

    // This also makes the next level 1 call free again, because open() takes a count of 0 as its
    // sign for that.
    void beginDay() { today_ = 0; }

    Value enter() const {
        return Dictionary{{"bossId", bossId_},
                          {"pointId", tile_},
                          {"endTime", end_},
                          {"todayCount", today_},
                          {"openLevel", openLevels_.copy()},
                          {"week", host_.player().weekday()},
                          {"itemNum", stock_}};
    }

    Value donate(const Dictionary& params) {
        const int count = params.integer("count");
        if (count < 1) return refusal();
        if (const Value no = host_.player().spend({.items = {{item(), count}}})) return no;
        // Stock grows only after the items are paid. A donation of 3 adds 3 here and returns 6000
        // food.
        stock_ += count;
        return Dictionary{{"itemNum", stock_},
                          {"reward", host_.player().give({resourceReward(R_FOOD, 2000.0 * count)})}};
    }

    Value open(const Dictionary& params) {
        const std::string group = params.text("groupId"), boss = bossOf(group, params.integer("level"));
        const int tile = params.integer("pointId"),
                  cost = today_ == 0 && params.integer("level") == 1 ? 0 : field(boss, "score").integer();
        const AllianceInfo own = AllianceInfo::own();
        if (!GlobalData::playerInfo().isInAlliance() || own.rank() < GlobalData::minAllianceRankCallBoss())
            return refusal("host_boss_rank");
        // bossOf() gives an empty id when the group has no boss at this level. An end_ still ahead
        // means that the last one hasn't left.
        if (boss.empty() || end_ > host_.worldTime()) return refusal("host_boss_there");
        if (params.integer("level") > openLevels_.integer(group)) return refusal("2910511");
        if (GlobalData::playerInfo().isAwayFromHome()) return refusal("host_only_at_home");
        if (HostRef::named("WorldController").call<Value>("getCityInfoByIndex", tile))
            return refusal("host_tile_taken");
        if (stock_ < cost) return refusal("2910510");
        if (today_ >= host_.object("GlobalData")->data.integer("m_maxCallBossCntPerDay")) return refusal("2910518");
        // Nothing is changed before this line, so a refused call costs neither stock nor one of
        // the day's calls.
        stock_ -= cost;
        ++today_;
        bossId_ = boss;
        group_ = group;
        level_ = params.integer("level");
        tile_ = tile;
        end_ = host_.worldTime() + kStays;
        tilesAtHome().set(std::to_string(tile), Dictionary{{"cityType", static_cast<int>(WorldCityType::Barbarian)},
                                                           {"level", params["level"]},
                                                           {"name", host_.text(field(boss, "name").text())},
                                                           {"picture", field(boss, "pic").text() + ".png"}});
        // The timer keeps calling leave(), which returns at once while end_ lies ahead and takes
        // the timer off when it has passed.
        timer_ = host_.timers().schedule([this] { leave(); }, 1);
        return Dictionary();
    }

    /// Whoever beats it wins its rewards, and opens the next one of its kind.
    void hunted(const std::string& tile) {
        // Hunts on other tiles arrive here too. Since a victory sets end_ to the present, a second
        // report for the same boss is dropped as well.
        if (end_ <= host_.worldTime() || tile != std::to_string(tile_)) return;
        giveByLetter(host_, host_.text(field(bossId_, "name").text()),
                     host_.player().rewardsOf(field(bossId_, "rewards").text()));
        // Beating a lower level again opens nothing. With level 2 open, a victory at 2 opens 3 if
        // the group lists a third boss, and a victory at 1 changes nothing.
        if (level_ == openLevels_.integer(group_) && !bossOf(group_, level_ + 1).empty())
            openLevels_.set(group_, level_ + 1);
        // end_ less kStays is the moment of the call, so this must run before end_ is overwritten.
        // Called at 1000, end_ is 4600; a victory at 1600 gives (1600 - 4600 + 3600) * 1000 =
        // 600000 milliseconds.
        enterRankings((host_.worldTime() - end_ + kStays) * 1000);
        // leave() does nothing while end_ is still ahead, so the stay has to be ended first.
        end_ = host_.worldTime();
        leave();
        host_.deeds().tell({Did::FoughtBoss});
    }

    Value rankings() {
        if (rankings_.empty()) rankings_ = host_.server().canned("allianceBoss.getRank");
        return rankings_.copy();
    }

    /// A new alliance has neither banners nor victories.
    void beginAnew() {
        stock_ = today_ = 0;
        for (const char* group : {"910001", "910002", "910003"}) openLevels_.set(group, 1);
        // Without a boss there is no tile to clear and no timer to stop.
        if (tile_ == 0) return;
        end_ = host_.worldTime();
        leave();
    }

private:
    static constexpr double kStays = 3600;

    /// The player's alliance keeps its best time, here and among all kingdoms.
    void enterRankings(double milliseconds) {
        // Called for its side effect: it loads the ranking if nobody has asked for it yet.
        rankings();
        const AllianceInfo own = AllianceInfo::own();
        Dictionary scopes = rankings_.dictionary(group_).dictionary(bossId_);
        for (const char* scope : {"1", "2"}) {
            std::vector<Dictionary> places;
            // The alliance's old place is left out of the list and its time carried over if it was
            // better: 500000 before and 600000 now stays 500000.
            double best = milliseconds;
            for (const Dictionary& place : scopes.array(scope).records()) {
                if (place.text("abbr") != own.shortName()) places.push_back(place);
                else best = std::min(best, place.number("useTime"));
            }
            places.push_back({{"allianceName", own.name()},
                              {"abbr", own.shortName()},
                              {"icon", own.get<std::string>("icon")},
                              {"leaderName", own.leader()},
                              {"useTime", best}});
            // The own place was added last and the sort is stable, so on equal times it ranks
            // behind those already there.
            std::ranges::stable_sort(places, {}, [](const Dictionary& place) { return place.number("useTime"); });
            Array ranked;
            for (Dictionary& place : places) {
                place.set("rank", static_cast<int>(ranked.size()) + 1);
                ranked.add(place);
            }
            scopes.set(scope, ranked);
        }
    }

    std::string item() const { return host_.object("GlobalData")->data.text("m_allianceBossDonateItemId"); }
    /// It stands in the kingdom, also while the player is in another land.
    static Value field(const std::string& row, const char* name) {
        return HostRef::named("CCCommonUtilsForLua").call("getPropById", row, name);
    }
    static std::string bossOf(const std::string& group, int level) {
        std::string ids = field(group, "bossid").text();
        // Each round cuts off one id with its semicolon: from "a;b;c", level 2 leaves "b;c" and
        // the result is "b". The last id has no semicolon, so min() falls back to the text's end
        // and erases it whole; level 4 thus gives an empty id.
        for (int i = 1; i < level && !ids.empty(); ++i) ids.erase(0, std::min(ids.find(';'), ids.size() - 1) + 1);
        return ids.substr(0, ids.find(';'));
    }

    void leave() {
        if (end_ > host_.worldTime()) return;
        host_.timers().unschedule(timer_);
        tilesAtHome().remove(std::to_string(tile_));
        tile_ = 0;
        host_.postNotification(MSG_MAP_UPDATE);
    }

    LocalHost& host_;
    int stock_ = 45, today_ = 0, tile_ = 0, timer_ = 0, level_ = 0;
    double end_ = 0;
    std::string bossId_, group_;
    Dictionary rankings_;
    // The highest level that may be called in each group; hunted() raises it one step at a time.
    Dictionary openLevels_{{"910001", 3}, {"910002", 2}, {"910003", 1}};
};

}  // namespace

static const ServerPart<AllianceBoss> part{{Did::Hunted, &AllianceBoss::hunted, &Deed::id},
                                           {"allianceBoss.enter", &AllianceBoss::enter},
                                           {"allianceBoss.donate", &AllianceBoss::donate},
                                           {"allianceBoss.getRank", &AllianceBoss::rankings},
                                           {"allianceBoss.openBoss", &AllianceBoss::open}};
