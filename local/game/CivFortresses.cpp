// What the game server answers about fortresses: their construction, their store, their guards, and raids on them.
#include "local/game/CivFortresses.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/Sprite.h"
#include "game/CivFortress/CivFortressController.h"
#include "host/GameClock.h"
#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/HostList.h"
#include "local/LocalObject.h"
#include "local/PopupStack.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Marches.h"
#include "local/game/SpeedUps.h"
#include "local/game/WorldTiles.h"

namespace {

// Values of a fortress's "status". info() answers 0 for a player without one.
constexpr int kBuilding = 1, kBuilt = 2;

// A Dictionary passed or returned by value still refers to the same record. What the functions
// here set in it changes the host's own data; only copy() separates the two.
Dictionary world(LocalHost& host) { return host.object("WorldController")->data; }
Dictionary player(LocalHost& host) { return host.player().record(); }
// Times in the records are in milliseconds, the host's clock runs in seconds.
double now(LocalHost& host) { return host.worldTime() * 1000; }

Dictionary tileAt(LocalHost& host, int index) {
    const Dictionary tile = world(host).dictionary("tiles").dictionary(std::to_string(index));
    // Any other tile gives an empty dictionary, whose "getLuaMap" is empty as well. Callers
    // therefore test only the fortress's record.
    return enumNumber(tile["luaType"]) == static_cast<int>(WorldCityType::Civilization_castle) ? tile : Dictionary();
}

/// Fortresses stand in the player's kingdom, also while he is in another land.

/// The record of a player's fortress; empty for one without.
Dictionary fortressOf(const std::string& uid) {
    for (const auto& [index, tile] : tilesAtHome().records()) {
        const Dictionary record = tile.dictionary("getLuaMap");
        const bool isFortress = enumNumber(tile["luaType"]) == static_cast<int>(WorldCityType::Civilization_castle);
        if (isFortress && record.text("uid") == uid) return record;
    }
    return {};
}
Dictionary own(LocalHost& host) { return fortressOf(player(host).text("uid")); }

Dictionary levelOf(LocalHost& host, const Dictionary& fortress) {
    return host.configuration().row("civilization_fortress", fortress.text("level"));
}

void drawAgain(LocalHost& host, const Dictionary& fortress) {
    host.postNotification(MSG_MAP_UPDATE_SINGLE, fortress.integer("pointId"));
}

/// What time has done to it since it was last looked at.
void live(LocalHost& host, Dictionary fortress) {
    if (fortress.integer("status") == kBuilding && fortress.number("buildTime") <= now(host)) {
        fortress.set("status", kBuilt);
        // Output counts from the moment the construction ended, not from this look, which may come
        // much later.
        fortress.set("lastOutputTime", fortress["buildTime"]);
        drawAgain(host, fortress);
    }
    if (fortress.integer("status") != kBuilt) return;
    const double interval = loginSettings("civilization_fortress").number("k2") * 1000;
    // Only whole intervals count. With an interval of 600000 and 1500000 gone by, there are 2
    // steps.
    const double steps = interval > 0 ? std::floor((now(host) - fortress.number("lastOutputTime")) / interval) : 0;
    if (steps < 1) return;
    const int before = fortress.integer("resourceNum");
    const double made = before + steps * fortress.number("output");
    // What exceeds the store of this level is lost.
    fortress.set("resourceNum", static_cast<int>(std::min(made, levelOf(host, fortress).number("storage_ceiling"))));
    // Moves on by the counted steps, not to the present, so the begun interval isn't lost: in the
    // example by 1200000, and the other 300000 count next time. It moves on with a full store too,
    // so that time isn't made up for after emptying.
    fortress.set("lastOutputTime", fortress.number("lastOutputTime") + steps * interval);
    // A full store changes nothing on the map and needs no drawing.
    if (fortress.integer("resourceNum") != before) drawAgain(host, fortress);
}

/// The map shows a finished fortress and what it has made at once, whether or not somebody asks for it.
void liveOn(LocalHost& host, const Dictionary& fortress) {
    // The timer fires a little after the due time; a moment too early, live() would find nothing
    // to do yet.
    constexpr double kAfter = 0.1;
    const double interval = loginSettings("civilization_fortress").number("k2") * 1000;
    // Without an interval the function would call itself again after each short pause without end.
    if (fortress.empty() || interval <= 0) return;
    const bool isBeingBuilt = fortress.integer("status") == kBuilding;
    // Either the end of the construction or the end of the running output interval. Each firing
    // sets the timer for the next one.
    const double next = isBeingBuilt ? fortress.number("buildTime") : fortress.number("lastOutputTime") + interval;
    host.timers().scheduleOnce(
        [&host, fortress] {
            // One that was given up is no longer on the map, though its owner may have another.
            if (!fortressOf(fortress.text("uid")).is(fortress)) return;
            live(host, fortress);
            liveOn(host, fortress);
        },
        static_cast<float>(std::max(0.0, (next - now(host)) / 1000) + kAfter));
}

/// His raids with booty today count for the player, whether or not he has a fortress.
constexpr char kRaids[] = "fortressRaids";
int raidsToday(LocalHost& host) { return host.object("GlobalData")->data.integer(kRaids); }

void beginDay(LocalHost& host) {
    host.object("GlobalData")->data.set(kRaids, 0);
    for (const auto& [index, tile] : tilesAtHome().records()) {
        // Only records that have this field are reset, so none is added to tiles of another kind.
        if (Dictionary fortress = tile.dictionary("getLuaMap"); fortress.has("beRobNum")) fortress.set("beRobNum", 0);
    }
}

Value info(LocalHost& host, const Dictionary& params) {
    // Without a target the question is about the player himself.
    const std::string uid = params.text("targetUid", player(host).text("uid"));
    const Dictionary fortress = fortressOf(uid);
    Dictionary told{{"uid", uid}, {"status", 0}, {"level", 1}};
    if (!fortress.empty()) {
        // Brought up to date before it is copied. The copy keeps "robCount", which belongs to the
        // player, out of the fortress's record.
        live(host, fortress);
        told = fortress.copy();
    }
    if (uid == player(host).text("uid")) told.set("robCount", raidsToday(host));
    return told;
}

/// It stands on four tiles, of which `index` is the lowest.
bool canStand(int index) {
    const HostRef map = HostRef::named("WorldController");
    // Rows are kSide long, so index - kSide is the same column in the next row, and the four tiles
    // form a square.
    return std::ranges::all_of(
        std::array{index, index - 1, index - WorldTiles::kSide, index - WorldTiles::kSide - 1},
        [&](int tile) { return map.call<bool>("isCanRelocationTile", map.call<Value>("getPointByIndex", tile)); });
}

Value place(LocalHost& host, const Dictionary& params) {
    constexpr int kAtHome = -1;
    const int index = params.integer("pointId");
    // A player without this field counts as being at home, as the default is the same number.
    if (player(host).integer("crossFightSrcServerId", kAtHome) != kAtHome) return refusal("137705");
    // A second fortress and unsuitable land get the same answer.
    if (!own(host).empty() || !canStand(index)) return refusal("host_land_taken");
    const Dictionary row = levelOf(host, {{"level", "1"}}), owner = player(host);
    const double score = owner.number("getCivilizationScore"), cost = row.number("integral");
    // Checked before spend(), because wood and iron that have been paid are not given back when
    // the score falls short.
    if (score < cost) return refusal();
    const Price price{
        .resources = {{WorldResourceType::Wood, row.number("wood")}, {WorldResourceType::Iron, row.number("iron")}}};
    // spend() gives an empty value when the price was paid, otherwise the refusal, which is passed
    // on.
    if (const Value no = host.player().spend(price)) return no;
    // `owner` is const, but a copy of it refers to the same record and may change it.
    Dictionary(owner).set("getCivilizationScore", score - cost);
    // "buildTime" is when the construction ends, in milliseconds. The status only changes when
    // live() finds that time passed, and it also adds "lastOutputTime", which is missing until
    // then.
    const Dictionary fortress{{"uid", owner["uid"]},
                              {"status", kBuilding},
                              {"level", "1"},
                              {"pointId", index},
                              {"buildTime", now(host) + row.number("time") * 1000},
                              {"resourceNum", 0},
                              {"beRobNum", 0},
                              {"def", row["value_f"]},
                              {"defArmy", ""},
                              {"output", 2},
                              {"maxMarchSoldierCount", 10000},
                              {"maxAidSoldierCount", 20000},
                              {"army", Array()}};
    // One entry stands for all four tiles. Its key equals the fortress's "pointId", by which it is
    // drawn again and removed, and "luaType" is what tileAt() and fortressOf() recognise it by.
    world(host).dictionary("tiles").set(std::to_string(index),
                                        Dictionary{{"cityType", static_cast<int>(WorldCityType::LuaNewTile)},
                                                   {"luaType", static_cast<int>(WorldCityType::Civilization_castle)},
                                                   {"playerName", owner["name"]},
                                                   {"allianceId", owner.text("allianceId")},
                                                   {"leagueAsn", owner.dictionary("allianceInfo").text("shortName")},
                                                   {"getLuaMap", fortress}});
    // Starts the timer that will finish the construction and go on to count the output.
    liveOn(host, fortress);
    return Dictionary{{"resource", host.player().totals()}, {"civilizationScore", score - cost}};
}

Value takeDown(LocalHost& host) {
    const Dictionary fortress = own(host);
    if (fortress.empty()) return refusal("host_no_fortress");
    const int index = fortress.integer("pointId");
    // Goes over a copy, so that calling marches back can't disturb the loop by changing the list.
    for (const auto& [uuid, march] : world(host).dictionary("m_marchInfo").copy().records()) {
        if (march.integer("endPointIndex") == index) callMarchBack(host, uuid);
    }
    // The record goes with its tile, and so does anything still in the store.
    tilesAtHome().remove(std::to_string(index));
    return Dictionary();
}

Value settle(LocalHost& host) {
    Dictionary fortress = own(host);
    const Dictionary rules = loginSettings("civilization_fortress");
    if (fortress.empty()) return refusal("host_no_fortress");
    // Adds the output due up to now before the store is read.
    live(host, fortress);
    const int stored = fortress.integer("resourceNum");
    // "k3" is the pause between two collections in seconds. A new fortress has no
    // "lastSettleTime", so its first collection only needs something in the store.
    if (stored == 0 || fortress.number("lastSettleTime") + rules.number("k3") * 1000 > now(host))
        return refusal("host_too_early");
    host.player().give({itemReward(rules.text("k1"), stored)});
    fortress.set("resourceNum", 0);
    fortress.set("lastSettleTime", now(host));
    return Dictionary{{"lastSettleTime", now(host)}, {"gainCount", stored}};
}

Value speedUp(LocalHost& host, const Dictionary& params) {
    Dictionary fortress = own(host);
    const double left = (fortress.number("buildTime") - now(host)) / 1000;
    // A player without a fortress is refused here too, as an empty record has no such status.
    if (fortress.integer("status") != kBuilding || left <= 0) return refusal("host_too_late");
    Dictionary reply{{"isGold", params["isGold"]}};
    double saved = left;
    if (params.integer("isGold") != 0) {
        // Gold is charged for all the time that is left, so `saved` stays equal to `left` and the
        // construction is finished.
        if (const Value no = host.player().spend(
                {.gold = HostRef::named("CCCommonUtilsForLua").call<double>("getGoldByTime", left)}))
            return no;
    } else {
        constexpr int kSpeedUp = 2;
        const std::string item = itemOfStack(params.text("itemUuid"));
        const Dictionary row = host.configuration().row(item);
        const int count = params.integer("itemCount");
        // Checked before paying: only speed-up items, and at least one.
        if (row.integer("type") != kSpeedUp || count < 1) return refusal();
        if (const Value no = host.player().spend({.items = {{item, count}}})) return no;
        host.deeds().tell({Did::UsedItem, item, static_cast<double>(count)});
        // "para" is in minutes: 3 items of 5 save 900 seconds.
        saved = row.number("para") * SEC_OF_MIN * count;
        reply.set("itemId", item);
        reply.set("count", static_cast<int>(host.player().items(item)));
    }
    // With 1000 seconds left and 900 saved, 100 remain. If all is saved, the extra millisecond
    // puts the end before the present, so that live() finishes the construction at once.
    fortress.set("buildTime", now(host) + (left - saved) * 1000 - 1);
    live(host, fortress);
    reply.set("buildTime", fortress["buildTime"]);
    reply.set("remainGold", host.player().gold());
    return reply;
}

/// Scaffolding with a hammer at work.
NodePtr construction() {
    constexpr float kBlow = 0.4F;
    auto place = Node::create();
    for (const float x : {-70.0F, 0.0F, 70.0F}) {
        auto pole = LayerColor::create({138, 98, 58, 255}, {8, 130});
        // A layer is placed by its lower left corner, so half the pole's width of 8 is taken off
        // to centre it on x.
        pole->setPosition(x - 4, -50);
        place->addChild(std::move(pole));
    }
    for (const float y : {-10.0F, 50.0F}) {
        auto plank = LayerColor::create({172, 128, 78, 255}, {168, 9});
        // 168 wide from -84, so a plank is centred and reaches 10 beyond the outer poles on both
        // sides.
        plank->setPosition(-84, y);
        place->addChild(std::move(plank));
    }
    auto hammer = Sprite::create("tile_icon_hammer.png");
    hammer->setPosition(0, 34);
    hammer->runAction(
        actions::repeatForever(actions::sequence({actions::rotateTo(kBlow, -24), actions::rotateTo(kBlow, 12)})));
    place->addChild(std::move(hammer));
    return place;
}

void plunder(LocalHost& host, Dictionary fortress) {
    constexpr int kBooty = 4, kDamage = 120;
    const Dictionary level = levelOf(host, fortress);
    // The store is brought up to date first, so the raid also finds what was made since the last
    // look.
    live(host, fortress);
    // Two limits hold for a day: the player's raids with booty, and what this fortress may lose in
    // all. beginDay() resets both counts.
    const bool mayTake = raidsToday(host) < level.integer("plunder_times");
    const int left = mayTake ? std::max(0, level.integer("plunder_number") - fortress.integer("beRobNum")) : 0;
    // With 10 to be lost a day, 8 already gone and 50 in store, a raid takes min(4, 2, 50) = 2.
    const int taken = std::min({kBooty, left, fortress.integer("resourceNum")});
    fortress.set("resourceNum", fortress.integer("resourceNum") - taken);
    fortress.set("beRobNum", fortress.integer("beRobNum") + taken);
    // The defence suffers even from a raid that takes nothing.
    fortress.set("def", std::max(0, fortress.integer("def") - kDamage));
    if (taken > 0) {
        host.player().give({itemReward(loginSettings("civilization_fortress").text("k1"), taken)});
        // Raids without booty don't use up the day's number.
        host.object("GlobalData")->data.set(kRaids, raidsToday(host) + 1);
    }
    host.hint(taken > 0 ? host.text("host_plundered", taken)
                        : host.text(mayTake ? "host_nothing_to_plunder" : "host_plundered_enough"));
    host.deeds().tell({Did::Raided});
    const int index = fortress.integer("pointId");
    host.postNotification(msg_civfortress_beAttack_update, index);
    if (fortress.integer("def") > 0) return;
    // Its ruin burns for a while.
    constexpr float kRuin = 7;
    host.timers().scheduleOnce(
        [&host, index] {
            world(host).dictionary("tiles").remove(std::to_string(index));
            host.postNotification(MSG_MAP_UPDATE_SINGLE, index);
        },
        kRuin);
}

}  // namespace

// False means that the march didn't end at a fortress and nothing was done. Otherwise it is dealt
// with here: a stranger's fortress is raided and the march sent home, an own or allied one gets
// the troops as guards.
bool arriveAtFortress(LocalHost& host, const Dictionary& march) {
    const Dictionary tile = tileAt(host, march.integer("endPointIndex")), me = player(host);
    Dictionary fortress = tile.dictionary("getLuaMap");
    if (fortress.empty()) return false;
    // Two players without an alliance both have an empty id, which must not make them allies.
    const bool isAlly = !tile.text("allianceId").empty() && tile.text("allianceId") == me.text("allianceId");
    if (!isAlly && fortress["uid"].text() != me.text("uid")) {
        plunder(host, fortress);
        callMarchBack(host, march.text("uuid"));
        return true;
    }
    Dictionary(march).set("stateType", "StateOccupy");
    // "march" holds the march's uuid, by which leaveFortress() finds these troops again.
    Dictionary troops{{"uid", me["uid"]},
                      {"name", me["name"]},
                      {"pic", me.text("pic")},
                      {"march", march["uuid"]},
                      {"arrivalTime", host.worldTime() - 1},
                      {"totalTroops", march["totalTroops"]},
                      {"soldiers", march["soldiers"]}};
    fortress.array("army").add(troops);
    // Tells whether there are guards at all: "1" or empty. It has to change together with "army",
    // as it does in leaveFortress().
    fortress.set("defArmy", "1");
    return true;
}

void listFortressSpeedUps(LocalHost& host) {
    // The function for the entries is needed before the list exists, so it gets a shared place
    // that is filled afterwards. The pointer in it is weak, since the list would otherwise keep
    // itself alive through its own function.
    const auto list = std::make_shared<std::weak_ptr<Node>>();
    const auto use = [&host, list](const std::string& item) {
        // speedUp() turns the stack's id back into the item.
        const Dictionary cost{{"isGold", 0}, {"itemCount", 1}, {"itemUuid", "tool_" + item}};
        host.fireEvent("onCivFortressEvent", cost, "speedUpCivFortress");
        // Once the server has answered, there may be nothing left to hurry.
        host.answerLater([&host, list] {
            const NodePtr open = list->lock();
            // Also closes the list when the fortress itself is gone, as its status then isn't
            // kBuilding either.
            if (open && own(host).integer("status") != kBuilding) host.popups().remove(open);
        });
    };
    const NodePtr shown = listSpeedUps(host, use);
    *list = shown;
    host.popups().show(shown, false);
}

void leaveFortress(LocalHost& host, const Dictionary& march) {
    Dictionary fortress = tileAt(host, march.integer("endPointIndex")).dictionary("getLuaMap");
    // The fortress may be gone before its guards leave.
    if (fortress.empty()) return;
    Array left;
    // The other troops are gathered in a new array, so none is removed from the one being read.
    for (const Value& troops : fortress.array("army")) {
        if (troops.dictionary().text("march") != march.text("uuid")) left.add(troops);
    }
    fortress.set("army", left);
    fortress.set("defArmy", left.size() == 0 ? "" : "1");
}

static void addCivFortresses(LocalHost& host) {
    auto works = std::make_shared<LocalObject>("AAreaBuildCCB");
    works->offer("create", [] { return construction(); });
    // The call is accepted without effect; every construction looks the same.
    works->offer("setCCBName", [](const NodePtr&, const std::string&) {});
    host.add(works);
    auto details = std::make_shared<LocalObject>("BuildMoreInfoView");
    details->offer("create", [&host](int id) -> NodePtr {
        const HostRef building = HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", id);
        // The rows come from a function, which makes one for each configured level.
        return std::make_shared<HostList>(host, host.text(building.get<std::string>("name")), [&host] {
            std::vector<HostListRow> rows;
            for (const auto& [level, what] : host.configuration().rows("civilization_fortress")) {
                rows.push_back({level, "pic443000_2.png", host.text("host_level") + level,
                                host.text("host_fortress_output") + " " + what.text("day_output") + "   " +
                                    host.text("host_fortress_store") + " " + what.text("storage_ceiling")});
            }
            return rows;
        });
    });
    host.add(details);
    host.object("AllianceManager")->order("openAllianceMassView", [&host](int index, int ofKingdom) {
        constexpr int kAlliance = 3000, kKingdom = 9000;
        host.hint(host.text(ofKingdom ? "host_kingdom_rally" : "host_rally"));
        sendRally(host, index, ofKingdom ? kKingdom : kAlliance);
    });
    // The objects above are there in any case; timers and the daily reset only run with sample
    // data.
    if (!host.hasSampleData()) return;
    // Tiles of other kinds give an empty record, at which liveOn() returns at once.
    for (const auto& [index, tile] : world(host).dictionary("tiles"))
        liveOn(host, tileAt(host, Value(index).integer()).dictionary("getLuaMap"));
    host.player().eachDay([&host] { beginDay(host); });
}

static const LocalPart part(addCivFortresses);
// Connects the server's commands with the functions above, whose returned value is the answer.
static const ServerPart answers{{"civilizationCastle.info", &info},
                                {"civilizationCastle.place", &place},
                                {"civilizationCastle.remove", &takeDown},
                                {"civilizationCastle.settle", &settle},
                                {"civilizationCastle.speedUp", &speedUp}};
