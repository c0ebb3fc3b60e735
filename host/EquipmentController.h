// Equipment as the host knows it.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Geometry.h"
#include "host/HostObject.h"
#include "host/ItemId.h"

class EquipInfo : public HostRef {
public:
    using HostRef::HostRef;
    /// Text ids.
    std::string getName() const { return call<std::string>("getName"); }
    std::string getDes() const { return call<std::string>("getDes"); }

    // A piece that the player has.
    std::string getEquipId() const { return call<std::string>("getEquipId"); }
    /// Quality, 0 to 5.
    int getColor() const { return call<int>("getColor"); }
    /// The level that a hero needs to wear it.
    int getLevel() const { return call<int>("getLevel"); }
    /// Text ids of its attribute lines, by line number from "1" to "9".
    Dictionary showDias() const { return get<Dictionary>("showDias"); }
    /// What a definition's lines are worth, by the same numbers.
    Dictionary values() const { return get<Dictionary>("values"); }
    std::string getBuffStr(int line) const { return call<std::string>("getBuffStr", line); }
    /// Only heroes wear it.
    bool isHeroEquip() const { return call<bool>("isHeroEquip"); }
    bool getBeOn() const { return call<bool>("getBeOn"); }
    void setBeOn(bool isOn) const { call("setBeOn", isOn); }
    void setHeroId(std::string_view heroId) const { call("setHeroId", heroId); }
    /// The hero who wears it; empty or "0" for the lord.
    std::string getHeroId() const { return call<std::string>("getHeroId"); }
    /// 1 for pieces that heroes are not offered.
    int getUniversal() const { return call<int>("getUniversal"); }
    /// "no" for pieces that are shown last.
    std::string getShowType() const { return call<std::string>("getShowType"); }
    double getEffectValueByNum(int effect) const { return call<double>("getEffectValueByNum", effect); }
    /// What it counts for when suits are rated.
    double getWeight() const { return call<double>("getWeight"); }
    bool isSuitEquip() const { return call<bool>("isSuitEquip"); }
    int getSuitId() const { return call<int>("getSuitId"); }
    std::string getUuid() const { return call<std::string>("getUuid"); }

    // How it is forged.
    /// 0 counts as 1; 2 takes no drawing.
    int getType() const { return call<int>("getType"); }
    /// The kind of resource and its amount, separated by ";".
    std::string getCost() const { return call<std::string>("getCost"); }
    /// In seconds.
    double getTime() const { return call<double>("getTime"); }
    /// Above 0 when it consumes another piece.
    int getCostLv() const { return call<int>("getCostLv"); }
    /// The piece that has to be owned before this one can be bought; 0 for none.
    int getPrv_level() const { return call<int>("getPrv_level"); }
    /// Ids of its materials in the order of their slots, and how many of each it takes.
    Array mateVec() const { return get<Array>("mateVec"); }
    Dictionary mateMap() const { return get<Dictionary>("mateMap"); }
};

/// What a suit gives for a number of its pieces worn together.
class SuitBuffInfo : public HostRef {
public:
    using HostRef::HostRef;
    bool isAppliedToHero(std::string_view heroId) const { return call<bool>("isAppliedToHero", heroId); }
    double getEffectValueByNum(int effect) const { return call<double>("getEffectValueByNum", effect); }
};

class SuitInfo : public HostRef {
public:
    using HostRef::HostRef;
    /// Empty when that many pieces bring nothing of their own.
    SuitBuffInfo getSuitBuffInfoByNeedCnt(int pieces) const {
        return call<SuitBuffInfo>("getSuitBuffInfoByNeedCnt", pieces);
    }
    int getSuitGroupId() const { return call<int>("getSuitGroupId"); }
};

/// Pieces of a suit that are forged from the same materials.
class EquipGroupInfo : public HostRef {
public:
    using HostRef::HostRef;
    bool isMaterialCntOkToForge() const { return call<bool>("isMaterialCntOkToForge"); }
    bool isResourceCntOkToForge() const { return call<bool>("isResourceCntOkToForge"); }
    int getLevel() const { return call<int>("getLevel"); }
    std::string getEquipId() const { return call<std::string>("getEquipId"); }
    /// Ids of the materials and how many of each it takes.
    Dictionary mateMap() const { return get<Dictionary>("mateMap"); }
};

namespace host {

/// Features use the class of this name in game/controller, which adds to it.
class EquipmentController {
public:
    /// Empty for an id that the host does not know.
    static EquipInfo getEquipInfoById(const ItemId& id) {
        return object().call<EquipInfo>("getEquipInfoById", id.number());
    }
    /// In which a quality's name is written.
    static Color3 getEquipShowColor(int quality) {
        const auto rgb = object().call<Array>("getEquipShowColor", quality);
        const auto part = [&](std::size_t i) { return static_cast<std::uint8_t>(rgb[i].integer(255)); };
        return {part(0), part(1), part(2)};
    }
    /// A piece that the player has; empty for an unknown uuid.
    static EquipInfo getMyEquipInfoByUuid(std::string_view uuid) {
        return object().call<EquipInfo>("getMyEquipInfoByUuid", uuid);
    }
    /// The uuid of what a hero wears in a site, 0 to 5; empty for nothing.
    static std::string FindOnEquipBySite(int site, std::string_view heroId) {
        return object().call<std::string>("FindOnEquipBySite", site, heroId);
    }
    /// The uuid of one that the player has; empty for none.
    static std::string IsHaveEquipById(const ItemId& equipId) {
        return object().call<std::string>("IsHaveEquipById", equipId);
    }
    /// Sells every piece of crystal gear of this one's colour. The host posts "equip.bag.show.des" when it is answered.
    static void startSellLongEquipment(std::string_view uuid) { object().call("startSellLongEquipment", uuid); }
    /// Uuids of the player's pieces for a site.
    static Array FindEquipmentsByType(int site) { return object().call<Array>("FindEquipmentsByType", site); }
    /// The host posts "equip.puton.msg" when it is done. `replaced` is what the hero wears there now, or empty.
    static void startPutOnEquipment(std::string_view uuid, std::string_view replaced, std::string_view heroId) {
        object().call("startPutOnEquipment", uuid, replaced, heroId);
    }
    /// The host posts "equip.takeoff.msg" when it is done.
    static void startTakeOffEquipment(std::string_view uuid, std::string_view heroId) {
        object().call("startTakeOffEquipment", uuid, heroId);
    }
    /// Pieces that a reply brings, each with its "itemId".
    static void addEquip(const Array& pieces) { object().call("addEquip", pieces); }
    static SuitInfo getSuitInfoById(int suitId) { return object().call<SuitInfo>("getSuitInfoById", suitId); }
    /// Empty for a group that the host does not know.
    static EquipGroupInfo getBaseEquipmentInfoByGroupId(int groupId) {
        return object().call<EquipGroupInfo>("getBaseEquipmentInfoByGroupId", groupId);
    }
    /// The multiplier from which a prayer for steel is told in the forge.
    static int smithy_history_pary() { return object().get<int>("smithy_history_pary"); }
    /// Adds a line to what scrolls in the forge: its fields are joined by "|".
    static void insertScrollInfo(std::string_view line) { object().call("insertScrollInfo", line, true); }
    /// The group that is being forged; 0 for none.
    static int getCurForgingGroupId() { return object().call<int>("getCurForgingGroupId"); }
    /// Every piece that the player has.
    static std::vector<EquipInfo> dumpMyEquipsForLua() {
        std::vector<EquipInfo> pieces;
        object().call("dumpMyEquipsForLua",
                      callback(std::function([&pieces](EquipInfo piece) { pieces.push_back(std::move(piece)); })));
        return pieces;
    }
    static void deleteMyEquipment(std::string_view uuid) { object().call("deleteMyEquipment", uuid); }

    /// What is laid into it. A material's entry is the id of the chosen variant, or the count of one that is chosen by count.
    struct Forging {
        std::string consumedUuid = {};
        std::string itemId = {};
        std::vector<std::string> materials = {};
        int gold = 0;
        int rate = 1;
        std::optional<int> stoneId = {};
        /// How long the player drew in the drawing game, in milliseconds.
        double drawTime = 0;
        std::optional<int> drawingId = {};
        bool operator==(const Forging&) const = default;
    };
    /// The host posts "equip.create.end", and "equip.draw.end" for one that comes from the drawing game.
    static void startCreateEquipment(const Forging& forging) {
        Array materials;
        for (const std::string& material : forging.materials) materials.add(material);
        object().call("startCreateEquipment", forging.consumedUuid, forging.itemId, materials, forging.gold,
                      forging.rate, forging.stoneId, forging.drawTime, forging.drawingId);
    }
    /// The chances of the six colours in percent, white first.
    static Array NewMakeEquipmentPro(std::string_view consumedUuid, const Array& chosen, const Array& counts,
                                     int stoneId, bool isUuid) {
        return object().call<Array>("NewMakeEquipmentPro", consumedUuid, consumedUuid, chosen, counts,
                                    std::to_string(stoneId), isUuid);
    }
    /// The name of a family of materials; empty when it has none.
    static std::string GetMateNameById(const ItemId& familyId) {
        return object().call<std::string>("GetMateNameById", familyId);
    }
    /// Ranges of the share of a counted material, "low;high" joined by "|": the further back, the better.
    static std::string equipmentCombineK3() { return object().get<std::string>("m_equipmentCombineK3"); }
    /// What the running forging costs; empty while there is none.
    static std::string curCreateCost() { return object().get<std::string>("m_curCreateCost"); }
    /// Up to this level of the main city the player lays in every material himself.
    static int newcomersLevel() { return object().get<int>("equipMake_newTips_mLv"); }

private:
    static HostRef object() { return HostRef::named("EquipmentController"); }
};

}  // namespace host
