// The host's own screens about alliances: founding one, the page of the player's, and what a shake of the device found.
#include <array>
#include <string>

#include "host/HostObject.h"
#include "local/Dialogs.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/CityOffers.h"

namespace {

// Builds the alliance lists and dialogs and hooks them into AllianceManager and LuaController.
// Each list is given a function that makes its rows, and the rows carry what happens when their
// button is pressed. The player's record decides between the own page and the way into an
// alliance: allianceId is empty for someone without one. Founding fills that record in place, then
// has the sciences and the boss start anew before the own page opens. Records are shared when
// returned, so setting a field on them changes the player himself.
Dictionary player(LocalHost& host) { return host.player().record(); }

std::string countOf(LocalHost& host, const HostRef& alliance) {
    return host.text("alliance_members") + " " + alliance.get<std::string>("currentNum") + "/" +
           alliance.get<std::string>("maxNum");
}

/// The leader, whoever of the members is known here, and how many there are beside them.
std::vector<HostListRow> membersOf(LocalHost& host, const Dictionary& alliance) {
    const std::string self = player(host).text("uid"), leader = alliance.text("leaderUid");
    std::vector<HostListRow> rows{{leader, "g044.png", alliance.text("leader"), host.text("alliance_leader")}};
    // The leader gets no button to write to himself.
    if (leader != self) {
        rows.front().button = host.text("host_profile_write");
        rows.front().press = [name = alliance["leader"], leader] {
            HostRef::named("MailController").call("openMailDialogViewFirst", name, leader);
        };
    }
    for (const Dictionary& member :
         host.server().ask("server.rank", {}).dictionary().array("serverRanking").records()) {
        const std::string uid = member.text("uid"), picture = member.text("pic");
        // Members are recognised in the server's ranking by the alliance's short name. The leader
        // is skipped because he already has the first row.
        if (member.text("abbr") != alliance.text("shortName") || uid == leader) continue;
        rows.push_back({uid, (picture.empty() ? "g044" : picture) + ".png", member.text("name"),
                        host.text("host_profile_castle", member["castle"]), host.text("host_profile"),
                        [uid] { HostRef::named("FriendsController").call("openProfile", uid); }});
    }
    // The ranking may know just some of the members. With 20 in the alliance and 4 rows so far,
    // the last row speaks of 16 others; it has no button.
    const int others = alliance.integer("currentNum") - static_cast<int>(rows.size());
    if (others > 0) rows.push_back({"others", "icon_player.png", host.text("host_alliance_others", others), ""});
    return rows;
}

void showMembers(LocalHost& host, const std::string& uid) {
    // The record is fetched once and captured by value, so the list can make its rows after this
    // function has returned.
    const auto alliance = HostRef::named("AllianceManager").call<Dictionary>("recordOf", uid);
    if (alliance.empty()) return host.hint(host.text("host_alliance_gone"));
    HostList::open(host, alliance.text("name"), [&host, alliance] { return membersOf(host, alliance); });
}

void askToLeave(LocalHost& host) {
    // Taken before the question is shown, because the hint needs the name after the player has
    // left.
    const Value name = player(host).dictionary("allianceInfo")["name"];
    DialogContent question;
    question.title = host.text("host_alliance_leave");
    question.text = host.text("host_alliance_leave_ask", name);
    question.cancel = true;
    question.yes = Function([&host, name](const Values&) -> Value {
        HostRef::named("AllianceManager").call("leave");
        // The page from which he left belongs to the former alliance, so the open views are closed
        // along with the dialog.
        host.popups().removeAll(false);
        host.hint(host.text("host_alliance_left", name));
        return {};
    });
    host.dialogs().show(question);
}

/// What members do together stands in the embassy's menu too.
std::vector<HostListRow> ownPage(LocalHost& host) {
    constexpr const char* kEmbassy = "408000";
    std::vector<HostListRow> rows;
    for (const Dictionary& offer : offersAt(host, kEmbassy)) {
        // Of the embassy's offers, those without an event don't belong on this page.
        if (!offer.has("event")) continue;
        rows.push_back({offer.text("event"), offer.text("icon"), host.text(offer.text("text")), "", host.text("106228"),
                        [&host, offer] {
                            host.popups().removeTop();
                            openOffer(host, offer);
                        }});
    }
    const std::string open = host.text("106228"), alliance = player(host).dictionary("allianceInfo").text("uid");
    // Members and leaving open above the page, which stays underneath. The rows made by leadsTo
    // close it first.
    rows.push_back({"members", "icon_player.png", host.text("115027"), "", open,
                    [&host, alliance] { showMembers(host, alliance); }});
    const auto leadsTo = [&](const char* id, const char* icon, const char* text, std::function<void()> then) {
        // The action is captured by value, since the row outlives this function and its
        // parameters.
        rows.push_back({id, icon, host.text(text), "", open, [&host, then] {
                            host.popups().removeTop();
                            then();
                        }});
    };
    leadsTo("others", "city_icon_flag.png", "embassy_alliances",
            [] { HostRef::named("LuaController").call("openJoinAllianceView"); });
    leadsTo("search", "icon_find.png", "113907", [&host] { host.fireEvent("open_SearchView"); });
    rows.push_back({"leave", "city_icon_door.png", host.text("host_alliance_leave"), "",
                    host.text("host_alliance_leave_btn"), [&host] { askToLeave(host); }});
    return rows;
}

void showOwnPage(LocalHost& host) {
    HostList::open(host, player(host).dictionary("allianceInfo").text("name"), [&host] { return ownPage(host); });
}

struct Draft {
    const char *name, *shortName, *flag;
};
constexpr std::array<Draft, 3> kDrafts = {
    {{"Dawnguard", "DWN", "flag_gold_1"}, {"Ironvale", "IRV", "flag_grey_1"}, {"Starhaven", "STH", "flag_blue_2"}}};

// Free from the castle level in alliance_cost_k6 on: if that were 10, level 10 would pay nothing
// and level 9 the price in alliance_cost_k5.
double priceOfFounding(LocalHost& host) {
    const Dictionary settings = host.object("GlobalData")->data;
    const bool isFree =
        HostRef::named("FunBuildController").call<int>("getMainCityLv") >= settings.integer("alliance_cost_k6");
    return isFree ? 0 : settings.number("alliance_cost_k5");
}

/// An application may have been granted while the drafts were in view.
void found(LocalHost& host, const Draft& draft) {
    constexpr int kLeader = 5;
    // Checked before paying, so nobody is charged for an alliance while already in another.
    if (!player(host).text("allianceId").empty()) {
        host.popups().removeAll(false);
        host.hint(host.text("host_alliance_member"));
        return showOwnPage(host);
    }
    // The price is worked out again at the press, so it follows the castle's level at that moment.
    // A refusal ends here with the record untouched.
    if (host.tellRefusal(host.player().spend({.gold = priceOfFounding(host)}))) return;
    // Not a copy: the loop below writes straight into the player's record. Fields it doesn't name
    // keep their values.
    Dictionary own = player(host).dictionary("allianceInfo");
    // Rank 5 is above the 4 that starting a research asks for, and with no wait set the founder
    // can donate at once.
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
                                                {"donateAvailable", 1},
                                                {"intro", ""}}) {
        own.set(name, value);
    }
    // Must be set before the sciences begin anew, because the effects given there depend on
    // membership, which is read from this field.
    player(host).set("allianceId", "own");
    HostRef::named("ScienceController").call("beginAnew");
    // Empties the boss's stock, sets each group back to level 1 and removes a boss that still
    // stands.
    HostRef::named("AllianceManager").call("forgetBoss");
    host.popups().removeAll(false);
    host.hint(host.text("115024", draft.name));
    showOwnPage(host);
}

void showFounding(LocalHost& host) {
    HostList::open(host, host.text("115007"), [&host] {
        // Worked out whenever the rows are made; the same price holds for each draft, and 0 is
        // shown as a text of its own.
        const double price = priceOfFounding(host);
        const std::string cost = price > 0 ? host.text("host_price_gold", price) : host.text("115062");
        std::vector<HostListRow> rows;
        for (const Draft& draft : kDrafts) {
            // The draft is captured by reference, which holds because kDrafts lives as long as the
            // program. Drafts in a local array would have to be captured by value.
            rows.push_back({draft.shortName, std::string(draft.flag) + ".png", draft.name, cost,
                            host.text("host_found"), [&host, &draft] { found(host, draft); }});
        }
        return rows;
    });
}

void showShaken(LocalHost& host) {
    HostList::open(host, host.text("115008"), [&host] {
        std::vector<HostListRow> rows;
        // The entries are host objects and not records, so they are read through HostRef. The row
        // keeps the value itself to hand it on to checkAlliance.
        for (const Value& value : host.object("ShakeController")->data.array("m_shakeAllianceVec")) {
            const HostRef alliance(value);
            rows.push_back({alliance.get<std::string>("uid"), alliance.call<std::string>("getAllianceIcon"),
                            alliance.get<std::string>("name"), countOf(host, alliance), host.text("106228"),
                            [&host, value] {
                                host.popups().removeTop();
                                HostRef::named("AllianceManager").call("checkAlliance", value);
                            }});
        }
        return rows;
    });
}

}  // namespace

static void addAllianceScreens(LocalHost& host) {
    // Without sample data none of these screens is offered.
    if (!host.hasSampleData()) return;
    const auto manager = host.object("AllianceManager");
    manager->offer("showOwnPage", [&host] { showOwnPage(host); });
    manager->offer("showFounding", [&host] { showFounding(host); });
    // One entry for both cases: someone without an alliance is sent to the view for joining one, a
    // member to his own page.
    host.object("LuaController")->order("openAlliance", [&host] {
        if (player(host).text("allianceId").empty()) HostRef::named("LuaController").call("openJoinAllianceView");
        else showOwnPage(host);
    });
    manager->offer("showMembers", [&host](const Dictionary& screen) { showMembers(host, screen.text("allianceId")); });
    manager->offer("showShaken", [&host] { showShaken(host); });
}

static const LocalPart part(addAllianceScreens);
