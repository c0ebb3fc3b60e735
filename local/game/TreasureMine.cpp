// `SocialController`: the old mine that friends at Facebook help to dig, and what the game server answers about it.
#include "host/GameClock.h"
#include "host/SocialController.h"

#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <random>
#include <string>
#include <vector>

#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// The mine's state lives in data, where features read it as properties and the handlers below
// change it. Called friends wait in coming_ and are counted only when a property is read, so the
// code here reads the miners and helps through getProperty and not straight from data.
class Mine : public LocalObject {
public:
    explicit Mine(LocalHost& host) : LocalObject("SocialController"), host_(host) {
        for (const char* number : {"miner", "exp", "xml_lv", "mineTime", "itemId", "call"}) data.set(number, 0);
        // These start at 1 and not 0, so a mine that hasn't been parsed yet still needs a helper
        // before dig lets it be dug.
        for (const char* needed : {"xml_miner", "xml_exp"}) data.set(needed, 1);
        // Overwrites the properties that are named and leaves the others alone.
        order("parse", [this](const Dictionary& mine) {
            for (const auto& [name, value] : mine) data.set(name, value);
        });
        order("parseCollect", [](const Dictionary&) {});
        const auto forgetHelps = [&host] { host.object("ActivityController")->data.set("baozangHelpArr", Array()); };
        forgetHelps();
        // Without sample data the object still offers its properties and orders, but answers no
        // requests.
        if (!host.hasSampleData()) return;
        GameServer& server = host.server();
        server.afterLogin(forgetHelps);
        server.handle("mine.friend", [this](const Dictionary& params) { return tellFriends(params.text("ids")); });
        server.handle("mine.help", [this](const Dictionary& params) { return help(params.text("gUid")); });
        server.handle("mine.callHelp", [this](const Dictionary& params) { return call(params.text("uid")); });
        server.handle("mine.help.info", [this](const Dictionary&) { return Dictionary{{"result", tellHelps()}}; });
        server.handle("mine.dig", [this](const Dictionary&) { return dig(); });
        server.handle("stat.log", [](const Dictionary&) { return Dictionary(); });
    }

    /// Friends who were called come by themselves.
    Value getProperty(std::string_view name) override {
        // coming_ is sorted by time, so the loop can stop at the first friend who is still on the
        // way. Several who are due are taken in one go.
        while (!coming_.empty() && coming_.begin()->first <= host_.worldTime()) {
            // Copies both values, as the entry is erased on the next line.
            const auto [time, friendly] = *coming_.begin();
            coming_.erase(coming_.begin());
            data.set("miner", data.integer("miner") + 1);
            // The newest help goes to the front of the list, with its time in milliseconds.
            Array helps{Dictionary{{"name", friendly}, {"time", time * 1000}}};
            for (const Value& help : data.array("helps")) helps.add(help);
            data.set("helps", helps);
        }
        return LocalObject::getProperty(name);
    }

private:
    /// By their ids at Facebook.
    static Dictionary friends() { return HostRef::named("FriendsController").call<Dictionary>("friendsAtFacebook"); }

    Value tellFriends(const std::string& ids) const {
        Array list;
        for (const std::string& id : split(ids, ',')) {
            const Dictionary player = friends().dictionary(id);
            // Ids that aren't among the friends are left out of the answer without an error.
            if (player.empty()) continue;
            list.add(Dictionary{{"fId", id},
                                {"gUid", player["uid"]},
                                {"server", player["serverId"]},
                                {"help", asksForHelp(player.text("uid")) ? 1 : 0}});
        }
        return Dictionary{{"friendList", list}};
    }

    /// Whom the player has helped needs nobody for a while.
    bool asksForHelp(const std::string& uid) const {
        // "asking" holds, for each uid, the time from which that friend needs help. A uid that
        // isn't in it never asks.
        return data.dictionary("asking").has(uid) && data.dictionary("asking").number(uid) <= host_.worldTime();
    }
    Value help(const std::string& uid) {
        constexpr double kNextTime = 4 * SEC_OF_HOUR;
        if (!asksForHelp(uid)) return refusal("host_mine_nobody");
        // Moves the friend's time four hours ahead, so asksForHelp says no until then and a second
        // help is refused.
        data.dictionary("asking").set(uid, host_.worldTime() + kNextTime);
        return Dictionary();
    }

    /// Each comes once until the mine is dug.
    Value call(const std::string& uids) {
        constexpr double kFirst = 4, kNext = 5;
        // At world time 100 the friends come at 104, 109, 114 and so on. Those who are skipped
        // don't use up a place in this row.
        double arrival = host_.worldTime() + kFirst;
        for (const auto& [id, player] : friends().records()) {
            const std::string uid = player.text("uid");
            // The bars on both sides keep uid 12 from being found inside 123. An empty list calls
            // every friend who hasn't been called yet.
            if ((!uids.empty() && ("|" + uids + "|").find("|" + uid + "|") == std::string::npos) ||
                std::ranges::find(called_, uid) != called_.end())
                continue;
            // Kept after the friend has arrived, so that he can't be called twice for one digging.
            called_.push_back(uid);
            coming_.emplace(arrival, player.text("name"));
            arrival += kNext;
        }
        return Dictionary();
    }

    Array tellHelps() { return getProperty("helps").array(); }

    Value dig() {
        constexpr std::array kMultiples = {2, 1, 5, 1, 10, 1};
        constexpr int kGold = 40, kExperience = 20;
        constexpr double kLocked = 8 * SEC_OF_HOUR;
        // xml_lv starts at 0, and the gold is multiplied by the level, so it counts as 1 at least.
        const int needed = data.integer("xml_miner"), level = std::max(data.integer("xml_lv"), 1);
        // Reading "miner" through getProperty first lets in the friends who have arrived by now.
        if (getProperty("miner").integer() < needed || data.number("mineTime") > host_.worldTime())
            return refusal("host_mine_closed");
        // The multiples are taken in turn, not drawn. At level 3 the first digging brings 40 * 3 *
        // 2 = 240 gold, the second 120. A refused attempt doesn't use one up.
        const int multiple = kMultiples[digs_++ % kMultiples.size()], gold = kGold * level * multiple;
        host_.player().addGold(gold);
        Dictionary reply{
            {"gold",
             Dictionary{{"add", std::to_string(gold)}, {"multiple", multiple}, {"gold", host_.player().gold()}}}};

        const std::vector<std::string> items = split(host_.configuration().field(data.text("itemId"), "k1"), '|');
        if (!items.empty()) {
            // The item is drawn from the list in its row's k1, and the count is 1, 2 or 3.
            const std::string& item = items[random_() % items.size()];
            const int count = 1 + static_cast<int>(random_() % 3);
            host_.player().give(Array{itemReward(item, count)});
            reply.set("goods", Dictionary{{"itemId", item}, {"add", count}, {"count", host_.player().items(item)}});
        }
        called_.clear();
        // Friends still on the way are dropped too, and all can be called anew for the next
        // digging.
        coming_.clear();
        // With 40 gathered and 50 needed, the 20 from this digging make 60: the level rises by one
        // and 10 are kept. At the highest level the experience is still taken off, but the level
        // stays.
        const int exp = data.integer("exp") + kExperience, next = data.integer("xml_exp");
        const int highest = HostRef::named("GlobalData").get<int>("glodMine_fb_k4");
        const Dictionary mine{{"miner", 0},
                              {"call", 0},
                              {"exp", exp >= next ? exp - next : exp},
                              {"xml_lv", exp >= next ? std::min(level + 1, highest) : level},
                              {"mineTime", host_.worldTime() + kLocked}};
        reply.set("userMine", mine);
        // It is dug whether or not the answer arrives.
        for (const auto& [name, value] : mine) data.set(name, value);
        return reply;
    }

    LocalHost& host_;
    /// When they come, and who.
    std::multimap<double, std::string> coming_;
    std::vector<std::string> called_;
    // Counts successful diggings since the start, to choose the multiple.
    std::size_t digs_ = 0;
    // The fixed seed gives the same row of finds at every start.
    std::mt19937 random_{11};
};

void addTreasureMine(LocalHost& host) { host.add(std::make_shared<Mine>(host)); }

const LocalPart part(addTreasureMine);

}  // namespace
