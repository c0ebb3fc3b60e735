// `EquipmentController`: the player's pieces are the records of `equipments`, by uuid. A record says in which "site" a
// piece is worn and answers for the rest by the names of its look-ups; who wears it is its "getHeroId".
#include <algorithm>
#include <functional>
#include <map>
#include <vector>

#include "host/Notifications.h"
#include "host/QueueType.h"
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Queues.h"
#include "local/Tables.h"
#include "local/game/Forge.h"

namespace {

// Keeps the player's equipment and answers the game's questions about it from the stored records
// and the host's configuration. A new piece becomes a record in pieceOf, gets its remaining
// look-ups when piece first hands it out, and changes wearer through wear. Putting on and taking
// off are answered later, and wear then recounts the effects of all that is worn and gives the sum
// to the host. Descriptions of what can be forged are built on demand, and an answer already
// recorded in the data comes before a built one.
class Equipment : public LocalObject {
public:
    explicit Equipment(LocalHost& host) : LocalObject("EquipmentController"), host_(host) {
        data.set("equipments", Dictionary());
        offer("getMyEquipInfoByUuid", [this](const std::string& uuid) { return piece(uuid); });
        offer("dumpMyEquipsForLua", [this](const Value& take) {
            for (const auto& [uuid, value] : data.dictionary("equipments")) take({piece(uuid)});
        });
        order("deleteMyEquipment", [this](const std::string& uuid) { data.dictionary("equipments").remove(uuid); });
        offer("getEquipInfoById", &Equipment::definition);
        offer("getBaseEquipmentInfoByGroupId", &Equipment::group);
        // A recorded answer wins. Failing that, the configuration's suit_group makes a small
        // record that holds the group alone, and an id with neither gets the empty value back.
        offer("getSuitInfoById", [this](const Value& id) -> Value {
            const Value known = data.dictionary("getSuitInfoById")[id.text()];
            const std::string family = host_.configuration().field(id.text(), "suit_group");
            return known || family.empty() ? known : Dictionary{{"getSuitGroupId", Value(family).integer()}};
        });
        // Dropping the last digit of the queue's key gives the group, so 10203 becomes 1020; group
        // goes the other way and multiplies by 10. A forging queue that isn't working is passed
        // over, and 0 means that nothing is being forged.
        offer("getCurForgingGroupId", [this] {
            for (const Dictionary& queue : host_.queues().all()) {
                if (enumNumber(queue["type"]) == TYPE_FORGE && host_.queues().isWorking(queue.integer("qid")))
                    return queue.integer("key") / 10;
            }
            return 0;
        });
        offer("GetMateNameById",
              [this](const std::string& family) { return host_.text(host_.configuration().field(family, "family")); });
        // Lists worn and unworn pieces alike. A record without a site reads as -1, so it isn't
        // mistaken for a piece of site 0.
        offer("FindEquipmentsByType", [this](int site) {
            Array found;
            for (const auto& [uuid, piece] : data.dictionary("equipments").records()) {
                if (piece.integer("site", -1) == site) found.add(uuid);
            }
            return found;
        });
        // The two look-ups differ only in whether the piece must be worn. The flag is captured by
        // value because the loop variable is gone by the time the game calls.
        for (const bool worn : {false, true}) {
            offer(worn ? "FindOnEquipmentsByLv" : "FindEquipmentsByLv",
                  [this, worn](int costLevel, const Value& level) {
                      Array found;
                      for (const auto& [uuid, piece] : data.dictionary("equipments").records()) {
                          // costLevel is what the level falls back to when the caller gives none.
                          if (piece.boolean("getBeOn") == worn && piece.integer("getLevel") == level.integer(costLevel))
                              found.add(uuid);
                      }
                      return found;
                  });
        }
        offer("FindOnEquipBySite", [this](int site, const std::string& wearer) { return wornAt(site, wearer); });
        // The new record has neither "getBeOn" nor "getUuid", so the piece starts unworn and piece
        // will complete it on first request. A uuid that is already there gets its record
        // replaced.
        order("addEquip", [this](const Array& pieces) {
            for (const Dictionary& piece : pieces.records()) {
                data.dictionary("equipments")
                    .set(piece.text("uuid"), pieceOf(piece.text("itemId"), piece.array("drawn")));
            }
        });
        order("startPutOnEquipment", [this](const std::string& uuid, const std::string&, const std::string& wearer) {
            // The arguments are references that end with this call, so the delayed answer must
            // copy them.
            host_.answerLater([=, this] {
                // The old piece has to come off first. With the order turned round, two pieces
                // would be worn at the site for a moment and wornAt could pick the new one to take
                // off. On a free site wornAt finds no uuid and wear does nothing.
                wear(wornAt(data.dictionary("equipments").dictionary(uuid).integer("site"), wearer), false, "");
                wear(uuid, true, wearer);
                // Posted after both changes, so a listener that looks at the records finds the
                // exchange complete.
                host_.postNotification(MSG_EQUIP_PUTON, uuid);
            });
        });
        order("startTakeOffEquipment", [this](const std::string& uuid) {
            host_.answerLater([=, this] {
                wear(uuid, false, "");
                host_.postNotification(MSG_EQUIP_TAKEOFF, uuid);
            });
        });
    }

private:
    // One match is enough, since startPutOnEquipment clears a wearer's site before filling it. The
    // wearer is compared as text and must be written as it was when given to wear.
    std::string wornAt(int site, const std::string& wearer) const {
        for (const auto& [uuid, piece] : data.dictionary("equipments").records()) {
            const bool isThere = piece.boolean("getBeOn") && piece.integer("site", -1) == site;
            if (isThere && piece.text("getHeroId") == wearer) return uuid;
        }
        return {};
    }
    /// A new piece with what its row names, "show1", "num1", "para1" and so on, and what was drawn for it.
    Dictionary pieceOf(const std::string& id, const Array& drawn) const {
        const Dictionary row = host_.configuration().row(id);
        Dictionary lines, values, effects{{"*", 0}};
        int count = 0;
        const auto add = [&](const Value& name, const std::string& percent, const std::string& effect) {
            const std::string line = std::to_string(++count);
            lines.set(line, name);
            values.set(line, "+" + percent + "%");
            effects.set(effect, effects.number(effect) + Value(percent).number());
        };
        // The first gap ends the list: a row with "show1", "show2" and "show4" yields two lines.
        for (int i = 1; row.has("show" + std::to_string(i)); ++i) {
            const std::string line = std::to_string(i);
            add(row["show" + line], row.text("num" + line), row.text("para" + line));
        }
        for (const Dictionary& attribute : drawn.records()) {
            add(attribute["show"], attribute.text("num"), attribute.text("para"));
        }
        return {{"site", row.integer("site")},
                {"getEquipId", id},
                {"getName", row["name"]},
                {"getDes", row["description"]},
                {"getLevel", row.integer("level")},
                {"getColor", row.integer("color")},
                {"showDias", lines},
                {"getBuffStr", values},
                {"getEffectValueByNum", effects}};
    }

    // Pieces of this site get a "getCost" in piece, and definition describes them even when they
    // list no materials.
    static constexpr int kCrystalSite = 6;

    Value piece(const std::string& uuid) const {
        const Value record = data.dictionary("equipments")[uuid];
        // "getUuid" marks a record that has been completed before, so the work below is done once
        // for a record. An unknown uuid returns the empty value.
        if (!record || record.dictionary().has("getUuid")) return record;
        Dictionary fields = record.dictionary();
        fields.set("getUuid", uuid);
        // How the growth manual counts it.
        const int worth = 10 * (std::clamp(fields.integer("getColor"), 0, 10) + 1);
        // Colour 3 is worth 40. The clamp holds the worth between 10 and 110, whatever colour the
        // record names. A weight already in the record is kept.
        if (!fields.has("getWeight")) fields.set("getWeight", worth);
        if (fields.integer("site") == kCrystalSite) fields.set("getCost", std::to_string(worth));
        if (const int suit = Value(host_.configuration().field(fields.text("getEquipId"), "suit_id")).integer()) {
            fields.set("isSuitEquip", true);
            fields.set("getSuitId", suit);
        }
        // The setters find the record by uuid when they are called, and a call without arguments
        // changes nothing. They write the field only; the effects are recounted in wear and
        // countWorn.
        for (const auto& [setter, name] : {std::pair{"setBeOn", "getBeOn"}, {"setHeroId", "getHeroId"}}) {
            fields.set(setter, Function([this, uuid, name](const Values& value) -> Value {
                           if (!value.empty()) data.dictionary("equipments").dictionary(uuid).set(name, value[0]);
                           return {};
                       }));
        }
        return record;
    }

    /// What can be forged says so in its configuration: "mate" lists its materials with their counts.
    Value definition(const std::string& id) const {
        const Value known = data.dictionary("getEquipInfoById")[id];
        const Dictionary row = host_.configuration().row(id);
        // A row that neither lists materials nor belongs to the crystal site isn't forgeable, so
        // the caller gets whatever was recorded, possibly nothing.
        if (known || (!row.has("mate") && row.integer("site") != kCrystalSite)) return known;
        Array materials;
        Dictionary counts;
        // The same materials are kept twice: the list keeps their order, the map gives the count
        // by id.
        for (const auto& [material, count] : pairsIn(row.text("mate"))) {
            materials.add(Value(material).integer());
            counts.set(material, static_cast<int>(count));
        }
        return Dictionary{{"getName", row["name"]},
                          {"getLevel", row.integer("level")},
                          {"getColor", row.integer("color")},
                          {"getType", row.integer("type", 1)},
                          {"getCost", row["cost"]},
                          {"getTime", row.number("time")},
                          {"getCostLv", row.integer("cost_lv")},
                          {"getEquipId", id},
                          {"getPrv_level", row.integer("prv_level")},
                          {"isSuitEquip", !row.text("suit_id").empty()},
                          {"getSuitId", row.integer("suit_id")},
                          {"mateVec", materials},
                          {"mateMap", counts}};
    }

    /// A group is told by its first colour, with what the player lacks for it.
    Value group(int id) const {
        const Value known = data.dictionary("getBaseEquipmentInfoByGroupId")[std::to_string(id)];
        // The product is taken in 64 bits, as an id above 214748364 times 10 no longer fits a
        // 32-bit int.
        const Value base = definition(std::to_string(std::int64_t{id} * 10));
        if (known || !base) return known;
        Dictionary group = base.dictionary();
        const Price cost = forgePrice(HostRef(base));
        // Materials are put into a price of their own, so that the two flags below can tell a
        // shortage of them from a shortage in the forging cost.
        Price materials;
        for (const auto& [material, count] : group.dictionary("mateMap"))
            materials.items.push_back({material, count.number()});
        group.set("isMaterialCntOkToForge", !host_.player().lacks(materials));
        group.set("isResourceCntOkToForge", !host_.player().lacks(cost));
        group.set("missingGold", host_.player().withGold(cost).gold);
        return group;
    }

    // An unknown uuid, or none, is ignored, which lets startPutOnEquipment pass on wornAt's result
    // unchecked.
    void wear(const std::string& uuid, bool on, const std::string& wearer) {
        if (!data.dictionary("equipments").has(uuid)) return;
        Dictionary piece = data.dictionary("equipments").dictionary(uuid);
        // Both fields must reach the stored record before countWorn, which reads the store again.
        piece.set("getBeOn", on);
        piece.set("getHeroId", wearer);
        countWorn();
    }

public:
    /// The lord's pieces, and what two, four and six of one suit give on top. The worst of them tells the suit's colour.
    void countWorn() {
        // The sum starts from nothing each time, so a piece taken off needs no subtracting.
        Effects::Values now;
        std::map<std::string, std::vector<std::string>> suits;
        for (const auto& [uuid, piece] : data.dictionary("equipments").records()) {
            // A positive "getHeroId" means that a hero wears the piece, and it is left out of this
            // sum.
            if (!piece.boolean("getBeOn") || piece.integer("getHeroId") > 0) continue;
            for (const auto& [effect, amount] : piece.dictionary("getEffectValueByNum"))
                now[Value(effect).integer()] += amount.number();
            const std::string suit = host_.configuration().field(piece.text("getEquipId"), "suit_id");
            // Suits are gathered by group, so different colours of one suit count together.
            if (!suit.empty()) suits[host_.configuration().field(suit, "suit_group")].push_back(suit);
        }
        for (auto& [group, worn] : suits) {
            // Best first, compared as text; this matches the order of the numbers only while the
            // ids in a group are equally long.
            std::ranges::sort(worn, std::greater());
            // Steps need 2, 4 and 6 pieces, and each reads the weakest piece it needs. With 1003,
            // 1003, 1002, 1001 and 1001, step 1 takes "suit_para1" of 1003, step 2 takes
            // "suit_para2" of 1001, and step 3 is out of reach. The steps add up.
            for (std::size_t step = 1; step <= 3 && 2 * step <= worn.size(); ++step) {
                const auto field = [&](const char* name) {
                    return Value(host_.configuration().field(worn[2 * step - 1], name + std::to_string(step)));
                };
                now[field("suit_para").integer()] += field("suit_num").number();
            }
        }
        host_.effects().give("equipment", std::move(now));
    }

private:
    LocalHost& host_;
};

}  // namespace

static void addEquipment(LocalHost& host) {
    const auto equipment = std::make_shared<Equipment>(host);
    host.add(equipment);
    // Counts the pieces already worn at login, for which wear was never called. The callback holds
    // a plain pointer and relies on the host keeping the controller added above.
    host.server().afterLogin([pieces = equipment.get()] { pieces->countWorn(); });
}

static const LocalPart part(addEquipment);
