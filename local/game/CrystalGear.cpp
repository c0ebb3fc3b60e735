// Crystal gear: bought piece by piece, and sold by the colour.
#include "game/controller/CrystalGearController.h"
#include "host/CommonText.h"
#include "host/ResourceType.h"
#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

// Sells crystal gear to the player for the LongJing resource and buys it back. A purchase turns a
// row of goods into a piece among the equipment that EquipmentController holds, and a sale removes
// pieces from there and pays for them. The purchase takes effect at once and only its notification
// waits for the later answer, while a sale happens wholly within that answer. Both rely on the
// same record keys, which pieceOf() writes.
class CrystalGear {
public:
    explicit CrystalGear(LocalHost& host) : host_(host) {}

    void buy(const std::string& item) {
        const Dictionary goods = host_.configuration().row(item);
        const std::string id = goods.text("equipId"), needed = host_.configuration().field(id, "prv_level");
        const double price = goods.number("price_crystal");
        // A piece can require another, named by prv_level, with "0" for none. The required piece
        // must be among the player's equipment now, worn or not, and it is not used up.
        Value no = price <= 0 || (needed != "0" && ownedOf(needed).empty()) ? Value(refusal()) : Value();
        if (!no) no = host_.player().spend({.resources = {{WorldResourceType::LongJing, price}}});
        if (!no) {
            // The counter only rises, so a piece bought after a sale does not get the name of a
            // sold one.
            pieces().set("crystal_" + std::to_string(++bought_), pieceOf(id));
            host_.deeds().tell({Did::BoughtItem, item, 1});
        }
        host_.answerLater([this, id, no] {
            if (!no) return host_.postNotification(kCrystalBought, id);
            host_.tellRefusal(no);
            host_.postNotification(kPurchaseFailed);
        });
    }

    /// One piece names the colour: all that is not worn of it is sold.
    void sell(const std::string& uuid) {
        host_.answerLater([this, uuid] {
            const int color = pieces().dictionary(uuid).integer("getColor");
            std::vector<std::string> sold;
            double crystals = 0;
            for (const auto& [id, piece] : pieces().records()) {
                // The list holds other equipment too, which may have the same colour, so the site
                // is checked as well.
                if (piece.integer("site") != kCrystalSite || piece.integer("getColor") != color ||
                    piece.boolean("getBeOn"))
                    continue;
                // Names are collected first and removed after the loop, so that the records do not
                // change while they are walked through.
                sold.push_back(id);
                crystals += priceOf(piece.text("getEquipId"));
            }
            for (const std::string& id : sold) pieces().remove(id);
            host_.player().addResource(WorldResourceType::LongJing, crystals);
            host_.postNotification(kCrystalSold);
        });
    }

    // Gives the first matching piece, worn or not, and an empty text when there is none; buy()
    // tests for that.
    std::string ownedOf(const std::string& equipId) const {
        for (const auto& [uuid, piece] : pieces().records()) {
            if (piece.text("getEquipId") == equipId) return uuid;
        }
        return "";
    }

private:
    Dictionary pieces() const { return host_.object("EquipmentController")->data.dictionary("equipments"); }

    double priceOf(const std::string& equipId) const {
        for (const auto& [id, row] : host_.configuration().rows("goods")) {
            if (row.text("equipId") == equipId) return row.number("price_crystal");
        }
        return 0;
    }

    Dictionary pieceOf(const std::string& id) const {
        const Dictionary row = host_.configuration().row(id);
        Dictionary lines, values, effects{{"*", 0}};
        const auto split = [&](const char* field) { return CCCommonUtilsForLua::splitString(row.text(field), "|"); };
        const auto names = split("show1"), amounts = split("num1"), numbers = split("para1");
        // Lines are numbered from 1 by the count so far. An amount of 5 is shown as "+5%" and also
        // added to its effect, so two lines of 5 and 3 for one effect give 8.
        const auto add = [&](const std::string& name, const std::string& amount, const std::string& effect) {
            const std::string line = std::to_string(lines.size() + 1);
            lines.set(line, name);
            values.set(line, "+" + amount + "%");
            effects.set(effect, effects.number(effect) + Value(amount).number());
        };
        // The three lists run in parallel and show1 sets the length, so num1 and para1 need at
        // least as many entries.
        for (std::size_t i = 0; i < names.size(); ++i) add(names[i], amounts[i], numbers[i]);
        if (row.has("dialog_initial"))
            add(row.text("dialog_initial"), row.text("num_initial"), row.text("ran_initial"));
        return {{"site", kCrystalSite},
                {"getEquipId", id},
                {"getName", row["name"]},
                {"getLevel", row.integer("level")},
                {"getColor", row.integer("color")},
                {"showDias", lines},
                {"getBuffStr", values},
                {"getEffectValueByNum", effects}};
    }

    LocalHost& host_;
    int bought_ = 0;
};

}  // namespace

static void addCrystalGear(LocalHost& host) {
    // The handlers share ownership, which keeps the object alive after this function returns.
    const auto gear = std::make_shared<CrystalGear>(host);
    host.object("ToolController")->order("buyLongJingEquip", [gear](const std::string& item) { gear->buy(item); });
    host.object("EquipmentController")->order("startSellLongEquipment", [gear](const std::string& uuid) {
        gear->sell(uuid);
    });
    host.object("EquipmentController")->offer("IsHaveEquipById", [gear](const std::string& id) {
        return gear->ownedOf(id);
    });
}

static const LocalPart part(addCrystalGear);
