// Purchases with real money, which cost nothing here: the pack's contents arrive, and everybody hears of it.
#include <sstream>

#include "host/Notifications.h"
#include "host/ResourceType.h"
#include "local/HostScreens.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Tables.h"
#include "local/server/Deeds.h"
#include "local/server/Player.h"

namespace {

/// Entries written as "id;count", with "|" between them.
template <class F>
void forEach(const std::string& list, F take) {
    // "200;5|201" calls `take` with 200 and 5, then with 201 and 1, as an entry without a count
    // stands for one piece.
    std::istringstream entries(list);
    for (std::string entry; std::getline(entries, entry, '|');) {
        // `find` gives `npos` when there is no ";", and the cap turns that into the entry's
        // length, so the whole entry is taken as the id.
        const std::size_t middle = std::min(entry.find(';'), entry.size());
        const double count = middle < entry.size() ? Value(entry.substr(middle + 1)).number(1) : 1;
        // Entries with an empty id or a count of zero or less are passed over, so an empty list
        // calls nothing.
        if (middle > 0 && count > 0) take(entry.substr(0, middle), count);
    }
}

void addItems(Array& to, const std::string& list) {
    forEach(list, [&](const std::string& id, double count) { to.add(itemReward(id, count)); });
}

/// Pieces of equipment are records of their own.
void addEquipment(LocalHost& host, const std::string& list) {
    forEach(list, [&](const std::string& id, double count) {
        const auto equipment = host.object("EquipmentController");
        for (int i = 0; i < count; ++i) {
            // The number of records is read anew in each round: with 7 of them the first piece
            // ends in "_7", and once `addEquip` has stored it the second ends in "_8".
            const std::string uuid =
                "pack_" + id + "_" + std::to_string(equipment->data.dictionary("equipments").size());
            HostRef::named("EquipmentController").call("addEquip", Array{Dictionary{{"itemId", id}, {"uuid", uuid}}});
        }
    });
}

/// The pack on sale; one that the host doesn't sell brings what its own record says.
Dictionary packOf(LocalHost& host, const std::string& id) {
    for (const Value& pack : host.object("LiBaoController")->data.array("packs")) {
        if (pack.dictionary().text("id") == id) return pack.dictionary();
    }
    return {};
}

// The contents depend on the pack being known and not yet bought, but the card, the sign, the deed
// and the notifications at the end follow in either case, so listeners also hear of a purchase
// that brought nothing.
void deliver(LocalHost& host, const std::string& id, Dictionary pack, int option) {
    Dictionary card = host.object("GlobalData")->data.dictionary("monthCardInfoList").dictionary(id);
    card.set("getBuy", true);
    // Sold once: a second purchase that was under way brings nothing more.
    if (!pack.empty() && !pack.boolean("bought")) {
        Array contents;
        if (pack.number("gold_doller") > 0) contents.add(resourceReward(R_GOLD, pack.number("gold_doller")));
        addItems(contents, pack.text("item"));
        addEquipment(host, pack.text("equipment"));
        // A negative option counts as the first one. A pack without options adds nothing here.
        if (const Value chosen = pack.array("options")[static_cast<std::size_t>(std::max(0, option))])
            addItems(contents, chosen.text());
        // The shop's plain gold can be bought again.
        constexpr int kPlainGold = 1;
        // Only a pack of type 1 whose `show_type` is not above 0 stays open for another purchase.
        // The mark is set before the event, so its listeners already see the pack as bought.
        if (pack.integer("type") != kPlainGold || pack.integer("show_type") > 0) pack.set("bought", "1");
        host.fireEvent("update_LibaoItemData", pack);
        // The award that `give` returns feeds both the flying rewards and the text of the hint; an
        // empty text shows no hint.
        const Array award = host.player().give(contents);
        HostRef::named("PortActController").call("flyReward", award, true);
        if (const auto text = HostRef::named("RewardController").call<std::string>("retReward", award); !text.empty())
            host.hint(text);
    }
    host.object("LiBaoController")->data.set("firstPaySign", "0");
    host.fireEvent("showLiBaoView", "0", "setFirstPaySign");
    // Told after the contents have been given, so a listener that adds a gift of its own does so
    // on top of them.
    host.deeds().tell({Did::BoughtPack, id});
    host.postNotification(GOLDEXCHANGE_LIST_CHANGE);
    host.postNotification(PAYMENT_COMMAND_RETURN, id);
}

}  // namespace

static void addPayments(LocalHost& host) {
    host.object("LuaController")->order("callPayment", [&host](const std::string& id, int option) {
        // The pack is looked up when the answer runs, not when the order comes in, so a purchase
        // made in between is taken into account.
        host.answerLater([&host, id, option] { deliver(host, id, packOf(host, id), option); });
    });
    host.object("PayController")->order("callPayment", [&host](const Value& item) {
        const HostRef record(item);
        // The caller may pass a whole record or just an id: a record is asked for its `id`,
        // anything else is read as text.
        const std::string id = record ? record.get<std::string>("id") : item.text();
        constexpr char kTopUp[] = "-1";  // the channel's own page
        if (id == kTopUp) {
            showHostScreen(host, "TopUp");
            return;
        }
        Dictionary pack = packOf(host, id);
        if (pack.empty() && item.isDictionary()) pack = item.dictionary();
        // This way of paying carries no choice, so option 0 is passed, and a pack with options
        // gives its first.
        host.answerLater([&host, id, pack] { deliver(host, id, pack, 0); });
    });
}

static const LocalPart part(addPayments);
