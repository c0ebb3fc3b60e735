// `EquipmentController`: the player's pieces are the records of `equipments`, by uuid. A record says in which "site" a
// piece is worn and answers for the rest by the names of its look-ups; who wears it is its "getHeroId".
#include "host/Notifications.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"

namespace {

// Each piece is one record under its uuid. `addEquip` makes the records, the two look-ups search
// them, and putting on or taking off goes through `wear`, which writes into the stored record.
class Equipment : public LocalObject {
public:
    explicit Equipment(LocalHost& host) : LocalObject("EquipmentController"), host_(host) {
        data.set("equipments", Dictionary());
        offer("getMyEquipInfoByUuid", [this](const std::string& uuid) { return data.dictionary("equipments")[uuid]; });
        offer("FindEquipmentsByType", [this](int site) {
            Array found;
            for (const auto& [uuid, piece] : data.dictionary("equipments")) {
                // A record without a "site" reads as -1, so a search for site 0 doesn't find it.
                if (piece.dictionary().integer("site", -1) == site) found.add(uuid);
            }
            return found;
        });
        offer("FindOnEquipBySite", [this](int site, const std::string& wearer) {
            for (const auto& [uuid, value] : data.dictionary("equipments")) {
                const Dictionary piece = value.dictionary();
                // Taking a piece off leaves its "site" in the record, so the site alone doesn't
                // show that it is worn.
                const bool isThere = piece.boolean("getBeOn") && piece.integer("site", -1) == site;
                if (isThere && piece.text("getHeroId") == wearer) return uuid;
            }
            return std::string();
        });
        order("addEquip", [this](const Array& pieces) {
            for (const Value& entry : pieces) {
                const Dictionary piece = entry.dictionary(), row = host_.configuration().row(piece.text("itemId"));
                // The new record has no "getBeOn" or "getHeroId"; both come with the first `wear`.
                // Adding a uuid again puts a fresh record in place of the old one, and with it
                // goes who wore the piece.
                data.dictionary("equipments").set(piece.text("uuid"), Dictionary{{"site", row.integer("site")}, {"getEquipId", piece["itemId"]}, {"getName", row["name"]}, {"getColor", row.integer("color")}});
            }
        });
        order("startPutOnEquipment",
              [this](const std::string& uuid, const std::string& replaced, const std::string& wearer) {
                  host_.answerLater([=, this] {
                      // The old piece comes off before the new one goes on: if both uuids are the
                      // same, the piece ends up worn. The notification comes last, so that whoever
                      // reads the records then sees both changes.
                      wear(replaced, false, "");
                      wear(uuid, true, wearer);
                      host_.postNotification(MSG_EQUIP_PUTON);
                  });
              });
        order("startTakeOffEquipment", [this](const std::string& uuid) {
            host_.answerLater([=, this] {
                wear(uuid, false, "");
                host_.postNotification(MSG_EQUIP_TAKEOFF);
            });
        });
    }

private:
    void wear(const std::string& uuid, bool on, const std::string& wearer) {
        // A uuid without a record changes nothing, which lets `replaced` be empty when the site
        // was free.
        if (!data.dictionary("equipments").has(uuid)) return;
        // This is a handle on the stored record, not a copy, so the two `set` calls below need no
        // writing back.
        Dictionary piece = data.dictionary("equipments").dictionary(uuid);
        piece.set("getBeOn", on);
        piece.set("getHeroId", wearer);
    }

    LocalHost& host_;
};

}  // namespace

void addEquipment(LocalHost& host) {
    host.add(std::make_shared<Equipment>(host));
}
