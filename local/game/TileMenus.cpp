/*
 * Builds what the player sees when a tile of the world map is touched. showTileMenu gathers title,
 * detail and buttons for one tile, collects the buttons in a TileButtons and hands them to a
 * PlaceMenu, which the map then shows. Popups that features bring themselves go through TilePopups
 * instead: its calls write into a PlaceMenu kept as a child of the popup, and that menu's tag
 * carries the tile's index from one call to the next. The index must therefore be set before
 * initTile or a request for details. addTilePopups registers that object, and also the local
 * answer to the details it asks for.
 */
#include "local/game/TileMenus.h"

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "game/CivFortress/CivFortressController.h"
#include "game/NeutralLand/NeutralLandManager.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/utility/EndOfPeace.h"
#include "host/MarchInfo.h"
#include "host/NewBaseTileLuaInfo.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/SceneId.h"
#include "host/ServerInfo.h"
#include "host/WorldCityType.h"
#include "local/GameServer.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/PopupStack.h"
#include "local/Tables.h"
#include "local/game/NeutralLand.h"
#include "local/game/PlaceMenu.h"
#include "local/game/WorldMap.h"

namespace {

// Takes a plain number because features pass their button state that way through setButtonState.
// States without a case of their own, unknown numbers included, get the info picture.
const char* pictureOf(int state) {
    switch (static_cast<TileButtonState>(state)) {
        case TileButtonState::ButtonMarch:
        case TileButtonState::ButtonOccupy: return "tile_icon_attack.png";
        case TileButtonState::ButtonScout: return "tile_icon_scout.png";
        case TileButtonState::ButtonStation:
        case TileButtonState::ButtonSupport: return "tile_icon_shield.png";
        case TileButtonState::ButtonRally:
        case TileButtonState::ButtonKingdomRally: return "tile_icon_flag.png";
        case TileButtonState::ButtonGoHome:
        case TileButtonState::ButtonEnterCity: return "tile_icon_castle.png";
        case TileButtonState::ButtonProfile: return "tile_icon_player.png";
        case TileButtonState::ButtonSkill: return "tile_icon_book.png";
        case TileButtonState::ButtonRepair:
        case TileButtonState::ButtonMass: return "tile_icon_hammer.png";
        case TileButtonState::ButtonSpeed:
        case TileButtonState::ButttonTreasureMapSPD: return "tile_icon_speed.png";
        case TileButtonState::ButtonFavorite: return "tile_icon_star.png";
        default: return "tile_icon_info.png";
    }
}

// The casts cut off fractions, so a point of 12 and 7 reads "X:12  Y:7".
std::string placeText(int index) {
    const Vec2 tile = WorldTiles::pointOf(index);
    return "X:" + std::to_string(static_cast<int>(tile.x)) + "  Y:" + std::to_string(static_cast<int>(tile.y));
}

/// What the feature layer calls a tile, or the host.
std::string nameOf(LocalHost& host, int index, const Dictionary& info) {
    // An empty info stands for free land. Otherwise the feature layer's name wins, and the tile's
    // own "name" is used when no nameTile is set or it returns nothing.
    if (info.empty()) return host.text("host_tile_free");
    const std::string told = host.features.nameTile ? host.features.nameTile(index) : "";
    return told.empty() ? info.text("name") : told;
}

// Opens the editor for a favourite rather than saving one directly. The flag tells it a player's
// city (1) from other tiles (0).
void bookmark(LocalHost& host, int index, const Dictionary& info) {
    const bool isPlayer = info.integer("cityType") == static_cast<int>(WorldCityType::PlayerCity);
    const NodePtr editor =
        HostRef::named("AddFavorite").call<NodePtr>("create", index, nameOf(host, index, info), isPlayer ? 1 : 0, true);
    HostRef::named("PopupViewController").call("addPopupView", editor);
}

/// The menu that a feature's popup shows; its tag is the tile.
std::shared_ptr<PlaceMenu> menuOf(const NodePtr& popup) {
    // Without a popup the caller gets a menu that belongs to nothing, so the setters below can
    // write to it without a check of their own, and what they wrote is dropped with it.
    if (!popup) return std::make_shared<PlaceMenu>();
    for (const NodePtr& child : popup->getChildren()) {
        if (auto menu = std::dynamic_pointer_cast<PlaceMenu>(child)) return menu;
    }
    auto menu = std::make_shared<PlaceMenu>();
    // Attached at once, so that the next call for the same popup finds this menu, with its tag and
    // buttons, instead of making another.
    popup->addChild(menu);
    return menu;
}

// Answers the calls that features make on their tile popups. It keeps no record of open popups:
// title, buttons and tile index live in the menu that menuOf finds inside the popup, so several
// popups can be open without mixing.
class TilePopups : public LocalObject {
public:
    // The map is held weakly, so this object doesn't keep it alive once its scene is gone.
    TilePopups(LocalHost& host, std::weak_ptr<WorldMap> map)
        : LocalObject("NewBaseTileLuaInfo"), host_(host), map_(std::move(map)) {
        offer("setCityIndex", [](const NodePtr& popup, int index) { menuOf(popup)->setTag(index); });
        offer("setCityInfo",
              [](const NodePtr& popup, const Value& tile) { menuOf(popup)->setTag(CityInfo(tile).cityIndex()); });
        // Needs the index that setCityIndex or setCityInfo left in the tag. A missing popup or an
        // index below 1 gives false, and title, detail and star stay as they were.
        offer("initTile", [this](const NodePtr& popup, bool) {
            const auto menu = menuOf(popup);
            const int index = menu->getTag();
            if (!popup || index < 1) return false;
            const Dictionary info = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", index);
            menu->setTitle(nameOf(host_, index, info));
            menu->setDetail(placeText(index));
            // The star keeps its own copy of index and info, so it bookmarks the tile as it was at
            // initTile, even if the map learns something new about it meanwhile.
            menu->setStar([this, index, info] { bookmark(host_, index, info); });
            return true;
        });
        // The lock holds the map for the length of the call. If the map is already gone, the popup
        // is simply not shown.
        offer("addToParent", [this](const NodePtr& popup) {
            if (const auto map = map_.lock(); map && popup) map->showMenu(popup, menuOf(popup)->getTag());
        });
        // The check for a parent makes a second close harmless, as a popup that has already been
        // taken out has none.
        offer("closeThis", [](const NodePtr& popup) {
            if (popup && popup->getParent()) popup->removeFromParent();
        });
        offer("getCityInfo", [](const NodePtr& popup) {
            return HostRef::named("WorldController").call<Value>("getCityInfoByIndex", menuOf(popup)->getTag());
        });
        // The details don't come back as a result. They go out as the notification
        // GET_WORLD_DETAIL_CMD_BACK once the server answers, so a popup has to listen for it. The
        // handler in addTilePopups answers this request and reads no more of it than the point.
        offer("getTileInfoDetail", [this](const NodePtr& popup) {
            const int index = menuOf(popup)->getTag();
            const Dictionary info = HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", index);
            host_.server().send(
                "world.get.detail", {{"point", index}, {"serverId", info["tileServerId"]}},
                [this](const Dictionary& detail) { host_.postNotification(GET_WORLD_DETAIL_CMD_BACK, detail); });
        });
        offer("setTitleIcon", [](const NodePtr& popup, const std::string& frame) { menuOf(popup)->setIcon(frame); });
        offer("setTitleString", [](const NodePtr& popup, const std::string& title) { menuOf(popup)->setTitle(title); });
        offer("setTitleColor", [](const NodePtr& popup, const Array& color) {
            // Red, green and blue are expected between 0 and 255. The cast keeps the low eight
            // bits, so 256 would come out as 0.
            const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(color[i].integer(255)); };
            menuOf(popup)->setTitleColor({part(0), part(1), part(2)});
        });
        offer("setButtonCount", [](const NodePtr& popup, int count) { menuOf(popup)->setCount(count); });
        offer("setButtonName",
              [](const NodePtr& popup, int slot, const std::string& name) { menuOf(popup)->setButton(slot, name); });
        offer("setButtonState",
              [](const NodePtr& popup, int slot, int state) { menuOf(popup)->setPicture(slot, pictureOf(state)); });
        // The action is copied into the button, since the reference ends with this call while the
        // button may be pressed much later.
        offer("setButtonCallback", [](const NodePtr& popup, int slot, const Value& action) {
            menuOf(popup)->setAction(slot, [action] { action(); });
        });
    }

private:
    LocalHost& host_;
    std::weak_ptr<WorldMap> map_;
};

/// Whose troops hold a tile.
std::string holderOf(int index) {
    // Takes the first march that occupies the tile. The player's own marches give the uid from his
    // player info, others the one they carry themselves. The result is empty when nobody's troops
    // stand there, and callers must reckon with that.
    for (const MarchInfo& march : MarchInfo::all()) {
        if (march.stateType() != StateOccupy || march.endPointIndex() != index) continue;
        return march.ownerType() == PlayerSelf ? GlobalData::playerInfo().uid() : march.get<std::string>("uid");
    }
    return {};
}

/// How long a march is still under way.
std::string wayOf(LocalHost& host, const MarchInfo& march) {
    // endStamp is in milliseconds, worldTime in seconds. With an endStamp of 90500 and a world
    // time of 60, 30.5 seconds are left and 31 are shown. Rounding up keeps the clock from reading
    // zero while the march is still moving.
    const double left = march.get<double>("endStamp") / 1000 - host.worldTime();
    if (left <= 0) return host.text(march.stateType() == StateReturn ? "host_march_home" : "host_march_there");
    return host.text("host_march_time") + " " +
           HostRef::named("LuaController").call<std::string>("getSECLang", std::ceil(left));
}

bool canBeBookmarked(const Dictionary& info) { return !info.boolean("isOwn"); }

/// What kingdoms fight for in the neutral land is attacked from its own popup, or not at all.
bool isInNeutralLand(const Dictionary& info) {
    // Compares by position in the enum: whatever is declared between the two named types counts as
    // neutral land. A new type placed there loses its attack button in offerMarch.
    const auto kind = static_cast<WorldCityType>(info.integer("cityType"));
    return kind >= WorldCityType::KingdomMiracle && kind <= WorldCityType::NeutralLand_Tower;
}

/// The buttons around a tile.
struct TileButtons {
    LocalHost& host;
    WorldMap& map;
    std::vector<PlaceMenu::Entry> entries = {};

    // The picture follows from look unless one is given, which lets two buttons with the same look
    // differ.
    void add(const char* text, TileButtonState look, std::function<void()> action, const std::string& picture = {}) {
        entries.push_back({text, picture.empty() ? pictureOf(static_cast<int>(look)) : picture,
                           [&map = map, action = std::move(action)] {
                               // The menu goes first, so that what opens finds the map as it is.
                               const auto act = action;
                               // Closing may destroy the menu together with the entry that holds
                               // this very function. What runs afterwards is therefore the local
                               // copy, whose captured values live until it returns.
                               map.closeMenu();
                               act();
                           }});
    }
};

// Fills the menu for the player's own city. Besides adding buttons it writes to the menu itself:
// the star, and on the dragon server the detail as well.
void offerOwnCity(TileButtons& tile, PlaceMenu& menu) {
    LocalHost& host = tile.host;
    tile.add("host_enter_city", TileButtonState::ButtonEnterCity,
             [] { HostRef::named("SceneController").call("gotoScene", SCENE_ID_MAIN); });
    // The three checks for a battle away from home are independent of each other, and each that
    // holds adds its own button under the same text. Here the score also replaces the level and
    // place that showTileMenu has put in the detail.
    if (DragonWorldCupManager::isDragonGlobalServer()) {
        menu.setDetail(host.text("worldcup_score", HostRef::named("DragonTournament").call<int>("score")));
        tile.add("140061", TileButtonState::ButtonGoHome, [] { DragonWorldCupManager::leaveBattle(); });
    }
    if (host.neutralLand().isThere())
        tile.add("140061", TileButtonState::ButtonGoHome, [] { NeutralLandManager::askToGoHome(); });
    if (CrossThroneManager::getInstance().isOnBattleServer())
        tile.add("140061", TileButtonState::ButtonGoHome, [] { CrossThroneManager::askToGoHome(); });
    tile.add(
        "host_skins", TileButtonState::ButtonEnterCity,
        [&host] {
            // Skins are tried on in the city.
            HostRef::named("SceneController").call("gotoScene", SCENE_ID_MAIN);
            host.fireEvent("open_AvatarView");
        },
        "city_icon_castle.png");
    if (HostRef::named("CCCommonUtilsForLua").call<bool>("isFunOpenByKey", "civilization_fortress_on")) {
        // Who has none yet reads first what it costs.
        const bool stands = CivFortressController::getInstance().getCivFortressStatus() != CivFortress::None;
        // stands is read when the menu is built, not when the button is pressed, so the press acts
        // on the state the player had when he touched the tile.
        tile.add("host_fortress", TileButtonState::ButtonRally, [&host, stands] {
            host.fireEvent("onCivFortressEvent", Dictionary(),
                           stands ? "placeOrViewCivFortrss" : "openCivFortressMoreView");
        });
    }
    // The star doesn't pass through TileButtons::add, so it has to close the menu itself before
    // the list opens.
    const auto show = [&host, &map = tile.map] {
        map.closeMenu();
        listMarches(host);
    };
    menu.setStar(show, "icon_march.png");
}

// Offers one of two things: calling back the player's march that is bound up with this tile, or
// sending a new one.
void offerMarch(TileButtons& tile, int index, const Dictionary& info) {
    const HostRef world = HostRef::named("WorldController");
    // A march at the tile is looked for first, then one on its way to it. If either is found, no
    // button for a second march is offered.
    auto uuid = world.call<std::string>("getMyMarchUuidAtIndex", index);
    if (uuid.empty()) uuid = world.call<std::string>("getMyMarchUuidToIndex", index);
    if (!uuid.empty()) {
        tile.add("host_call_back", TileButtonState::ButtonGoHome,
                 [uuid] { HostRef::named("WorldController").call("callBack", uuid); });
    } else if (!isInNeutralLand(info) && (info.integer("cityType") != static_cast<int>(WorldCityType::Throne) ||
                                          GlobalData::playerInfo().isAwayFromHome())) {
        // A new march is offered outside the neutral land, and at the throne only while the player
        // is away from home.
        const bool isGathered = info.integer("cityType") == static_cast<int>(WorldCityType::Resource);
        const auto march = [index] {
            const HostRef world = HostRef::named("WorldController");
            // The limit is checked on the press, because marches may leave or return while the
            // menu stands open. With a limit of 3, a player with 2 marches out gets the deploy
            // view, and one with 3 gets the alert.
            const int most = world.call<int>("getMaxMarchCount");
            if (world.call<int>("getCurrentMarchCount") >= most) world.call("showMarchAlert", most);
            else world.call("openMarchDeploy", index, 0);
        };
        const bool isLord = info.integer("cityType") == static_cast<int>(WorldCityType::PlayerCity);
        tile.add(isGathered ? "host_gather" : "host_attack", TileButtonState::ButtonMarch, [march, isLord] {
            // A player's city is attacked only by way of afterWarning, which is given the march to
            // go on with. Resources and other targets start at once.
            if (isLord) afterWarning(march);
            else march();
        });
    }
}

// Adds a button for each item that names a guardian and of which the player holds at least one. A
// player with two kinds of contract sees two buttons, a player with none sees nothing added.
void offerFreeLand(TileButtons& tile, int index) {
    LocalHost& host = tile.host;
    // Land is free for a guardian whose contract the player holds.
    for (const auto& [id, item] : host.configuration().rows("goods")) {
        const std::string guardian = item.text("guardian");
        if (guardian.empty() || host.player().items(id) < 1) continue;
        tile.add(
            item.text("name").c_str(), TileButtonState::ButtonOccupy,
            [&host, &map = tile.map, id = id, guardian, index] {
                // This dictionary goes out with the event and is read again afterwards: whoever
                // handles createDefensorBounder leaves the drawn node in it under "rangeNode". The
                // event must therefore come before showRange, and both must use the same
                // dictionary.
                const Dictionary range{{"range", Value(host.configuration().field(guardian, "k2")).integer()}};
                host.fireEvent("createDefensorBounder", range);
                map.showRange(range["rangeNode"].as<Node>(), index);
                host.fireEvent("open_ProtectorPlaceNoticeView",
                               Dictionary{{"defensorId", guardian}, {"index", index}, {"itemId", id}});
            },
            // The one is told from the other by its picture.
            HostRef::named("CCCommonUtilsForLua").call<std::string>("getIcon", id));
    }
}

}  // namespace

void listMarches(LocalHost& host) {
    // The list is given a function that builds the rows rather than finished rows, so each run of
    // it reads the marches as they are at that moment.
    HostList::open(host, host.text("host_marches"), [&host] {
        std::vector<HostListRow> rows;
        for (const MarchInfo& march : MarchInfo::all()) {
            if (march.ownerType() != PlayerSelf) continue;
            HostListRow row{march.uuid(), "icon_march.png", placeText(march.endPointIndex()), ""};
            // The clock keeps its own copy of the march, since the loop's reference would be dead
            // by the time the clock is read.
            row.clock = [&host, march] { return wayOf(host, march); };
            // A march already on its way home gets a title instead of a button, as there is
            // nothing left to call back.
            if (march.stateType() == StateReturn) {
                row.title = host.text("host_march_returns");
            } else {
                row.button = host.text("host_call_back");
                row.press = [&host, uuid = march.uuid()] {
                    // The list is taken off the popups first, so it doesn't stay open with a row
                    // for a march that has just been turned round.
                    host.popups().removeTop();
                    HostRef::named("WorldController").call("callBack", uuid);
                };
            }
            rows.push_back(row);
        }
        return rows;
    });
}

// Later steps may overwrite earlier ones: the detail set here is replaced for a battle score or
// for a watcher. Buttons are only gathered until setEntries near the end.
void showTileMenu(LocalHost& host, WorldMap& map, int index, const Dictionary& info) {
    const HostRef world = HostRef::named("WorldController");
    const std::string place = placeText(index);
    auto menu = std::make_shared<PlaceMenu>();
    menu->setTitle(nameOf(host, index, info));
    const int level = info.integer("level");
    // Level 5 at 12 and 7 gives the level text, then "5   X:12  Y:7". Tiles without a level show
    // the place alone.
    menu->setDetail(level > 0 ? host.text("host_level") + std::to_string(level) + "   " + place : place);

    TileButtons tile{host, map};
    // Own city, watcher and foreign tile exclude each other here. Free land falls through all
    // three and gets its buttons further down.
    if (info.boolean("isOwn")) {
        offerOwnCity(tile, *menu);
    } else if (host.object("GlobalData")->data.boolean("crossThroneObTag")) {
        menu->setDetail(host.text("host_throne_watch"));
    } else if (!info.empty()) {
        offerMarch(tile, index, info);
    }
    // Stands outside the choice above, so a watcher can open a lord's profile too.
    if (const std::string lord = info.dictionary("getPlayerInfo").text("uid"); !lord.empty() && !info.boolean("isOwn"))
        tile.add("108721", TileButtonState::ButtonProfile,
                 [lord] { HostRef::named("FriendsController").call("openProfile", lord); });
    // What a feature offers there.
    for (const Dictionary& offer : info.array("menu").records()) {
        // The tile's own "menu" records supply text, event, data and icon. A record without an
        // icon gets the castle picture that belongs to ButtonEnterCity.
        tile.add(
            offer.text("text").c_str(), TileButtonState::ButtonEnterCity,
            [&host, offer] { host.fireEvent(offer.text("event"), offer["data"]); }, offer.text("icon"));
    }
    // A negative guide means that there is nothing to explain. Own tiles are left out because
    // their star already opens the list of marches.
    if (const int guide = WorldTiles::guideOf(info); guide >= 0 && !info.boolean("isOwn")) {
        const auto explain = [&host, &map, guide] {
            map.closeMenu();
            host.fireEvent("open_TipsWithPicView", Dictionary{{"type", guide}});
        };
        menu->setStar(explain, "tile_icon_info.png");
    }
    const auto boss = world.get<std::string>("allianceBossPutId");
    // A boss waiting to be placed takes the free tile for itself: the guardians of the other
    // branch are not offered until it has been put down.
    if (info.empty() && !boss.empty()) {
        tile.add("host_place_boss", TileButtonState::ButtonRally, [&host, boss, index] {
            // The id is cleared before the event, so the boss isn't offered again at the next free
            // tile. The event uses the captured copy.
            HostRef::named("WorldController").set("allianceBossPutId", "");
            host.fireEvent("start_put_allianceBoss", Dictionary{{"bossId", boss}, {"index", index}});
        });
    } else if (info.empty() && !GlobalData::playerInfo().isAwayFromHome() && !GlobalData::crossThroneObTag() &&
               !host.object("WorldController")->data.boolean("isWatching")) {
        // Guardians can be placed only at home, and not while the player is watching another
        // place.
        offerFreeLand(tile, index);
    }
    if (canBeBookmarked(info)) {
        tile.add("host_bookmark", TileButtonState::ButtonFavorite,
                 [&host, index, info] { bookmark(host, index, info); });
    }
    // An entry added to tile after this line would not reach the menu.
    menu->setEntries(tile.entries);
    map.showMenu(std::move(menu), index);
}

void addTilePopups(LocalHost& host, WorldMap& map) {
    // The map comes in as a plain reference. ref turns it into a shared pointer, from which
    // TilePopups keeps its weak one.
    host.add(std::make_shared<TilePopups>(host, std::static_pointer_cast<WorldMap>(ref<Node>(&map))));
    host.server().handle("world.get.detail", [](const Dictionary& params) {
        const Dictionary info =
            HostRef::named("WorldController").call<Dictionary>("getCityInfoByIndex", params["point"]);
        // A copy, because the additions below belong to this answer alone and must not end up in
        // the map's own record of the tile.
        Dictionary detail = info.dictionary("detail").copy();
        detail.set("point", params["point"]);
        // The uid is sought in three places: the detail itself, then the tile's player, then the
        // troops that occupy it. A field without a lord but with an army on it thus names the
        // army's owner. It stays empty if all three fail.
        if (!detail.has("uid")) detail.set("uid", info.dictionary("getPlayerInfo").text("uid"));
        if (detail.text("uid").empty()) detail.set("uid", holderOf(params.integer("point")));
        return detail;
    });
}
