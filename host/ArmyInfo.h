// The player's troops and traps, one record a kind.
#pragma once

#include <cstdint>
#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"

class ArmyInfo : public HostRef {
public:
    using HostRef::HostRef;

    std::string armyId() const { return get<std::string>("armyId"); }
    /// False for traps.
    bool isArmy() const { return get<bool>("isArmy"); }
    /// At home, and away on marches.
    std::int64_t free() const { return get<int>("free"); }
    void setFree(std::int64_t count) const { set("free", count); }
    std::int64_t march() const { return get<int>("march"); }
    /// In training, and when that ends; 0 when nobody is.
    void setTrain(std::int64_t count) const { set("train", count); }
    void setFinishTime(double seconds) const { set("finishTime", seconds); }
    /// Takes both from a reply.
    void setFinishiTime(const Dictionary& reply) const { call("setFinishiTime", reply); }
    /// Wounded ones, of an entry of `treatList`.
    std::int64_t dead() const { return get<int>("dead"); }
    void setDead(std::int64_t count) const { set("dead", count); }
    /// Counted from 0.
    int armyLevel() const { return get<int>("armyLevel"); }
    /// Food for one soldier.
    double upkeep() const { return get<double>("upkeep"); }
    double power() const { return get<double>("power"); }
    double attack() const { return get<double>("attack"); }
    double defence() const { return get<double>("defence"); }
    double health() const { return get<double>("health"); }
    double speed() const { return get<double>("speed"); }
    /// In tenths.
    double range() const { return get<double>("range"); }
    /// 1 to 8, two for each of infantry, cavalry, archers and siege engines.
    int armType() const { return get<int>("armType"); }

    // What training one takes, and the level of its building that it needs.
    double food() const { return get<double>("food"); }
    double wood() const { return get<double>("wood"); }
    double iron() const { return get<double>("iron"); }
    double stone() const { return get<double>("stone"); }
    /// In hundredths of the item.
    double fine_iron() const { return get<double>("fine_iron"); }
    double seconds() const { return get<double>("time"); }
    int unlockLevel() const { return get<int>("unlockLevel"); }
    /// The research that it needs and its level, with ";" between them; empty for none.
    std::string science() const { return get<std::string>("science"); }
    /// What a cure takes of that, in percent.
    double weak_res() const { return get<double>("weak_res"); }
    double weak_time() const { return get<double>("weak_time"); }

    std::string getName() const { return call<std::string>("getName"); }
    std::string getBodyIcon() const { return call<std::string>("getBodyIcon"); }
    std::string getHeadIcon() const { return call<std::string>("getHeadIcon"); }
    /// The configuration row that describes it.
    std::string getRealItemId() const { return call<std::string>("getRealItemId"); }
    /// A kind of the new army.
    bool isNewArms() const { return call<bool>("isNewArms"); }
    /// Type of the building that makes it; empty when there is none.
    std::string getBuildId() const { return call<std::string>("getBuildId"); }

    /// Icon of a special attribute, without its ending; empty when this kind lacks the attribute.
    std::string getAttrIcon(int attribute) const { return call<std::string>("getAttrIcon", attribute); }
    /// Text ids of an attribute.
    struct Attribute {
        std::string title;
        std::string description;
    };
    Attribute getAttrDesc(int attribute) const {
        const Array texts = filled("getAttrDesc", attribute);
        return {texts[0].text(), texts[1].text()};
    }
    /// An attribute's level at a number of stars, and the level after it: "0" at the top, empty when there is none.
    std::string getLvInfo(int attribute, int stars) const { return filled("getLvInfo", attribute, stars)[0].text(); }
    std::string getNextLvInfo(int attribute, int stars) const {
        return filled("getNextLvInfo", attribute, stars)[0].text();
    }

    /// Every kind of the player, by id: troops, traps and wounded.
    static Dictionary armyList() { return host().get<Dictionary>("armyList"); }
    static Dictionary fortList() { return host().get<Dictionary>("fortList"); }
    static Dictionary treatList() { return host().get<Dictionary>("treatList"); }
    /// Empty for a kind that the host does not know.
    static ArmyInfo byId(const ItemId& id) { return host().call<ArmyInfo>("getArmyInfoById", id.text()); }
    /// The building level from which the skill of the stars is shown.
    static double soldierskillStar() { return host().get<double>("soldierskillStar"); }
    /// March formations are available.
    static bool hasFormations() {
        constexpr int kOn = 2;
        return host().get<int>("march_formation_switch") == kOn;
    }

private:
    static HostRef host() { return HostRef::named("GlobalData"); }

    /// The host fills a list that it is given; a plain record answers with its list.
    template <class... Args>
    Array filled(std::string_view operation, const Args&... arguments) const {
        Array list;
        const Value answer = call(operation, arguments..., list);
        if (!list.empty()) return list;
        return answer.isArray() ? answer.array() : Array{answer};
    }
};
