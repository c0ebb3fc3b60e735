// The host's own screens of equipment: the forging of suits with a stone and a piece to consume, and what the lord has.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonItems.h"
#include "host/EquipmentController.h"
#include "host/LuaController.h"
#include "host/MaterialWorkshop.h"
#include "host/Notifications.h"
#include "host/QueueType.h"
#include "local/Dialogs.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Queues.h"
#include "local/Resources.h"
#include "local/Tables.h"
#include "local/game/Forge.h"

namespace {

std::string nameOf(const std::string& id) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("getNameById", id);
}
std::string pictureOf(const std::string& id) {
    return HostRef::named("CCCommonUtilsForLua").call<std::string>("getIcon", id);
}

/// What is forged for a suit, or for all of them; each piece by its first colour.
std::vector<std::string> recipes(LocalHost& host, const std::string& suitGroup) {
    std::vector<std::string> ids;
    for (const auto& [id, row] : host.configuration().rows("equipment")) {
        // A row counts as a recipe only with both materials and a suit. Rows of the other colours
        // are passed over, or the same piece would be listed once for each colour.
        if (!row.has("mate") || !row.has("suit_id") || row.integer("color") != 0) continue;
        // The group stands in the suit's own row, so it is looked up there by `suit_id`. An empty
        // `suitGroup` lets the recipes of all suits through.
        if (suitGroup.empty() || host.configuration().field(row.text("suit_id"), "suit_group") == suitGroup)
            ids.push_back(id);
    }
    return ids;
}

/// The queue in which a piece of this family is forged now, or `QID_MAX`.
int fireOf(LocalHost& host, const std::string& id) {
    // The last digit of an id is the colour, so dividing by ten compares families: 10230 and 10234
    // both give 1023. A piece is thus found whatever colour its queue names. A queue that is not
    // working is passed over, even if its key fits.
    for (const Dictionary& queue : host.queues().all()) {
        const int qid = queue.integer("qid");
        if (enumNumber(queue["type"]) == TYPE_FORGE && queue.integer("key") / 10 == Value(id).integer() / 10 &&
            host.queues().isWorking(qid))
            return qid;
    }
    return QID_MAX;
}

/// The pieces of suits. The feature layer keeps what is put on for each, for as long as this is open.
class SuitDetail : public HostList {
public:
    // The callback given to the base captures the host and the suit but not `this`, because the
    // base is built before `host_` is. For the same reason `rows` and what it calls are static and
    // get the host as an argument.
    SuitDetail(LocalHost& host, const std::string& suit)
        : HostList(host, host.text("suit_forging"), [&host, suit] { return SuitDetail::rows(host, suit); }),
          host_(host) {}

    void onEnter() override {
        HostList::onEnter();
        host_.fireEvent("suit_detailview_onenter");
        // The closing event tells the feature layer that what was put on need no longer be kept.
        // The action holds the host itself and not this screen.
        atExit([&host = host_] { host.fireEvent("suit_detailview_onexit"); });
        // Each of these changes what a row shows or what its button would do, so all rows are
        // built anew. A removed queue matters, too: its piece goes from the burning row back to
        // the three rows for forging.
        CCSafeNotificationCenter::observe(
            this, {kStonePutOn, kStoneTakenOff, kPiecePutOn, kGroupForged, MSG_QUEUE_REMOVE}, [this] { refresh(); });
    }

private:
    static std::vector<HostListRow> rows(LocalHost& host, const std::string& suit) {
        std::vector<HostListRow> rows;
        for (const std::string& id : recipes(host, suit)) addPiece(host, rows, id);
        return rows;
    }

    static Dictionary ask(LocalHost& host, const char* event, int group) {
        // The question also carries the answer: the listener writes its field into the same
        // dictionary during `fireEvent`, and the caller reads it afterwards. This works only while
        // listeners answer at once and the dictionary is handed on without being copied.
        const Dictionary question{{"groupId", group}};
        host.fireEvent(event, question);
        return question;
    }

    static void addPiece(LocalHost& host, std::vector<HostListRow>& rows, const std::string& id) {
        // A piece in the fire gets a single row, whose button speeds it up. Nothing can be chosen
        // for it meanwhile, so the rows for the stone and the consumed piece are left out.
        if (const int fire = fireOf(host, id); fire != QID_MAX) {
            rows.push_back({id, pictureOf(id), nameOf(id), host.text("forge_burns"), host.text("104903"),
                            [&host, fire] { hurry(host, fire); }});
            return;
        }
        // The feature layer knows a piece by its group, the id without the colour digit: 10230
        // belongs to group 1023. `forge` multiplies by ten to come back to the recipe of colour 0.
        const int group = Value(id).integer() / 10;
        const std::string stone = ask(host, "get_put_stone_id", group).text("itemId");
        const std::string consumed = ask(host, "get_put_equip_id", group).text("uuid");
        const EquipInfo recipe = host::EquipmentController::getEquipInfoById(id);
        std::string needs;
        // Each material reads as what the player has against what is needed, for example "3/5"
        // when two are missing.
        for (const auto& [material, count] : recipe.mateMap()) {
            needs += nameOf(material) + " " + numberText(host.player().items(material)) + "/" + count.text() + "   ";
        }
        for (const auto& [resource, amount] : forgePrice(recipe).resources) {
            needs += CCCommonUtilsForLua::getResourceNameByType(resource) + " " +
                     CC_CMDITOA(host.player().resource(resource)) + "/" + CC_CMDITOA(amount);
        }
        // The button keeps the uuid that was put on when the row was built. It stays right because
        // `kPiecePutOn` makes the screen build its rows again.
        rows.push_back({id, pictureOf(id), nameOf(id), needs, host.text("119006"),
                        [&host, group, consumed] { forge(host, group, consumed); }});
        const auto choose = [&host, group](const char* event) {
            constexpr int kPlace = 300;
            host.fireEvent(event, Dictionary{{"groupId", group}, {"posy", kPlace}});
        };
        // The stone's id "0" means that none is put on; the row then shows the plus sign in place
        // of a picture. The consumed piece below is tested by an empty equipment id instead.
        rows.push_back({"stone_" + id, stone == "0" ? "add_icon.png" : pictureOf(stone), host.text("forge_stone"),
                        stone == "0" ? host.text("forge_none") : nameOf(stone), host.text("host_choose"),
                        [choose] { choose("open_StoneSelectView"); }});
        const std::string piece = host::EquipmentController::getMyEquipInfoByUuid(consumed).getEquipId();
        rows.push_back({"piece_" + id, piece.empty() ? "add_icon.png" : pictureOf(piece), host.text("forge_consumes"),
                        piece.empty() ? host.text("forge_none") : nameOf(piece), host.text("host_choose"),
                        [choose] { choose("open_SubEquipSelectView"); }});
    }

    static void hurry(LocalHost& host, int fire) {
        // The price is worked out from the seconds left at the moment of the click, not when the
        // row was built, so a screen left open for long does not ask too much.
        const int gold =
            HostRef::named("CCCommonUtilsForLua").call<int>("getGoldByTime", host.queues().secondsLeft(fire));
        host.dialogs().show({.title = host.text("104903"),
                             .text = host.text("forge_speed_up"),
                             .price = gold,
                             .yes = callback(std::function<void()>(
                                 [fire] { HostRef::named("QueueController").call("startCCDQueue", fire); }))});
    }

    /// Gold pays for missing resources: the player hears how much before.
    static void forge(LocalHost& host, int group, const std::string& consumed) {
        const EquipGroupInfo recipe = host::EquipmentController::getBaseEquipmentInfoByGroupId(group);
        // The checks go from what the player must gather to what he must wait for, and the first
        // that fails gives the only hint. Nothing is sent or paid before all three are passed and
        // the dialog is confirmed.
        if (!recipe.isMaterialCntOkToForge()) return host.hint(host.text("119020"));
        // Only a recipe with a cost level above 0 eats another piece; for the others an empty
        // `consumed` is in order.
        if (host::EquipmentController::getEquipInfoById(std::to_string(group * 10)).getCostLv() > 0 && consumed.empty())
            return host.hint(host.text("forge_needs_piece"));
        if (host::EquipmentController::getCurForgingGroupId() != 0) return host.hint(host.text("host_queue_busy"));
        const auto start = [&host, group, consumed] {
            host.fireEvent("forge_suit_equip_with_stone", Dictionary{{"groupId", group}, {"uuid", consumed}});
        };
        // With nothing missing this is 0, and the dialog asks the plain question instead of the
        // one about paying.
        const int gold = recipe.get<int>("missingGold");
        host.dialogs().show({.title = host.text("119006"),
                             .text = host.text(gold > 0 ? "forge_pay_missing" : "720081"),
                             .price = gold,
                             .cancel = true,
                             .yes = callback(std::function<void()>(start))});
    }

    LocalHost& host_;
};

Dictionary pieceOf(LocalHost& host, const std::string& uuid) {
    return host.object("EquipmentController")->data.dictionary("equipments").dictionary(uuid);
}

std::string attributesOf(LocalHost& host, const Dictionary& piece, const char* between) {
    std::string lines;
    // Both dictionaries use the same line keys: `showDias` gives the name of an attribute and
    // `getBuffStr` its value. `between` is put before each line but the first, so nothing trails
    // at the end.
    for (const auto& [line, name] : piece.dictionary("showDias")) {
        lines +=
            (lines.empty() ? "" : between) + host.text(name.text()) + " " + piece.dictionary("getBuffStr").text(line);
    }
    return lines;
}

/// One of the player's pieces, for the lord to wear or to take off.
void showPiece(LocalHost& host, const std::string& uuid) {
    const Dictionary piece = pieceOf(host, uuid);
    // The uuid may come from outside or from an older row, so a piece that is not there opens
    // nothing.
    if (piece.empty()) return;
    const bool isWorn = piece.boolean("getBeOn");
    const int level = piece.integer("getLevel");
    // Only putting on is bound to the level: with a piece of level 10 a lord of level 9 just gets
    // to read the reason, one of level 10 may wear it. A worn piece can be taken off at any level.
    if (!isWorn && level > host.player().record().integer("level")) {
        host.dialogs().show({.title = host.text(piece.text("getName")),
                             .text = attributesOf(host, piece, "\n"),
                             .detail = host.text("equip_needs_level", level),
                             .icon = pictureOf(piece.text("getEquipId"))});
        return;
    }
    // The state and the site are kept from when the dialog opened, so the button does what its
    // title says. What is worn at the same site is looked up only on the click and passed along
    // with the new piece.
    const auto change = [uuid, isWorn, site = piece.integer("site")] {
        if (isWorn) return host::EquipmentController::startTakeOffEquipment(uuid, "");
        host::EquipmentController::startPutOnEquipment(uuid, host::EquipmentController::FindOnEquipBySite(site, ""),
                                                       "");
    };
    host.dialogs().show({.title = host.text(piece.text("getName")),
                         .text = attributesOf(host, piece, "\n"),
                         .icon = pictureOf(piece.text("getEquipId")),
                         .yesTitle = host.text(isWorn ? "119003" : "crystal_wear"),
                         .cancel = true,
                         .yes = callback(std::function<void()>(change))});
}

/// What lies in the bag, and what the lord wears. What heroes wear is theirs to change.
class EquipmentBag : public HostList {
public:
    /// Who comes for a material finds only those.
    EquipmentBag(LocalHost& host, bool onlyMaterials)
        : HostList(host, host.text(onlyMaterials ? "forge_materials" : "crystal_bag"), [&host, onlyMaterials] {
              std::vector<HostListRow> rows;
              if (!onlyMaterials) addPieces(host, rows);
              // What has just been forged stands on top.
              const auto older = std::stable_partition(
                  rows.begin(), rows.end(), [](const HostListRow& row) { return row.id.starts_with("forged_"); });
              // The partition keeps the order of the records within both halves, so turning the
              // front half round puts the last of the forged pieces first: forged_1, forged_2
              // becomes forged_2, forged_1. Materials are added after this and are not moved.
              std::reverse(rows.begin(), older);
              addMaterials(host, rows);
              return rows;
          }) {}
    void onEnter() override {
        HostList::onEnter();
        CCSafeNotificationCenter::observe(this, {MSG_EQUIP_PUTON, MSG_EQUIP_TAKEOFF}, [this] { refresh(); });
    }

private:
    static void addPieces(LocalHost& host, std::vector<HostListRow>& rows) {
        for (const auto& [uuid, piece] : host.object("EquipmentController")->data.dictionary("equipments").records()) {
            const bool isWorn = piece.boolean("getBeOn");
            // A worn piece without a hero is on the lord and stays in the list, marked as worn.
            if (isWorn && !piece.text("getHeroId").empty()) continue;
            rows.push_back({uuid, pictureOf(piece.text("getEquipId")),
                            host.text(piece.text("getName")) + (isWorn ? " (" + host.text("crystal_worn") + ")" : ""),
                            attributesOf(host, piece, "   "), host.text("host_open"),
                            [&host, uuid = uuid] { showPiece(host, uuid); }});
        }
    }

    static void addMaterials(LocalHost& host, std::vector<HostListRow>& rows) {
        for (const Value& material : host.object("ToolController")->data.array("m_makeTools")) {
            rows.push_back({material.text(), pictureOf(material.text()), nameOf(material.text()),
                            numberText(host.player().items(material.text())), host.text("119028"), [&host, material] {
                                // The order matters: the bag closes first, or `removeTop` would
                                // take the new screen. The material is posted last, when the
                                // screen opened by the event can already be listening.
                                host.popups().removeTop();
                                host.fireEvent("open_ToolCreateView");
                                host.postNotification(kNeededMaterial, material);
                            }});
        }
    }
};

void addForgeScreens(LocalHost& host) {
    // The screens are reached by name through `LuaController`; each wish builds a new screen from
    // the current state. `EquipInfoView` goes straight to the dialog that the bag's rows open.
    const auto door = host.object("LuaController");
    door->order("SuitDetailView", [&host](const Dictionary& wish) {
        host.popups().show(std::make_shared<SuitDetail>(host, wish.text("suitGroupId")), false);
    });
    // It shows the materials, too: "MateCreateView", which comes after it, only has to be told.
    door->order("EquipmentBagView", [&host](const Dictionary& wish) {
        // The workshop's own bag button; others who send somebody there write "1".
        if (wish["isFromWorkshop"].kind() == Value::Kind::Boolean)
            openDialog("ComposeMaterialView", {"36001;36002;36003"});
        else host.popups().show(std::make_shared<EquipmentBag>(host, wish.text("isFromWorkshop") == "1"), false);
    });
    door->order("EquipInfoView", [&host](const Dictionary& wish) { showPiece(host, wish.text("equipUUid")); });
}

const LocalPart part(addForgeScreens);

}  // namespace
