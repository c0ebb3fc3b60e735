#include "local/CityBuildings.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <optional>
#include <set>

#include "engine/Fit.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "host/BuildingType.h"
#include "host/ImperialData.h"
#include "local/CityArt.h"
#include "local/CityOffers.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/PlaceMenu.h"
#include "local/SpeedUps.h"
#include "local/server/Queues.h"

namespace {

constexpr int kBuildingsOfType = 1000;
constexpr float kApart = 190;

struct Site {
    int type;
    Vec2 at;
    const char* sign;
    /// None: the sign itself is what stands there.
    std::optional<Color3> roof;
};
/// Along the street below the castle and to its right. Further buildings of a type stand below the first.
constexpr Site kSites[] = {
    {FUN_BUILD_FORT, {415, 560}, "city_icon_wall.png", Color3{137, 132, 140}},
    {FUN_BUILD_BARRACK, {585, 560}, "city_icon_army.png", Color3{187, 72, 57}},
    {FUN_BUILD_HOSPITAL, {755, 560}, "city_icon_hospital.png", Color3{255, 255, 255}},
    {FUN_BUILD_FORGE, {925, 560}, "city_icon_hammer.png", Color3{115, 105, 115}},
    {434000, {1095, 560}, "city_icon_lock.png", Color3{97, 90, 105}},
    {FUN_BUILD_WORKSHOP, {230, 370}, "city_icon_star.png", Color3{92, 120, 115}},
    {FUN_BUILD_BARRACK1, {1010, 850}, "soldier_infantry.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK2, {1200, 865}, "soldier_cavalry.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK3, {1390, 880}, "soldier_archers.png", Color3{187, 72, 57}},
    {FUN_BUILD_BARRACK4, {1580, 895}, "soldier_siege.png", Color3{187, 72, 57}},
    {FUN_BUILD_WOOD, {1300, 580}, "quest_Sawmill_icon1.png", {}},
    {FUN_BUILD_FOOD, {1490, 595}, "quest_Farm_icon1.png", {}},
    {FUN_BUILD_IRON, {1680, 610}, "quest_Iron Mine_icon1.png", {}},
    {FUN_BUILD_STONE, {1870, 625}, "quest_Mithril Mine_icon1.png", {}},
    {401000, {40, 370}, "icon_task.png", Color3{167, 110, 60}},
    {404000, {-340, 750}, "ui_gold.png", Color3{220, 165, 65}},
    {FUN_BUILD_SACRIFICE, {230, 180}, "The-fountain_tupian.png", Color3{72, 132, 190}},
    {FUN_BUILD_SCIENCE, {230, 560}, "city_icon_book.png", Color3{82, 120, 187}},
    {FUN_BUILD_HEROHALL, {40, 560}, "city_icon_hero.png", Color3{220, 165, 65}},
    {FUN_BUILD_NEWARMY, {585, 370}, "city_icon_banner.png", Color3{220, 165, 65}},
    {FUN_BUILD_NEWARMY_CURE, {755, 370}, "city_icon_hospital.png", Color3{220, 165, 65}},
    {FUN_BUILD_NEWARMY_IMPROVE, {925, 370}, "city_icon_hammer.png", Color3{220, 165, 65}},
    {443000, {1095, 370}, "city_icon_banner.png", Color3{150, 75, 162}},
    {455000, {415, 370}, "icon_dragon_ember.png", Color3{210, 75, 45}},
    {417000, {-340, 560}, "tile_icon_scout.png", Color3{137, 132, 140}},
    {408000, {-150, 560}, "city_icon_flag.png", Color3{120, 90, 165}},
    {431000, {-150, 750}, "city_icon_helmet.png", Color3{120, 90, 165}},
    // The market: its carts stand in the stable.
    {FUN_BUILD_STABLE, {20, 800}, "icon_market.png", {}},
    {FUN_BUILD_HIGHTECH, {-340, 370}, "icon_star_tower.png", Color3{72, 82, 160}},
    {453000, {40, 560}, "city_icon_hero.png", Color3{220, 165, 65}},
    {SPE_BUILD_PRESTIGE / kBuildingsOfType, {-150, 560}, "city_icon_banner.png", Color3{71, 168, 237}},
};
constexpr Site kOther{0, {160, 360}, "city_icon_castle.png", Color3{150, 77, 67}};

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

NodePtr captionOf(const std::string& text) {
    auto label = Label::create(text, 22);
    label->setColor({255, 244, 220});
    constexpr float kWidest = 156;
    if (label->getContentSize().width > kWidest) {
        label->setDimensions({kWidest, 30});
        label->setShrinkToFit(true);
    }
    auto strip = Scale9Sprite::create("caption_panel.png", {label->getContentSize().width + 20, 30});
    label->setPosition(strip->getContentSize().width / 2, 15);
    strip->addChild(std::move(label));
    return strip;
}

void addCaption(LocalHost& host, Node& to, const Dictionary& building) {
    std::string text = host.text(building.text("name"));
    if (const int level = building.integer("level")) text += "  " + std::to_string(level);
    const NodePtr caption = captionOf(text);
    caption->setPosition(0, -22);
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
    addSign(*inside, picture.c_str(), isBody ? 2 * side : side, {side / 2, isBody ? 0 : side / 2});
    frame->addChild(std::move(inside));
    to.addChild(std::move(frame));
}

void addHero(const LocalHost& host, Node& to, const std::string& hero, Vec2 at) {
    if (!hero.empty())
        addPortrait(to, host.ask("getHeroInfoById", {hero}).dictionary().text("icon") + ".png", false, 54, at);
}

}  // namespace

Vec2 CityBuildings::placeOf(int buildingId) {
    const int type = buildingId / kBuildingsOfType, number = buildingId % kBuildingsOfType;
    if (type == FUN_BUILD_MAIN) return cityArt::kCastle + Vec2{0, -220};
    const Site& site = siteOf(type);
    constexpr int kMost = 4;
    if (number > kMost) return site.at;
    // What has no place of its own is looked for at the edge of the town.
    return &site == &kOther ? site.at : site.at + Vec2{0, -kApart * static_cast<float>(std::clamp(number - 1, 0, 3))};
}

bool CityBuildings::isTaken(Vec2 at) {
    return std::any_of(std::begin(kSites), std::end(kSites), [&](const Site& site) {
        const Vec2 off = at - site.at;
        return std::fabs(off.x) < 150 && off.y > -kApart - 70 && off.y < 160;
    });
}

void CityBuildings::refresh() {
    const Dictionary known = host_.object("GlobalData")->data.dictionary("imperialInfo");
    std::string now = official_;
    for (const auto& [id, building] : known)
        now += id + ":" + building.dictionary().text("level") + heroAt(host_, id) + " ";
    if (now == built_) return;
    built_ = now;
    for (const NodePtr& node : nodes_) node->removeFromParent();
    nodes_.clear();
    for (const auto& [name, record] : known) {
        const int id = Value(name).integer(), type = id / kBuildingsOfType;
        const Dictionary building = record.dictionary();
        if (building.text("name").empty()) continue;
        NodePtr node = Node::create();
        node->setName("building_" + name);
        node->setTag(id);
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
    for (const NodePtr& clock : clocks_) clock->removeFromParent();
    clocks_.clear();
    std::set<int> shown;
    for (const Dictionary& queue : host_.queues().all()) {
        const int qid = queue.integer("qid"), building = placeOfWork(queue);
        if (building == 0 || !host_.queues().isWorking(qid) || !shown.insert(building).second) continue;
        const std::string left = HostRef::named("CCCommonUtilsForLua")
                                     .call<std::string>("timeLeftToCountDown", host_.queues().secondsLeft(qid));
        NodePtr clock = captionOf(left);
        clock->setName("work_" + std::to_string(building));
        const bool isCastle = building == FUN_BUILD_MAIN_CITY_ID;
        const Vec2 at = placeOf(building) + Vec2{0, isCastle ? kBelowCastle : kOnRoof};
        clock->setPosition(at);
        layer_->addChild(clock, depthAt(placeOf(building).y) + 1);
        clocks_.push_back(std::move(clock));
    }
}

void CityBuildings::askForOfficial() {
    const Dictionary asked;
    host_.fireEvent("get_FristAppointImg", asked);
    const auto portrait = asked["img"].as<Sprite>();
    official_ = portrait ? portrait->getFrame()->name : "";
}

int CityBuildings::at(Vec2 place) const {
    for (const NodePtr& node : nodes_) {
        const Vec2 off = place - node->getPosition();
        const bool isCastle = node->getTag() == FUN_BUILD_MAIN_CITY_ID;
        const Rect area = isCastle ? Rect{-280, -40, 560, 480} : Rect{-86, -40, 172, 180};
        if (area.contains(off)) return node->getTag();
    }
    return 0;
}

void CityBuildings::point(int buildingId) const {
    constexpr float kTime = 0.35f;
    auto arrow = Sprite::create("arrow_down.png");
    arrow->setScale(2);
    const Vec2 at = placeOf(buildingId) + Vec2{0, 210};
    arrow->setPosition(at);
    const auto nod = [&] {
        return actions::sequence({actions::moveTo(kTime, at + Vec2{0, -24}), actions::moveTo(kTime, at)});
    };
    arrow->runAction(actions::sequence({nod(), nod(), nod(), nod(), actions::removeSelf()}));
    layer_->addChild(std::move(arrow), depthAt(-10000));
}

/// The feature layer knows what keeps a building from rising further.
bool CityBuildings::isLocked(const Dictionary& building) const {
    host_.fireEvent("isGloryNeedUnlock", building);
    return building.boolean("isNeedUnlock");
}

bool CityBuildings::closeMenu() {
    const NodePtr menu = menu_.lock();
    if (!menu || !menu->getParent()) return false;
    menu->removeFromParent();
    return true;
}

void CityBuildings::openMenu(int buildingId, float scale) {
    closeMenu();
    const HostRef building = HostRef::named("FunBuildController").call<HostRef>("getFunbuildForLua", buildingId);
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
        const int first =
            static_cast<int>(std::strtol(building.get<std::string>("gloryUnlockType").c_str(), nullptr, 10));
        entries.push_back(
            {host_.text("host_unlock"), "city_icon_lock.png",
             [this, locked, kind = first > kFirstBuilding ? kByBuildings : kByDeeds] {
                 closeMenu();
                 host_.fireEvent("openGlory6UnlockView", Dictionary{{"uuid", locked["uuid"]}, {"unlockType", kind}});
             }});
    }
    for (const Dictionary& offer : offersAt(host_, std::to_string(buildingId / kBuildingsOfType))) {
        if (entries.size() == PlaceMenu::kSlots) break;
        // What is locked rises no further.
        if (isShut && offer.text("event") == "open_UpstarView") continue;
        entries.push_back({host_.text(offer.text("text")), offer.text("icon"), [this, offer, buildingId] {
                               closeMenu();
                               const Dictionary data = openOffer(host_, offer, std::to_string(buildingId));
                               // Some features only fill a screen of the host's.
                               if (const auto page = data[offer.text("page")].as<Node>())
                                   showPage(host_, host_.text(offer.text("text")), page);
                           }});
    }
    if (entries.size() < PlaceMenu::kSlots) {
        entries.push_back({host_.text("host_details"), "city_icon_info.png", [this, name, detail] {
                               closeMenu();
                               HostRef::named("YesNoDialog").call("showYesDialog", name + "\n" + detail);
                           }});
    }
    menu->setEntries(entries);
    if (host_.hasSampleData() && level > 0 && level < host_.object("GlobalData")->data.integer("MaxBuildLv")) {
        const auto askToRaise = [this, buildingId] {
            closeMenu();
            HostRef::named("FunBuildController").call("askToRaise", std::to_string(buildingId));
        };
        menu->setStar(askToRaise, "tile_icon_hammer.png");
    }
    menu->setScale(scale);
    menu->setPosition(placeOf(buildingId) + Vec2{0, 60});
    menu_ = menu;
    layer_->addChild(std::move(menu), depthAt(-10000));
}
