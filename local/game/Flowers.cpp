// The flowers and eggs of `GeneralManager`, and what the game server answers about them. The rankings count them, too.
#include "host/Flowers.h"

#include <algorithm>

#include "host/Notifications.h"
#include "local/Deeds.h"
#include "local/Dialogs.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// The "type2" of goods that are flowers; give() treats other goods as eggs.
constexpr int kFlower = 1;

// The counts, records and waiting times live in the data of GeneralManager, where the host reads
// them too. This class holds no state of its own, so methods that change something write it there
// and then post a notification.
class FlowerServer {
public:
    // Gives all fields a value before anyone reads them. While the limits stay at 0, give()
    // refuses whatever is sent, so they have to be raised from elsewhere.
    explicit FlowerServer(LocalHost& host) : host_(host) {
        Dictionary data = flowers();
        for (const char* count :
             {"m_otherFlowerNum", "m_maxSendFlower", "m_curUseFlower", "m_maxSendEgg", "m_curUseEgg", "m_curFlowerRank",
              "m_lastFlowerRank", "m_curGlobalFlowerRank", "m_curRequestFlower", "m_maxRequestFlower"}) {
            data.set(count, 0);
        }
        for (const char* list : {"m_rewardIdVec", "m_rewardIdGlobalVec", "m_flowerRecords", "m_otherFlowerRecords"})
            data.set(list, Array());
        for (const char* byPlayer : {"received", "records", "calls"}) data.set(byPlayer, Dictionary());
        data.set("m_rewardWordBg", "");
        data.set("NewFlowerMsg", false);
        host_.object("ActivityController")->data.set("m_RankRwdMap", Dictionary());
        host_.player().eachDay([this] {
            // What was sent, thrown and asked for counts by the day; the flowers received stay
            // until the week ends.
            for (const char* count : {"m_curUseFlower", "m_curUseEgg", "m_curRequestFlower"}) flowers().set(count, 0);
            host_.postNotification(MSG_FLOWER_LIMIT_UPDATE);
        });
        host_.player().eachWeek([this] { endWeek(); });
    }

    // The ranking's value goes first, and the tally kept here serves for players who aren't listed
    // in it.
    int flowersOf(const std::string& uid) const {
        for (const Dictionary& row :
             host_.server().ask("flower.ranking", {}).dictionary().array("rankGlobal").records()) {
            if (row.text("uid") == uid) return row.integer("flowerValue");
        }
        // Eggs can take the tally below zero while a player is ranked, because receive() then
        // limits the loss by the ranking's value. A count shown is at least 0.
        return std::max(0, received().integer(uid));
    }

    // The number doesn't come back as a return value: it is put into m_otherFlowerNum, and the
    // notification says that it is there.
    void tellLimits(const std::string& uid) {
        host_.answerLater([this, uid] {
            flowers().set("m_otherFlowerNum", flowersOf(uid));
            host_.postNotification(MSG_FLOWER_LIMIT_UPDATE);
        });
    }

    /// Whoever waits hears of a refusal, too.
    bool use(const std::string& uid, const std::string& item, int count, bool buys) {
        // Nothing is sent for a count below 1, and the caller learns that from the false.
        if (count < 1) return false;
        const Dictionary request{{"uid", uid}, {"itemId", item}, {"count", count}, {"buy", buys}};
        host_.server().send("flower.send", request, [this, uid](const Dictionary& reply) {
            host_.tellRefusal(reply);
            // Read again from the source and not from the reply, which holds no number after a
            // refusal.
            flowers().set("m_otherFlowerNum", flowersOf(uid));
            host_.postNotification(MSG_TOOL_CHANGE);
            host_.postNotification(MSG_REFREASH_TOOL_DATA, std::to_string(flowersOf(uid)));
        });
        // True means that the request went out, not that the server accepted it.
        return true;
    }

    // The limit and the price are checked before anything is taken, and the day's count, the deed
    // and the flowers follow after the payment. A refusal therefore leaves everything as it was.
    Value give(const Dictionary& params) {
        const std::string uid = params.text("uid"), item = params.text("itemId");
        const int count = params.integer("count");
        const Dictionary row = host_.configuration().row("goods", item);
        const bool isFlower = row.integer("type2") == kFlower;
        const char* const sent = isFlower ? "m_curUseFlower" : "m_curUseEgg";
        // Flowers and eggs have separate limits. With 8 of 10 used, 2 more go through, but 3 would
        // make 11 and are refused.
        if (flowers().integer(sent) + count > flowers().integer(isFlower ? "m_maxSendFlower" : "m_maxSendEgg"))
            return refusal("host_flower_limit");
        const double price = row.number("price") * count;
        // Goods without a price can't be bought, or they would be free.
        if (params.boolean("buy") && price <= 0) return refusal();
        // A purchase costs gold and leaves the player's stock alone; otherwise the items
        // themselves are spent.
        if (const Value no = host_.player().spend(
                params.boolean("buy") ? Price{.gold = price} : Price{.items = {{item, static_cast<double>(count)}}}))
            return no;
        flowers().set(sent, flowers().integer(sent) + count);
        host_.deeds().tell({Did::UsedItem, item, static_cast<double>(count)});
        const Dictionary own = player();
        // "para" is the worth of one item, 1 if the row has none. Three eggs worth 5 each take 15
        // flowers away.
        receive(uid, row.integer("para", 1) * count * (isFlower ? 1 : -1), own, item, count);
        return Dictionary{{"flowerNum", flowersOf(uid)}};
    }

    /// Both the one who calls and the one who gets the flowers have to wait until the next call.
    Dictionary restOf(const std::string& uid) const {
        // Both are moments in milliseconds at which the waiting ends, not remaining times.
        return {{"srcCdTime", calls().number(player().text("uid"))}, {"targetCdTime", calls().number(uid)}};
    }
    Value call(const std::string& uid) {
        constexpr double kRest = 3600;
        const Dictionary rest = restOf(uid);
        const double now = host_.worldTime() * 1000;
        // The later of the two moments decides, so one of them still waiting is enough to refuse
        // the call.
        if (std::max(rest.number("srcCdTime"), rest.number("targetCdTime")) > now)
            return refusal("host_flower_call_rests");
        // kRest is in seconds and the stored moments are in milliseconds: the next call is
        // possible 3,600,000 later.
        for (const std::string& each : {uid, player().text("uid")}) calls().set(each, now + kRest * 1000);
        // An answer comes when the player calls for himself; a call for somebody else just starts
        // the waiting.
        if (uid == player().text("uid")) host_.answerLater([this] { answerCall(); });
        // Asked again, because rest still holds the old moments.
        return restOf(uid);
    }

    // Copies the player's two places, in the kingdom and among all servers, from the ranking into
    // the fields that the host reads.
    void tellRank() {
        host_.answerLater([this] {
            const Dictionary ranking = host_.server().ask("flower.ranking", {}).dictionary();
            flowers().set("m_curFlowerRank", ranking.integer("selfRanking"));
            flowers().set("m_curGlobalFlowerRank", ranking.integer("myGRank"));
            host_.postNotification(MSG_FLOWER_RWD_UPDATE);
        });
    }

    void tellRecords(const std::string& asked) {
        host_.answerLater([this, asked] {
            // "0" stands for the player himself.
            const std::string own = player().text("uid"), uid = asked == "0" ? own : asked;
            Array copy;
            for (const Value& record : records().array(uid)) copy.add(record);
            // The player's own records and those of others go into different fields, so looking at
            // somebody else doesn't replace his own list.
            flowers().set(uid == own ? "m_flowerRecords" : "m_otherFlowerRecords", copy);
            host_.postNotification(MSG_FLOWER_RECORD_UPDATE);
        });
    }

    void chooseCount(const std::string& item) {
        const int held = static_cast<int>(host_.player().items(item));
        // The chosen number reaches the waiting view as a notification that names the item as
        // well.
        host_.dialogs().askCount(item, host_.text("host_flower_count"), held, [this, item](int count) {
            host_.postNotification(MAG_TOOLNUMSELVIEW_CALLBACK, Dictionary{{"itemId", item}, {"num", count}});
        });
    }

private:
    // Fetched anew at each use. endWeek() replaces "received" with a new dictionary, and a
    // reference kept from before would go on counting in the old one.
    Dictionary flowers() const { return host_.object("GeneralManager")->data; }
    Dictionary player() const { return host_.player().record(); }
    Dictionary received() const { return flowers().dictionary("received"); }
    Dictionary records() const { return flowers().dictionary("records"); }
    Dictionary calls() const { return flowers().dictionary("calls"); }

    /// The first three of the kingdom and of all servers get what the ranking shows, and everybody begins anew.
    void endWeek() {
        // The places must be read before "received" is emptied, since the prizes and
        // m_lastFlowerRank depend on the week that is ending.
        const Dictionary ranking = host_.server().ask("flower.ranking", {}).dictionary();
        for (const auto& [place, prizes] :
             {std::pair{"selfRanking", "m_rewardIdVec"}, {"myGRank", "m_rewardIdGlobalVec"}}) {
            const int own = ranking.integer(place);
            const Array ids = flowers().array(prizes);
            // Places count from 1 and the ids from 0, so place 3 gets ids[2]. Place 0 and places
            // beyond the list get nothing.
            if (own > 0 && own <= static_cast<int>(ids.size()))
                payPlace(host_, "host_flower_ranking", own, host_.player().rewardsOf(ids[own - 1].text()));
        }
        flowers().set("m_lastFlowerRank", ranking.integer("selfRanking"));
        flowers().set("received", Dictionary());
        // Comes after the reset, so the host sees the places of the new week.
        tellRank();
    }

    // Takes a negative number for eggs. The count is the number of items and goes into the record,
    // while flowers is what they are worth.
    void receive(const std::string& uid, int flowers, const Dictionary& from, const std::string& item, int count) {
        // A loss ends at zero: if 15 are taken from a player who has 4, the tally falls by 4.
        received().set(uid, received().integer(uid) + std::max(flowers, -flowersOf(uid)));
        // The latest first.
        Array list{Dictionary{{"name", from["name"]},
                              {"uid", from["uid"]},
                              {"itemID", Value(item).integer()},
                              {"count", count},
                              {"time", host_.worldTime()}}};
        // The older records are appended to a new list, which then replaces the stored one.
        for (const Value& record : records().array(uid)) list.add(record);
        records().set(uid, list);
    }

    /// A friend in the chat has a flower to spare.
    void answerCall() {
        constexpr const char* kRose = "201601";
        constexpr int kRoses = 3;
        // The return at the end of the body makes the first friend the one who answers. Without
        // friends nothing happens, though the waiting has already begun.
        for (const auto& [uid, friendly] : host_.object("FriendsController")->data.dictionary("m_data").records()) {
            Dictionary own = player();
            // The flowers must arrive before flowersOf() is asked for the player's new number.
            receive(own.text("uid"), kRoses, friendly, kRose, kRoses);
            own.set("flowerNum", flowersOf(own.text("uid")));
            // The day's count of requested flowers stops at its maximum, while the gift itself
            // arrives in full.
            flowers().set("m_curRequestFlower", std::min(flowers().integer("m_maxRequestFlower"),
                                                         flowers().integer("m_curRequestFlower") + kRoses));
            flowers().set("NewFlowerMsg", true);
            host_.hint(host_.text("host_flower_answered", friendly.text("name"), kRoses));
            return tellRank();
        }
    }

    LocalHost& host_;
};

}  // namespace

static void addFlowers(LocalHost& host) {
    const auto server = std::make_shared<FlowerServer>(host);
    const auto manager = host.object("GeneralManager");
    manager->offer("isSpeIcon", [](const std::string&) { return false; });
    manager->offer("flowersOf", [server](const std::string& uid) { return server->flowersOf(uid); });
    manager->order("getFlowerToolLimit", [server](const std::string& uid) { server->tellLimits(uid); });
    // The host passes the wish to buy as a number, and 1 means yes.
    manager->order("useFlowerTool", [server](const std::string& uid, const std::string&, const std::string& item,
                                             int count, int buys) { return server->use(uid, item, count, buys == 1); });
    manager->order("startGetFlowerRank", [server] { server->tellRank(); });
    manager->order("getFlowerRecord", [server](const std::string& uid) { server->tellRecords(uid); });
    manager->order("chooseFlowers", [server](const std::string& item) { server->chooseCount(item); });
    const auto services = host.object("CCCommonUtilsForLua");
    services->order("shareInKindom",
                    [&host](const std::string&, const Array&) { host.hint(host.text("host_flower_called")); });
    // Accepts the host's order without doing anything.
    services->order("shareInAlliance", [](const std::string&, const Array&) {});
    host.server().handle("flower.send", [server](const Dictionary& params) { return server->give(params); });
    // Without sample data sending still works, but the two requests about calling for flowers get
    // no handler here.
    if (!host.hasSampleData()) return;
    host.server().handle("flower.canvass.cd",
                         [server](const Dictionary& params) { return server->restOf(params.text("uid")); });
    host.server().handle("flower.canvass",
                         [server](const Dictionary& params) { return server->call(params.text("uid")); });
}

static const LocalPart part(addFlowers);
