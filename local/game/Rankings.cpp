// The host's rankings, and what the game server answers about them: lords and alliances in the order of what counts.
#include <algorithm>
#include <string>
#include <string_view>

#include "host/GameClock.h"
#include "local/Events.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

/// A row as the host keeps it: what the server has not told is empty.
class RankRow : public LocalObject {
public:
    explicit RankRow(std::string name) : LocalObject(std::move(name)) {
        // Merges the row into what is known: keys that it lacks keep their values, and an empty
        // refresh time leaves the earlier one.
        offer("update", [this](const Dictionary& row, const Value& refreshTime) {
            for (const auto& [key, value] : row) data.set(key, value);
            if (refreshTime) data.set("refreshTime", refreshTime);
        });
    }
    // Reads `data` directly, past the base class's own way of finding a property.
    Value getProperty(std::string_view name) override { return data[name]; }
};

std::shared_ptr<LocalObject> rankings() {
    auto object = std::make_shared<LocalObject>("rankListInfo");
    object->data = Dictionary{{"playerRank", 0}, {"allianceRank", 0}, {"globalRank", 0}, {"isHideName", false}};
    for (const std::string list : {"PlayerRankList", "AllianceRankList", "GlobalRankList"}) {
        std::string property = list;
        // Only the first letter changes: `PlayerRankList` is emptied by `clearPlayerRankList` but
        // read as `playerRankList`.
        property[0] = static_cast<char>(property[0] + ('a' - 'A'));
        // The function is stored in the object itself, so it holds a plain pointer. A shared one
        // would make the object own itself, and it would not be freed.
        const auto clear = [object = object.get(), property] { object->data.set(property, Array()); };
        // Run once now, so that the list is an empty array before anybody clears it.
        clear();
        object->offer("clear" + list, clear);
    }
    return object;
}

// Answers each request from rows that are put together anew: the canned lords, the first of whom
// is overlaid with the player's present values. Between requests only the choices to hide a name
// are kept.
class RankingServer {
public:
    explicit RankingServer(LocalHost& host)
        : host_(host), players_(host.server().canned("server.rank").array("serverRanking")) {
        // Each event is paired with the number of a row that ranks it. Both get the same two
        // requests, one for the ranking and one for hiding the name.
        for (const auto& [event, by] : {std::pair("paytotal", "paid"), std::pair("continuedcost", "spent")}) {
            const std::string name = event;
            host.server().handle(name + ".ranking",
                                 [this, name, by = by](const Dictionary&) { return ofEvent(name, by); });
            host.server().handle(name + ".hideking", [this, name](const Dictionary&) { return hide(name); });
        }
        whenOver(host, "57159", [this] { payEvent("continuedcost", "spent", "9450311"); });
        // This event's end is kept in milliseconds, so it is divided to fit the world time. It is
        // read inside a function, so the value is the one that stands when it is asked for.
        whenOver(
            host, [&host] { return host.object("RepayController")->data.number("endTime") / kMilliseconds; },
            [this] { payEvent("paytotal", "paid", "9450310"); });
    }

    /// Lords by one of their numbers; the first of them is the player.
    Dictionary players(std::string_view by, const char* rows = "serverRanking") {
        // `by` names the number that decides the order, and `rows` is the key under which the
        // reply holds the list, since `flowers` and the military ranking use other keys.
        const Array sorted = rankedBy(by, players());
        return {{rows, sorted}, {"selfRanking", placeIn(sorted, self())}, {"refreshTime", host_.worldTime() * 1000}};
    }

    /// A castle's level stands in the place of its lord's.
    Dictionary castles() {
        Array rows;
        for (Dictionary row : players().records()) {
            row.set("level", row["castle"]);
            // Stars count after the highest level.
            row.set("order", row.number("castle") * 100 + row.number("star"));
            rows.add(row);
        }
        const Array sorted = rankedBy("order", rows);
        return {{"serverRanking", sorted}, {"selfRanking", placeIn(sorted, self())}};
    }

    Dictionary flowers() {
        constexpr int kOtherServer = 3;
        // The reply starts as this server's ranking; the wider one is then added under keys of its
        // own.
        Dictionary reply = players("flowerValue", "flowerRanking");
        Array all = players();
        // The rows are handles, so setting a value here changes the row inside `all`.
        for (Dictionary row : all.records()) {
            if (row.text("uid") == self()) row.set("hideKing", hidden("flower"));
        }
        // Begins at 1 because the first row is the player, who must stand in the wider ranking
        // only once.
        for (std::size_t i = 1; i < players_.size(); ++i) {
            // Copied because the changes below would otherwise alter the canned lords for later
            // requests.
            Dictionary other = players_[i].dictionary().copy();
            // Uid 12 becomes 120, which tells this lord from the one he is made from. What he
            // received is then looked up under the new uid, and it is added after the tripling:
            // 100 flowers and 10 received make 310.
            other.set("uid", other.text("uid") + "0");
            other.set("name", other.text("name") + " II");
            other.set("flowerValue", other.number("flowerValue") * kOtherServer);
            addReceived(other);
            all.add(other);
        }
        const Array sorted = rankedBy("flowerValue", all);
        reply.set("rankGlobal", sorted);
        reply.set("myGRank", placeIn(sorted, self()));
        reply.set("myHide", hidden("flower"));
        return reply;
    }

    Dictionary alliances(bool byKills) const {
        // Kills are not known and are derived from force and member count. A force of 9000 with 17
        // members gives 1000 * (1 + 3) = 4000, as 17 % 7 is 3.
        constexpr int kPowerPerKill = 9;
        Array rows;
        const auto add = [&](const Dictionary& alliance) {
            // The older an alliance, the more it has fought.
            const double kills =
                alliance.number("totalForce") / kPowerPerKill * (1 + alliance.integer("currentNum") % 7);
            rows.add(Dictionary{{"uid", alliance["uid"]},
                                {"alliancename", alliance["name"]},
                                {"abbr", alliance["shortName"]},
                                {"leader", alliance["leader"]},
                                {"icon", alliance["icon"]},
                                {"fightpower", alliance["totalForce"]},
                                {"armyKill", kills}});
        };
        // The player's alliance comes from his own record. Its canned twin is skipped below by
        // uid, so it is not listed twice.
        const Dictionary own = player().dictionary("allianceInfo");
        const bool isMember = !player().text("allianceId").empty();
        if (isMember) add(own);
        for (const Dictionary& alliance : host_.server().canned("al.search").array("list").records()) {
            if (!isMember || alliance.text("uid") != own.text("uid")) add(alliance);
        }
        const Array sorted = rankedBy(byKills ? "armyKill" : "fightpower", rows);
        Dictionary reply{{"allianceRanking", sorted}};
        // Left out for a player without an alliance, who has no place here.
        if (isMember) reply.set("selfRanking", placeIn(sorted, own.text("uid")));
        return reply;
    }

    /// What was paid or spent in an event.
    Dictionary ofEvent(const std::string& name, std::string_view by) {
        // Only the fields that this screen needs are copied. The number goes out as text under
        // `val` whichever event it is, and so does the player's place.
        Array rows;
        const Array sorted = rankedBy(by, players());
        for (const Dictionary& row : sorted.records()) {
            rows.add(Dictionary{{"uid", row["uid"]},
                                {"name", row["name"]},
                                {"pic", row["pic"]},
                                {"picVer", row["picVer"]},
                                {"val", row.text(by)},
                                {"hideKing", row.text("hideKing")}});
        }
        return {{"rankList", rows}, {"myRank", std::to_string(placeIn(sorted, self()))}, {"myHide", hidden(name)}};
    }

    /// At its end each place gets what the second page of its ranking shows. Who has done nothing gets nothing.
    void payEvent(const std::string& name, std::string_view by, const char* title) const {
        const Array sorted = rankedBy(by, players());
        const int place = placeIn(sorted, self());
        // Places begin at 1, hence `place - 1` for the index. The test for 0 must stay first,
        // since an unranked player would otherwise be looked up before the start of the array.
        if (place <= 0 || sorted[place - 1].dictionary().number(by) <= 0) return;
        for (const Dictionary& band : host_.server().canned(name + ".global.reward").array("rewardArr").records()) {
            // Both bounds belong to the band: from 4 to 10 pays places 4 and 10 as well.
            if (place >= band.integer("min") && place <= band.integer("max"))
                payPlace(host_, title, place, band.array("reward"));
        }
    }

    Dictionary hide(const std::string& name) {
        // The request carries no wanted state. Each one turns the choice round, and a name not yet
        // in `hidden_` counts as shown.
        hidden_.set(name, !hidden_.boolean(name));
        return {{"myHide", hidden(name)}};
    }

private:
    Dictionary player() const { return host_.player().record(); }
    std::string self() const { return player().text("uid"); }
    std::string hidden(const std::string& name) const { return hidden_.boolean(name) ? "1" : "0"; }

    void addReceived(Dictionary& row) const {
        const Dictionary received = host_.object("GeneralManager")->data.dictionary("received");
        // Received flowers can be negative, and the sum stops at zero: 20 with -30 received gives
        // 0.
        row.set("flowerValue", std::max(0.0, row.number("flowerValue") + received.number(row.text("uid"))));
        row.set("serverId", player().text("selfServerId", player().text("currentServerId")));
    }

    /// The player as he is now among them.
    Array players() const {
        Array rows;
        for (const Dictionary& value : players_.records()) {
            // The player's power is added to the canned number below. Without the copy that sum
            // would be written back into `players_` and grow with each request.
            Dictionary row = value.copy();
            // True only for the first lord, whose row thereby becomes the player's. The others
            // keep their canned values apart from what `addReceived` sets.
            if (rows.empty()) {
                for (const char* live : {"uid", "name", "level", "pic", "picVer"}) row.set(live, player()[live]);
                // Without an alliance an empty dictionary is read, which clears the canned
                // abbreviation and name instead of leaving them on the player.
                const Dictionary alliance =
                    player().text("allianceId").empty() ? Dictionary() : player().dictionary("allianceInfo");
                row.set("abbr", alliance.text("shortName"));
                row.set("alliancename", alliance.text("name"));
                row.set("power", row.number("power") + player().number("armyPower") + player().number("power"));
                row.set("spent", host_.server().ask("continuedcost.info", {}).dictionary()["costPoint"]);
                row.set("paid", host_.object("RepayController")->data["payPoint"]);
                const Dictionary rank = host_.object("ArmedRankController")->data.dictionary("server");
                row.set("armedPoint", rank["point"]);
                row.set("armedLevel", rank["level"]);
                row.set("castle", HostRef::named("FunBuildController").call<int>("getMainCityLv"));
            }
            addReceived(row);
            rows.add(row);
        }
        return rows;
    }

    LocalHost& host_;
    Array players_;
    // Holds a flag by event name, with `flower` beside the two events. It lives in memory only.
    Dictionary hidden_;
};

}  // namespace

static void addRankings(LocalHost& host) {
    for (const char* name : {"PlayerRankInfo", "AllianceRankInfo"}) {
        auto rows = std::make_shared<LocalObject>(name);
        // Each call makes a separate row, so updating one does not touch another.
        rows->offer("create", [name] { return std::make_shared<RankRow>(name); });
        host.add(std::move(rows));
    }
    host.object("GlobalData")->data.set("rankListInfo", rankings());
}

static const LocalPart objects(addRankings);
static const ServerPart<RankingServer> part{
    {"server.rank", [](RankingServer& server) { return server.players("power"); }},
    {"kill.rank", [](RankingServer& server) { return server.players("armyKill"); }},
    {"building.rank", &RankingServer::castles},
    {"level.rank", [](RankingServer& server) { return server.players("level"); }},
    {"military.ranking",
     [](RankingServer& server, const Dictionary& params) -> Value {
         // Type 0 ranks by points, and any other type by level.
         return server.players(params.integer("type") == 0 ? "armedPoint" : "armedLevel", "playerArr");
     }},
    {"flower.ranking", &RankingServer::flowers},
    {"flower.hideking", [](RankingServer& server) { return server.hide("flower"); }},
    {"alliance.rank", [](RankingServer& server) { return server.alliances(false); }},
    {"kill.al.rank", [](RankingServer& server) { return server.alliances(true); }}};
