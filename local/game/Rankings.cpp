// The host's rankings, and what the game server answers about them: lords and alliances in the order of what counts.
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

#include "host/GameClock.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// A row as the host keeps it: what the server has not told is empty.
class RankRow : public LocalObject {
public:
    explicit RankRow(std::string name) : LocalObject(std::move(name)) {
        offer("update", [this](const Dictionary& row, const Value& refreshTime) {
            for (const auto& [key, value] : row) data.set(key, value);
            if (refreshTime) data.set("refreshTime", refreshTime);
        });
    }
    Value getProperty(std::string_view name) override { return data[name]; }
};

std::shared_ptr<LocalObject> rankings() {
    auto object = std::make_shared<LocalObject>("rankListInfo");
    object->data = Dictionary{{"playerRank", 0}, {"allianceRank", 0}, {"globalRank", 0}, {"isHideName", false}};
    for (const std::string list : {"PlayerRankList", "AllianceRankList", "GlobalRankList"}) {
        std::string property = list;
        property[0] = static_cast<char>(property[0] + ('a' - 'A'));
        const auto clear = [object = object.get(), property] { object->data.set(property, Array()); };
        clear();
        object->offer("clear" + list, clear);
    }
    return object;
}

class RankingServer {
public:
    explicit RankingServer(LocalHost& host)
        : host_(host), players_(host.server().canned("server.rank").array("serverRanking")) {}

    /// Lords by one of their numbers; the first of them is the player.
    Dictionary players(std::string_view by, const char* rows = "serverRanking") {
        const Array sorted = sortedBy(by, players());
        return {{rows, sorted}, {"selfRanking", placeOf(self(), sorted)}, {"refreshTime", host_.worldTime() * 1000}};
    }

    /// A castle's level stands in the place of its lord's.
    Dictionary castles() {
        Array rows;
        for (const Value& value : players()) {
            Dictionary row = value.dictionary();
            row.set("level", row["castle"]);
            // Stars count after the highest level.
            row.set("order", row.number("castle") * 100 + row.number("star"));
            rows.add(row);
        }
        const Array sorted = sortedBy("order", rows);
        return {{"serverRanking", sorted}, {"selfRanking", placeOf(self(), sorted)}};
    }

    Dictionary flowers() {
        constexpr int kOtherServer = 3;
        Dictionary reply = players("flowerValue", "flowerRanking");
        Array all = players();
        for (const Value& value : all) {
            Dictionary row = value.dictionary();
            if (row.text("uid") == self()) row.set("hideKing", hidden("flower"));
        }
        for (std::size_t i = 1; i < players_.size(); ++i) {
            Dictionary other = players_[i].dictionary().copy();
            other.set("uid", other.text("uid") + "0");
            other.set("name", other.text("name") + " II");
            other.set("flowerValue", other.number("flowerValue") * kOtherServer);
            addReceived(other);
            all.add(other);
        }
        const Array sorted = sortedBy("flowerValue", all);
        reply.set("rankGlobal", sorted);
        reply.set("myGRank", placeOf(self(), sorted));
        reply.set("myHide", hidden("flower"));
        return reply;
    }

    Dictionary alliances(bool byKills) const {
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
        const Dictionary own = player().dictionary("allianceInfo");
        const bool isMember = !player().text("allianceId").empty();
        if (isMember) add(own);
        for (const Value& alliance : host_.server().canned("al.search").array("list")) {
            if (!isMember || alliance.dictionary().text("uid") != own.text("uid")) add(alliance.dictionary());
        }
        const Array sorted = sortedBy(byKills ? "armyKill" : "fightpower", rows);
        Dictionary reply{{"allianceRanking", sorted}};
        if (isMember) reply.set("selfRanking", placeOf(own.text("uid"), sorted));
        return reply;
    }

    /// What was paid or spent in an event.
    Dictionary event(const std::string& name, std::string_view by) {
        Array rows;
        const Array sorted = sortedBy(by, players());
        for (const Value& value : sorted) {
            const Dictionary row = value.dictionary();
            rows.add(Dictionary{{"uid", row["uid"]},
                                {"name", row["name"]},
                                {"pic", row["pic"]},
                                {"picVer", row["picVer"]},
                                {"val", row.text(by)},
                                {"hideKing", row.text("hideKing")}});
        }
        return {{"rankList", rows}, {"myRank", std::to_string(placeOf(self(), sorted))}, {"myHide", hidden(name)}};
    }

    /// At its end each place gets what the second page of its ranking shows. Who has done nothing gets nothing.
    void payEvent(const std::string& name, std::string_view by, const char* title) const {
        const Array sorted = sortedBy(by, players());
        const int place = placeOf(self(), sorted);
        if (place <= 0 || sorted[place - 1].dictionary().number(by) <= 0) return;
        for (const Value& value : host_.server().canned(name + ".global.reward").array("rewardArr")) {
            const Dictionary band = value.dictionary();
            if (place >= band.integer("min") && place <= band.integer("max"))
                payPlace(host_, title, place, band.array("reward"));
        }
    }

    Dictionary hide(const std::string& name) {
        hidden_.set(name, !hidden_.boolean(name));
        return {{"myHide", hidden(name)}};
    }

private:
    Dictionary player() const { return host_.player().record(); }
    std::string self() const { return player().text("uid"); }
    std::string hidden(const std::string& name) const { return hidden_.boolean(name) ? "1" : "0"; }

    void addReceived(Dictionary& row) const {
        const Dictionary received = host_.object("GeneralManager")->data.dictionary("received");
        row.set("flowerValue", std::max(0.0, row.number("flowerValue") + received.number(row.text("uid"))));
        row.set("serverId", player().text("selfServerId", player().text("currentServerId")));
    }

    /// The player as he is now among them.
    Array players() const {
        Array rows;
        for (const Value& value : players_) {
            Dictionary row = value.dictionary().copy();
            if (rows.empty()) {
                for (const char* live : {"uid", "name", "level", "pic", "picVer"}) row.set(live, player()[live]);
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

    static Array sortedBy(std::string_view key, const Array& rows) {
        std::vector<Value> all(rows.begin(), rows.end());
        std::ranges::stable_sort(all, [&](const Value& a, const Value& b) {
            return a.dictionary().number(key) > b.dictionary().number(key);
        });
        Array sorted;
        for (const Value& row : all) sorted.add(row);
        return sorted;
    }
    static int placeOf(const std::string& uid, const Array& rows) {
        int place = 0;
        for (const Value& row : rows) {
            ++place;
            if (row.dictionary().text("uid") == uid) return place;
        }
        return -1;
    }

    LocalHost& host_;
    Array players_;
    Dictionary hidden_;
};

}  // namespace

static void addRankings(LocalHost& host) {
    for (const char* name : {"PlayerRankInfo", "AllianceRankInfo"}) {
        auto rows = std::make_shared<LocalObject>(name);
        rows->offer("create", [name] { return std::make_shared<RankRow>(name); });
        host.add(std::move(rows));
    }
    host.object("GlobalData")->data.set("rankListInfo", rankings());
    if (!host.hasSampleData()) return;

    const auto server = std::make_shared<RankingServer>(host);
    GameServer& commands = host.server();
    commands.handle("server.rank", [server](const Dictionary&) { return server->players("power"); });
    commands.handle("kill.rank", [server](const Dictionary&) { return server->players("armyKill"); });
    commands.handle("building.rank", [server](const Dictionary&) { return server->castles(); });
    commands.handle("level.rank", [server](const Dictionary&) { return server->players("level"); });
    commands.handle("military.ranking", [server](const Dictionary& params) {
        return server->players(params.integer("type") == 0 ? "armedPoint" : "armedLevel", "playerArr");
    });
    commands.handle("flower.ranking", [server](const Dictionary&) { return server->flowers(); });
    commands.handle("flower.hideking", [server](const Dictionary&) { return server->hide("flower"); });
    commands.handle("alliance.rank", [server](const Dictionary&) { return server->alliances(false); });
    commands.handle("kill.al.rank", [server](const Dictionary&) { return server->alliances(true); });
    for (const auto& [event, by] : {std::pair("paytotal", "paid"), std::pair("continuedcost", "spent")}) {
        const std::string name = event;
        commands.handle(name + ".ranking",
                        [server, name, by = by](const Dictionary&) { return server->event(name, by); });
        commands.handle(name + ".hideking", [server, name](const Dictionary&) { return server->hide(name); });
    }
    whenOver(host, "57159", [server] { server->payEvent("continuedcost", "spent", "9450311"); });
    whenOver(
        host, [&host] { return host.object("RepayController")->data.number("endTime") / kMilliseconds; },
        [server] { server->payEvent("paytotal", "paid", "9450310"); });
}

static const LocalPart part(addRankings);
