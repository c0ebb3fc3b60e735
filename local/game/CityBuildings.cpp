/*
 * Places the town's buildings on the city layer, labels them with name, level and hero, shows the
 * time left on works, finds the tapped one and opens its menu. A building id holds type and
 * number, which lead through one table of sites to a fixed spot, so houses, clocks, arrow and menu
 * agree on where a building is. `refresh` rebuilds the nodes when a summary of the host's data has
 * changed, and `at` searches those same nodes, so it finds nothing before the first `refresh`.
 * `askForOfficial` stores a portrait name that the next `refresh` draws.
 */
#include "local/game/CityBuildings.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <set>

#include "engine/Colors.h"
#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/Sprite.h"
#include "host/BuildingType.h"
#include "host/ImperialData.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Queues.h"
#include "local/game/CityArt.h"
#include "local/game/CityOffers.h"
#include "local/game/PlaceMenu.h"
#include "local/game/SpeedUps.h"

namespace {

// An id is the type times 1000 plus the number within the type: 401000002 is number 2 of type
// 401000.
constexpr int kBuildingsOfType = 1000;
// The same as the step between the upper four rows, so further buildings of a type stay on the
// rows' heights.
constexpr float kApart = 190;

/// The town stands in districts beside each other, each as wide as the entries of the main screen leave free: three
/// houses in a row. The castle takes the two upper rows of the middle one, and the street runs below them.
constexpr float kHouseWidth = 170, kDistrictWidth = 810;
constexpr float kRows[] = {960, 770, 560, 370, -75};
/// Up to where a tablet sees from the outer districts.
constexpr float kTownReach = kDistrictWidth + 620;
// Left, bottom, width and height: it spans -870 to 1990 across and -170 to 1270 upwards.
constexpr Rect kTown{cityArt::kCastle.x - kTownReach, -170, 2 * kTownReach, 1440};

// District and column run from -1 to 1 around the middle, and the row is an index into `kRows`
// from the top. placeIn(1, 0, -1) gives 560 + 810 - 170 = 1200 across and 960 up.
constexpr Vec2 placeIn(int district, int row, int column) {
    return {
        cityArt::kCastle.x + static_cast<float>(district) * kDistrictWidth + static_cast<float>(column) * kHouseWidth,
        kRows[row]};
}

// `type` is an id without its number, so a constant that is a full id has to be divided by
// `kBuildingsOfType` before it goes into the table.
struct Site {
    int type;
    Vec2 at;
    const char* sign;
    /// None: the sign itself is what stands there.
    std::optional<Color3> roof;
};
/// Further buildings of a type stand below the first.
constexpr Site kSites[] = {
    {FUN_BUILD_FORT, placeIn(0, 2, -1), "city_icon_wall.png", Color3{137, 132, 140}},
    {FUN_BUILD_BARRACK, placeIn(0, 2, 0), "city_icon_army.png", Color3{187, 72, 57}},
    {FUN_BUILD_HOSPITAL, placeIn(0, 2, 1), "city_icon_hospital.png", Color3{255, 255, 255}},
    {455000, placeIn(0, 3, -1), "icon_dragon_ember.png", Color3{210, 75, 45}},
    {FUN_BUILD_NEWARMY, placeIn(0, 3, 0), "city_icon_banner.png", Color3{220, 165, 65}},
    {FUN_BUILD_NEWARMY_CURE, placeIn(0, 3, 1), "city_icon_hospital.png", Color3{220, 165, 65}},
    {443000, placeIn(0, 4, 0), "city_icon_banner.png", Color3{150, 75, 162}},
    // To the right: what arms the troops, and what feeds them.
    {FUN_BUILD_BARRACK1, placeIn(1, 0, -1), "soldier_infantry.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK2, placeIn(1, 0, 0), "soldier_cavalry.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK3, placeIn(1, 0, 1), "soldier_archers.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK4, placeIn(1, 1, -1), "soldier_siege.png", Color3{187, 72, 57}},
    {FUN_BUILD_FORGE, placeIn(1, 1, 0), "city_icon_hammer.png", Color3{115, 105, 115}},
    {FUN_BUILD_NEWARMY_IMPROVE, placeIn(1, 1, 1), "city_icon_hammer.png", Color3{220, 165, 65}},
    {FUN_BUILD_WOOD, placeIn(1, 2, -1), "quest_Sawmill_icon1.png", {}},
    {FUN_BUILD_FOOD, placeIn(1, 2, 0), "quest_Farm_icon1.png", {}},
    {FUN_BUILD_IRON, placeIn(1, 2, 1), "quest_Iron Mine_icon1.png", {}},
    {FUN_BUILD_STONE, placeIn(1, 3, 0), "quest_Mithril Mine_icon1.png", {}},
    {434000, placeIn(1, 3, 1), "city_icon_lock.png", Color3{97, 90, 105}},
    // To the left: learning, heroes and trade.
    {FUN_BUILD_SCIENCE, placeIn(-1, 0, 1), "city_icon_book.png", Color3{82, 120, 187}},
    {FUN_BUILD_HEROHALL, placeIn(-1, 0, 0), "city_icon_hero.png", Color3{220, 165, 65}},
    {453000, placeIn(-1, 0, 0), "city_icon_hero.png", Color3{220, 165, 65}},
    {431000, placeIn(-1, 0, -1), "city_icon_helmet.png", Color3{120, 90, 165}},
    // The market: its carts stand in the stable.
    {FUN_BUILD_STABLE, placeIn(-1, 1, 1), "icon_market.png", {}},
    {401000, placeIn(-1, 1, 0), "icon_task.png", Color3{167, 110, 60}},
    {408000, placeIn(-1, 1, -1), "city_icon_flag.png", Color3{120, 90, 165}},
    {FUN_BUILD_WORKSHOP, placeIn(-1, 2, 1), "city_icon_star.png", Color3{92, 120, 115}},
    {FUN_BUILD_HIGHTECH, placeIn(-1, 2, 0), "icon_star_tower.png", Color3{72, 82, 160}},
    {417000, placeIn(-1, 2, -1), "tile_icon_scout.png", Color3{137, 132, 140}},
    {FUN_BUILD_SACRIFICE, placeIn(-1, 3, 1), "The-fountain_tupian.png", Color3{72, 132, 190}},
    {404000, placeIn(-1, 3, 0), "ui_gold.png", Color3{220, 165, 65}},
    // The second of its kind, so it stands a row lower.
    {SPE_BUILD_PRESTIGE / kBuildingsOfType, placeIn(-1, 2, -1), "city_icon_banner.png", Color3{71, 168, 237}},
};
// Stands in for each type without an entry. Its own type of 0 is not searched for, as it is not
// part of `kSites`.
constexpr Site kOther{0, placeIn(0, 4, -1), "city_icon_castle.png", Color3{150, 77, 67}};

// Returns a reference to the table's own entry and not a copy: `placeOf` compares addresses to
// recognise `kOther`. With two entries of one type the first would win.
const Site& siteOf(int type) {
    const auto found =
        std::find_if(std::begin(kSites), std::end(kSites), [&](const Site& site) { return site.type == type; });
    return found == std::end(kSites) ? kOther : *found;
}

void addSign(Node& to, const char* picture, float side, Vec2 at) {
    auto sign = Sprite::create(picture);
    fitInto(*sign, side);
    sign->setPosition(at);
    to.addChild(std::move(sign));
}

/// A house with the sign of its trade; what yields resources looks like that on the map.
void addHouse(Node& to, const Site& site) {
    if (!site.roof) return addSign(to, site.sign, 170, {0, 66});
    cityArt::addHouse(to, *site.roof);
    addSign(to, site.sign, 62, {0, 60});
}

/// As wide as its text, which takes a second line rather than the neighbour's place.
NodePtr captionOf(const std::string& text) {
    constexpr float kWidest = 154, kAround = 12;
    auto label = Label::create(text, 21);
    label->setColor(colors::kHeading);
    // The text is measured on one line first and wrapped only if it is too wide; a height of 0
    // lets it grow downwards by lines. The strip's size has to be taken after that. Text 100 wide
    // gets a strip of 112, and text wrapped at 154 gets at most about 166, still less than the 170
    // between two houses.
    if (label->getContentSize().width > kWidest) label->setDimensions({kWidest, 0});
    const Size size{label->getContentSize().width + kAround, std::max(30.0f, label->getContentSize().height + 2)};
    auto strip = Scale9Sprite::create("caption_panel.png", size);
    label->setPosition(size.width / 2, size.height / 2);
    strip->addChild(std::move(label));
    return strip;
}

void addCaption(LocalHost& host, Node& to, const Dictionary& building) {
    std::string text = host.text(building.text("name"));
    // A level of 0 is left out. The no-break space keeps the number on the line of the name's last
    // word.
    if (const int level = building.integer("level")) text += "\u00a0" + std::to_string(level);
    const NodePtr caption = captionOf(text);
    // Right below the walls: two lines end above the next row's roofs.
    const int type = to.getTag() / kBuildingsOfType;
    // The type comes from the node's tag, so the tag must be set before this is called. The castle
    // is tested by itself because it has no entry in `kSites` and would otherwise count as
    // `kOther`, which has a roof.
    const float top = type != FUN_BUILD_MAIN && siteOf(type).roof ? 12 : -7;
    // `top` is the caption's upper edge, while the position is its middle: a strip 30 high below
    // 12 is placed at -3.
    caption->setPosition(0, top - caption->getContentSize().height / 2);
    to.addChild(caption);
}

/// Who holds the office of a building, or guards it; nothing for nobody. Offices go by its number, guards by its record.
std::string heroAt(const LocalHost& host, const std::string& building) {
    const std::string official = host.ask("getHeroIdByBuildingKey", {building}).text();
    return official.empty() ? host.ask("getHeroIdByBuildingKey", {"b" + building}).text() : official;
}

/// `isBody`: the picture shows more than a head, of which the upper half is enough.
void addPortrait(Node& to, const std::string& picture, bool isBody, float side, Vec2 at) {
    auto frame = Scale9Sprite::create("caption_panel.png", {side + 8, side + 8});
    frame->setName("m_portrait");
    frame->setPosition(at);
    auto inside = Node::create();
    inside->setContentSize({side, side});
    inside->setPosition(4, 4);
    inside->setClipping(true);
    // A body is fitted into twice the side and centred on the lower edge, so clipping leaves its
    // upper half. With a side of 72 it reaches from -72 to 72, and 0 to 72 stays visible.
    addSign(*inside, picture.c_str(), isBody ? 2 * side : side, {side / 2, isBody ? 0 : side / 2});
    frame->addChild(std::move(inside));
    to.addChild(std::move(frame));
}

void addHero(const LocalHost& host, Node& to, const std::string& hero, Vec2 at) {
    if (!hero.empty())
        addPortrait(to, host.ask("getHeroInfoById", {hero}).dictionary().text("icon") + ".png", false, 54, at);
}

}  // namespace

// Menus are checked once at the start, and offers beyond the menu's slots are logged, since
// `openMenu` stops adding them without a word.
CityBuildings::CityBuildings(LocalHost& host, NodePtr layer) : host_(host), layer_(std::move(layer)) {
    for (const auto& [building, offers] : host.object("ImperialScene")->data.dictionary("menus")) {
        for (std::size_t i = PlaceMenu::kSlots; i < offers.array().size(); ++i)
            logging::warn("building " + std::string(building) + " has no place left for \"" +
                          offers.array()[i].dictionary().text("text") + "\"");
    }
}

Vec2 CityBuildings::placeOf(int buildingId) {
    // Number 1 stands at the site itself, 2 stands 190 lower and 4 stands 570 lower. Number 0 is
    // clamped to the first place, and numbers above 4 go back there too. The result needs no
    // existing building, so it also serves for one not yet built.
    const int type = buildingId / kBuildingsOfType, number = buildingId % kBuildingsOfType;
    if (type == FUN_BUILD_MAIN) return cityArt::kCastle + Vec2{0, -220};
    const Site& site = siteOf(type);
    constexpr int kMost = 4;
    if (number > kMost) return site.at;
    // What has no place of its own is looked for at the edge of the town.
    return &site == &kOther ? site.at : site.at + Vec2{0, -kApart * static_cast<float>(std::clamp(number - 1, 0, 3))};
}

bool CityBuildings::isTaken(Vec2 at) { return kTown.contains(at); }

Vec2 CityBuildings::viewNear(Vec2 at) {
    constexpr float kMiddle = 678, kFurthest = 420;
    // The nearest district, counted from the castle's: x = 1200 gives 640 / 810 = 0.79, rounded to
    // 1, and the view goes to (1370, 678). Places outside the three districts, or more than 420
    // above or below the middle, come back unchanged; the lowest row at -75 is one of them.
    const float district = std::round((at.x - cityArt::kCastle.x) / kDistrictWidth);
    if (std::fabs(district) > 1 || std::fabs(at.y - kMiddle) > kFurthest) return at;
    return {cityArt::kCastle.x + district * kDistrictWidth, kMiddle};
}

void CityBuildings::refresh() {
    const Dictionary known = host_.object("GlobalData")->data.dictionary("imperialInfo");
    // A summary of what is drawn: the hall's portrait, then id, level and hero of each record.
    // Anything else that should cause a redraw when it changes has to be added to this string.
    std::string now = official_;
    for (const auto& [id, building] : known.records())
        now += id + ":" + building.text("level") + heroAt(host_, id) + " ";
    if (now == built_) return;
    built_ = now;
    // Any change rebuilds all nodes. They must leave the layer before the list is cleared, or the
    // old houses would stay there with nothing left to remove them by.
    for (const NodePtr& node : nodes_) node->removeFromParent();
    nodes_.clear();
    for (const auto& [name, building] : known.records()) {
        const int id = Value(name).integer(), type = id / kBuildingsOfType;
        if (building.text("name").empty()) continue;
        NodePtr node = Node::create();
        node->setName("building_" + name);
        // Both `addCaption` and `at` read the id back from this tag, so it is set before the
        // caption is added.
        node->setTag(id);
        // The castle itself is drawn by `cityArt::dressCastle`; here it gets just its caption and
        // hero.
        if (type != FUN_BUILD_MAIN) addHouse(*node, siteOf(type));
        addCaption(host_, *node, building);
        addHero(host_, *node, heroAt(host_, name), type == FUN_BUILD_MAIN ? Vec2{-104, -22} : Vec2{0, 134});
        if (type == FUN_BUILD_HEROHALL && !official_.empty()) addPortrait(*node, official_, true, 72, {0, 144});
        const Vec2 at = placeOf(id);
        node->setPosition(at);
        layer_->addChild(node, depthAt(at.y));
        nodes_.push_back(std::move(node));
    }
}

void CityBuildings::showWorks() {
    constexpr float kOnRoof = 112, kBelowCastle = -58;
    // All clocks are made anew on each call, so the time shown moves on only as often as this is
    // called, and finished works lose theirs.
    for (const NodePtr& clock : clocks_) clock->removeFromParent();
    clocks_.clear();
    std::set<int> shown;
    for (const Dictionary& queue : host_.queues().all()) {
        const int qid = queue.integer("qid"), building = placeOfWork(queue);
        // The order of the tests matters: a building is entered into `shown` only for a queue that
        // is working. Otherwise an idle queue would claim the building and hide the clock of a
        // later, working one. With several works at one building the first in the list is shown.
        if (building == 0 || !host_.queues().isWorking(qid) || !shown.insert(building).second) continue;
        const std::string left = HostRef::named("CCCommonUtilsForLua")
                                     .call<std::string>("timeLeftToCountDown", host_.queues().secondsLeft(qid));
        NodePtr clock = captionOf(left);
        clock->setName("work_" + std::to_string(building));
        const bool isCastle = building == FUN_BUILD_MAIN_CITY_ID;
        const Vec2 at = placeOf(building) + Vec2{0, isCastle ? kBelowCastle : kOnRoof};
        clock->setPosition(at);
        // One above the building's own depth, so that the clock is not hidden by the house on
        // whose roof it sits. The depth comes from the building's place and not from the clock's
        // higher one.
        layer_->addChild(clock, depthAt(placeOf(building).y) + 1);
        clocks_.push_back(std::move(clock));
    }
}

void CityBuildings::askForOfficial() {
    // Whoever handles the event puts the sprite into this dictionary, and it is read back once the
    // event has been fired. Without a sprite the name becomes empty, which means nobody.
    const Dictionary asked;
    host_.fireEvent("get_FristAppointImg", asked);
    const auto portrait = asked["img"].as<Sprite>();
    official_ = portrait ? portrait->getFrame()->name : "";
}

int CityBuildings::at(Vec2 place) const {
    for (const NodePtr& node : nodes_) {
        const Vec2 off = place - node->getPosition();
        const bool isCastle = node->getTag() == FUN_BUILD_MAIN_CITY_ID;
        // Relative to the building's foot, and reaching 40 below it to take in the caption. Houses
        // are 172 wide but stand 170 apart, so neighbours overlap by 2, and there the earlier node
        // wins.
        const Rect area = isCastle ? Rect{-280, -40, 560, 480} : Rect{-86, -40, 172, 180};
        if (area.contains(off)) return node->getTag();
    }
    return 0;
}

void CityBuildings::point(int buildingId) const {
    constexpr float kTime = 0.35f;
    auto arrow = Sprite::create("arrow_down.png");
    arrow->setScale(2);
    const Vec2 at = placeOf(buildingId) + Vec2{0, 150};
    arrow->setPosition(at);
    // Makes a new down and up movement at each call, 0.7 seconds long. Four of them take 2.8
    // seconds, after which the arrow removes itself and the caller has nothing to clean up.
    const auto nod = [&] {
        return actions::sequence({actions::moveTo(kTime, at + Vec2{0, -24}), actions::moveTo(kTime, at)});
    };
    arrow->runAction(actions::sequence({nod(), nod(), nod(), nod(), actions::removeSelf()}));
    layer_->addChild(std::move(arrow), depthAt(-10000));
}

/// The feature layer knows what keeps a building from rising further.
bool CityBuildings::isLocked(const Dictionary& building) const {
    // The answer comes back in the same dictionary that goes out with the event, so `isNeedUnlock`
    // can be read only afterwards.
    host_.fireEvent("isGloryNeedUnlock", building);
    return building.boolean("isNeedUnlock");
}

bool CityBuildings::closeMenu() {
    const NodePtr menu = menu_.lock();
    // The layer keeps the menu alive and `menu_` only watches it. A menu that something else still
    // holds but that has left the layer counts as closed, and the result tells whether one was
    // really taken away.
    if (!menu || !menu->getParent()) return false;
    menu->removeFromParent();
    return true;
}

void CityBuildings::openMenu(int buildingId, float scale) {
    closeMenu();
    const HostRef building = HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", buildingId);
    // An unknown building leaves no menu open, since the previous one has been closed already.
    if (!building) return;
    const std::string name = host_.text(building.get<std::string>("name"));
    const int level = building.get<int>("level"), stars = building.get<int>("starNum");
    auto menu = std::make_shared<PlaceMenu>();
    menu->setTitle(name);
    std::string detail = host_.text("host_level") + std::to_string(level);
    if (stars > 0) detail += "   " + host_.text("host_stars") + std::to_string(stars);
    menu->setDetail(detail);

    std::vector<PlaceMenu::Entry> entries;
    const Dictionary locked{{"uuid", building.get("uuid")}};
    const bool isShut = isLocked(locked);
    if (isShut) {
        constexpr int kFirstBuilding = 1000, kByDeeds = 1, kByBuildings = 2;
        // Text that does not start with a number gives 0 and so counts as deeds, as does
        // everything up to 1000; from 1001 on it is buildings.
        const int first =
            static_cast<int>(std::strtol(building.get<std::string>("gloryUnlockType").c_str(), nullptr, 10));
        // Goes in before the offers, so that a full list of offers cannot push it out of the
        // slots.
        entries.push_back(
            {"host_unlock", "city_icon_lock.png",
             [this, locked, kind = first > kFirstBuilding ? kByBuildings : kByDeeds] {
                 closeMenu();
                 host_.fireEvent("openGlory6UnlockView", Dictionary{{"uuid", locked["uuid"]}, {"unlockType", kind}});
             }});
    }
    // Offers belong to the type, so all buildings of one type share them, while the id handed on
    // when one is chosen is that of the single building.
    for (const Dictionary& offer : offersAt(host_, std::to_string(buildingId / kBuildingsOfType))) {
        if (entries.size() == PlaceMenu::kSlots) break;
        // What is locked rises no further.
        if (isShut && offer.text("event") == "open_UpstarView") continue;
        // Offer and id are captured by copy because this runs on a tap, long after `openMenu` has
        // returned. `this` is captured as a plain pointer, so the object has to outlive the menu.
        entries.push_back({offer.text("text"), offer.text("icon"), [this, offer, buildingId] {
                               closeMenu();
                               const Dictionary data = openOffer(host_, offer, std::to_string(buildingId));
                               // Some features only fill a screen of the host's.
                               if (const auto page = data[offer.text("page")].as<Node>())
                                   showPage(host_, host_.text(offer.text("text")), page);
                           }});
    }
    // The details only fill a slot that is left over; with as many entries as slots they are
    // dropped.
    if (entries.size() < PlaceMenu::kSlots) {
        entries.push_back({"host_details", "city_icon_info.png", [this, name, detail] {
                               closeMenu();
                               HostRef::named("YesNoDialog").call("showYesDialog", name + "\n" + detail);
                           }});
    }
    menu->setEntries(entries);
    // Needs a level from 1 to one below the highest: with a `MaxBuildLv` of 30, levels 1 to 29 get
    // the star.
    if (host_.hasSampleData() && level > 0 && level < host_.object("GlobalData")->data.integer("MaxBuildLv")) {
        const auto askToRaise = [this, buildingId] {
            closeMenu();
            HostRef::named("FunBuildController").call("askToRaise", std::to_string(buildingId));
        };
        menu->setStar(askToRaise, "tile_icon_hammer.png");
    }
    menu->setScale(scale);
    menu->setPosition(placeOf(buildingId) + Vec2{0, 60});
    // Has to come before the pointer is moved into the layer below, as `menu` is empty after that.
    menu_ = menu;
    menu->setName(kPlaceMenu);
    layer_->addChild(std::move(menu), depthAt(-10000));
}
