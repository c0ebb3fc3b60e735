// The host's own screens about alliances: founding one, the page of the player's, and what a shake of the device found.
#include <array>
#include <string>

#include "host/HostObject.h"
#include "local/CityOffers.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/server/Player.h"

namespace {

Dictionary player(LocalHost& host) { return host.object("GlobalData")->data.dictionary("playerInfo"); }

// Puts one word into the place that the text keeps for it.
std::string filled(LocalHost& host, const std::string& text, const Value& word) {
    return host.texts().get(text, std::array{word});
}

// Gives the label and both numbers, such as "Members 12/50" where the label reads "Members".
std::string membersOf(LocalHost& host, const HostRef& alliance) {
    return host.text("alliance_members") + " " + alliance.get<std::string>("currentNum") + "/" +
           alliance.get<std::string>("maxNum");
}

/// What members do together stands in the embassy's menu too.
std::vector<HostListRow> ownPage(LocalHost& host) {
    constexpr const char* kEmbassy = "408000";
    std::vector<HostListRow> rows;
    for (const Dictionary& offer : offersAt(host, kEmbassy)) {
        // The event serves as the row's id, so an offer without one gets no row.
        if (!offer.has("event")) continue;
        rows.push_back({offer.text("event"), offer.text("icon"), host.text(offer.text("text")), "", host.text("106228"),
                        [&host, offer] {
                            // The list has to go first: `removeTop` after `openOffer` could take
                            // away the screen just opened.
                            host.popups().removeTop();
                            openOffer(host, offer);
                        }});
    }
    return rows;
}

void showOwnPage(LocalHost& host) {
    // The title is read once, here; the rows come from a function, so the list can ask for them
    // anew.
    HostList::open(host, player(host).dictionary("allianceInfo").text("name"), [&host] { return ownPage(host); });
}

// Holds pointers to literals, which last as long as the program, so a draft can be passed by
// reference into later calls.
struct Draft {
    const char *name, *shortName, *flag;
};
constexpr std::array<Draft, 3> kDrafts = {
    {{"Dawnguard", "DWN", "flag_gold_1"}, {"Ironvale", "IRV", "flag_grey_1"}, {"Starhaven", "STH", "flag_blue_2"}}};

// Gold for founding, or 0 from a certain level of the main city on. If `alliance_cost_k6` were 6,
// level 5 would pay `alliance_cost_k5` and level 6 nothing.
double priceOfFounding(LocalHost& host) {
    const Dictionary settings = host.object("GlobalData")->data;
    const bool isFree =
        HostRef::named("FunBuildController").call<int>("getMainCityLv") >= settings.integer("alliance_cost_k6");
    return isFree ? 0 : settings.number("alliance_cost_k5");
}

// Pays, writes the alliance into the player's record and shows its page. The price is worked out
// again here instead of being taken from the row that was pressed.
void found(LocalHost& host, const Draft& draft) {
    constexpr int kLeader = 5;
    // `spend` answers with a record of the error when it refuses. Leaving at this point keeps the
    // player's alliance data as it was.
    if (const Value no = host.player().spend({.gold = priceOfFounding(host)}))
        return host.hint(host.text(no.dictionary().text("errorCode")));
    // `own` stands for the player's record itself, so the values set below are what `showOwnPage`
    // reads. Fields that are not named here keep their values.
    Dictionary own = player(host).dictionary("allianceInfo");
    for (const auto& [name, value] : Dictionary{{"uid", "own"},
                                                {"name", draft.name},
                                                {"shortName", draft.shortName},
                                                {"icon", draft.flag},
                                                {"leader", player(host)["name"]},
                                                {"currentNum", 1},
                                                {"totalForce", player(host)["power"]},
                                                {"rank", kLeader},
                                                {"accPoint", 0},
                                                {"helpcount", 0},
                                                {"joinTime", host.worldTime()},
                                                {"donateCDTime", 0},
                                                {"donateAvailable", 1}}) {
        own.set(name, value);
    }
    // The same id as the `uid` above; the two have to agree.
    player(host).set("allianceId", "own");
    // Clears the founding list and whatever lies under it. It has to come before `showOwnPage`,
    // whose list would otherwise be removed too.
    host.popups().removeAll(false);
    host.hint(filled(host, "115024", draft.name));
    showOwnPage(host);
}

void showFounding(LocalHost& host) {
    HostList::open(host, host.text("115007"), [&host] {
        // Worked out inside the row function, so a list that is filled again shows the present
        // price.
        const double price = priceOfFounding(host);
        const std::string cost = price > 0 ? filled(host, "host_price_gold", price) : host.text("115062");
        std::vector<HostListRow> rows;
        for (const Draft& draft : kDrafts) {
            // `draft` refers into the constant table, not to a copy in the loop, so the reference
            // still holds when the button is pressed.
            rows.push_back({draft.shortName, std::string(draft.flag) + ".png", draft.name, cost,
                            host.text("host_found"), [&host, &draft] { found(host, draft); }});
        }
        return rows;
    });
}

void showShaken(LocalHost& host) {
    HostList::open(host, host.text("115008"), [&host] {
        std::vector<HostListRow> rows;
        for (const Value& value : host.object("ShakeController")->data.array("m_shakeAllianceVec")) {
            const HostRef alliance(value);
            // The row's texts are read now, while the button keeps `value` and hands that same
            // object to the manager.
            rows.push_back({alliance.get<std::string>("uid"), alliance.call<std::string>("getAllianceIcon"),
                            alliance.get<std::string>("name"), membersOf(host, alliance), host.text("106228"),
                            [&host, value] {
                                // The list is closed before the manager is called, so that a
                                // screen it opens is not the one removed.
                                host.popups().removeTop();
                                HostRef::named("AllianceManager").call("checkAlliance", value);
                            }});
        }
        return rows;
    });
}

}  // namespace

static void addAllianceScreens(LocalHost& host) {
    // Without sample data `AllianceManager` gets none of these three openers.
    if (!host.hasSampleData()) return;
    const auto manager = host.object("AllianceManager");
    manager->offer("showOwnPage", [&host] { showOwnPage(host); });
    manager->offer("showFounding", [&host] { showFounding(host); });
    manager->offer("showShaken", [&host] { showShaken(host); });
}

// Hands the function over during static initialisation. The function is local to this file, so
// this object is the way by which the host gets to it.
static const LocalPart part(addAllianceScreens);
