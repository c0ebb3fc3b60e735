// `ArmyController`: everything about troops follows from `armyList` and `fortList` of `GlobalData`.
#include <algorithm>
#include <cmath>
#include <string>

#include "CommonLib/Format.h"
#include "engine/Fit.h"
#include "engine/Sprite.h"
#include "game/NewDragon/DragonManager.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "host/ArmyController.h"
#include "host/ArmyInfo.h"
#include "host/BuildingType.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

// Answers questions about troops from the lists of `GlobalData`, which are walked anew for a
// total, so no sum has to be kept in step with them. Beside the class stand the soldier's icon and
// the answers to server requests: dismissing writes straight into those same lists, so the next
// total already shows it. A march, in contrast, is told from a copy that gets its hero and dragon
// added.
class Troops : public LocalObject {
public:
    explicit Troops(LocalHost& host) : LocalObject("ArmyController"), host_(host) {
        offer("getTotalFree",
              [this] { return total("armyList", [](const Dictionary& kind) { return kind.number("free"); }); });
        offer("getTotalArmyMan", [this] { return total("armyList", soldiers); });
        offer("getTotalFortNum", [this] { return total("fortList", soldiers); });
        offer("getTotalDead",
              [this] { return total("treatList", [](const Dictionary& kind) { return kind.number("dead"); }); });
        offer("getTotalUpKeep", &Troops::upkeep);
        // The wounded lie in the hospital.
        offer("getMaxNumByType", [this](int kind) {
            const Value asked[] = {kind};
            // Only the wounded are worked out here, from `para1` of the hospital; other kinds are
            // passed on to `answer` under the same name.
            if (kind != ArmyController::TREAT_ARMY) return answer("getMaxNumByType", asked).number();
            return FunBuildController::getFunbuildForLua(FunBuildController::getMaxLvBuildByType(FUN_BUILD_HOSPITAL))
                .get<double>("para1");
        });
        offer("getLoad", [](const Value& info) { return HostRef(info).get<double>("load"); });
        offer("getStarlvById", [](const Value& id) {
            // The way leads from the soldier to the type of building that trains him, and from
            // there to the stars of that building.
            const int building = Value(ArmyInfo::byId(id.text()).getBuildId()).integer();
            return FunBuildController::getFunbuildForLua(FunBuildController::getMaxLvBuildByType(building)).starNum();
        });
        offer("getCreateSoldierIds", [](const std::string& openArms) {
            Array ids;
            for (const std::string& id : CCCommonUtilsForLua::splitString(openArms, ";")) ids.add(id);
            return ids;
        });
    }

private:
    /// What all troops eat in an hour; the feature layer knows what its new army eats.
    double upkeep() const {
        constexpr int kLessFood = 64;
        const double less = HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kLessFood);
        const double food = total("armyList", [](const Dictionary& kind) {
            // New arms count as 0 here because their food comes with the event below; otherwise
            // they would eat twice.
            return kind.boolean("isNewArms") ? 0 : soldiers(kind) * kind.number("upkeep");
        });
        const Dictionary newArmy;
        // The listener writes its sum into the dictionary that is handed over, so it has to be
        // read after the event.
        host_.fireEvent("glory6GetNewArmsTotalUpkeep", newArmy);
        // The effect is a percentage to take off: 20 leaves 80 percent of the food. From 100 on
        // nothing is left, and the maximum keeps the share from turning negative. The new army's
        // food is added without this cut.
        return portion(food, std::max(0.0, 100 - less)) + newArmy.number("totalUpkeep");
    }

    // Those at home and those on the march both belong to the player: 300 free and 200 marching
    // make 500.
    static double soldiers(const Dictionary& kind) { return kind.number("free") + kind.number("march"); }

    // Adds up what `count` says of each kind in the named list of `GlobalData`.
    template <class Count>
    double total(std::string_view list, const Count& count) const {
        double sum = 0;
        for (const auto& [id, kind] : host_.object("GlobalData")->data.dictionary(list).records()) sum += count(kind);
        return sum;
    }

    LocalHost& host_;
};

// The origin of the node is the middle of the picture. Graying touches the soldier only, and the
// stars keep their colour.
NodePtr soldierIcon(const std::string& picture, float size, const Value&, bool, int stars, bool isGray) {
    constexpr float kStar = 0.16F;
    auto icon = Node::create();
    const auto soldier = Sprite::create(picture);
    fitInto(*soldier, size);
    soldier->setGray(isGray);
    icon->addChild(soldier);
    for (int i = 0; i < stars; ++i) {
        const auto star = Sprite::create("hero_star.png");
        fitInto(*star, size * kStar);
        // The row of stars is centred whatever their number. At size 100 they stand 16 apart:
        // three at -16, 0 and 16, two at -8 and 8, all at height -42.
        star->setPosition((static_cast<float>(i) - static_cast<float>(stars - 1) / 2) * size * kStar, -size * 0.42F);
        icon->addChild(star);
    }
    return icon;
}

/// What is left of a kind when some are sent away. Their power goes with them.
Value dismiss(LocalHost& host, std::string_view list, const char* power, const Dictionary& params) {
    const std::string id = params.text("id");
    // Not a copy: what is set on `kind` below changes the list in `GlobalData`.
    Dictionary kind = host.object("GlobalData")->data.dictionary(list).dictionary(id);
    // Only troops at home can go. With 50 free, a request for 80 takes 50 and one for -5 takes
    // none.
    const int gone = std::clamp(params.integer("num"), 0, kind.integer("free"));
    Dictionary player = host.player().record();
    // The loss is rounded down to a whole number: 3 troops of power 1.5 cost 4, not 4.5. The
    // player's power stops at 0.
    player.set(power, std::max(0.0, player.number(power) - std::floor(gone * kind.number("power"))));
    // At once: others of them may be home by the time the answer arrives.
    kind.set("free", kind.integer("free") - gone);
    return Dictionary{{"id", id}};
}

/// A march as others are told of it: with its first hero and its dragon.
Value marchOf(LocalHost& host, const std::string& uuid) {
    // Copied, because the fields added below would otherwise end up in the host's own march.
    Dictionary march = host.object("WorldController")->data.dictionary("m_marchInfo").dictionary(uuid).copy();
    const std::string heroes = march.text("heroes");
    if (!heroes.empty()) {
        // Of "a;b" this takes "a". Without a semicolon `find` gives `npos`, and the whole text is
        // the first hero.
        const std::string first = heroes.substr(0, heroes.find(';'));
        const EmpireHeroPtr hero = EmpireHeroManager::getInstance().getHeroInfoById(first);
        // A hero that the manager doesn't know is still told, with level 1.
        march.set("newGeneral", Dictionary{{"generalId", first}, {"level", hero ? hero->level : 1}});
    }
    if (const DragonInfo* dragon = DragonManager::getInstance().getDragonInfoByUuid(march.text("dragon")))
        march.set("petDragon", Dictionary{{"itemId", dragon->itemId}, {"friendShip", dragon->friendly}});
    return march;
}

}  // namespace

static void addTroops(LocalHost& host) {
    host.add(std::make_shared<Troops>(host));
    auto icons = std::make_shared<LocalObject>("SoldierIconCell");
    icons->offer("create", soldierIcon);
    host.add(icons);
    auto buildings = std::make_shared<LocalObject>("FunBuildInfo");
    // The row itself serves as the object, so its fields are read directly.
    buildings->offer("create", [](const Dictionary& row) { return row; });
    host.add(buildings);
}

static const LocalPart part(addTroops);
static const ServerPart answers{
    {"army.fire",
     [](LocalHost& host, const Dictionary& params) { return dismiss(host, "armyList", "armyPower", params); }},
    {"fort.destory",
     [](LocalHost& host, const Dictionary& params) { return dismiss(host, "fortList", "fortPower", params); }},
    {"world.get.march", &marchOf, "uuid"}};
