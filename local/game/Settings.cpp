// What the player has set, where the host or its server keeps it: it outlasts the program, as their own stores do.
#include "local/game/Settings.h"

#include <memory>
#include <string>
#include <utility>

#include "engine/ColorVision.h"
#include "host/KeyValueStore.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

/// A switch of the player's record, and the request that turns it.
struct Switch {
    const char* command;
    const char* parameter;
    // Names the setting both in the player's record and in the store's key, so renaming it would
    // lose what players have saved.
    std::string_view field;
    // Holds until the player has turned the switch for the first time.
    bool atFirst;
};
constexpr std::string_view kColorBlind = "isDaltonOn", kRiders = "shouldChangePos";
// A row here gives both the request handler and the restoring after login. The handlers keep
// references to the rows, so the table must last as long as the program.
constexpr Switch kSwitches[] = {
    {"equip.show", "show", "showEquip", true},       {"colorblind.set", "set", kColorBlind, false},
    {"banner.set", "set", "shouldShowBanner", true}, {"medal.show", "show", "shouldShowMedal", true},
    {"march.soldier.show", "show", kRiders, true},
};
constexpr char kScrollEquip[] = "scrollEquip", kSmallOffices[] = "smallOffices", kCastleSkins[] = "castleSkins",
               kSvipReceipt[] = "svipReceiveRes", kDescription[] = "description";

Dictionary player(LocalHost& host) { return host.player().record(); }

// The player's uid is part of the key, so several players can share one store: uid 12 and
// "showEquip" give "host_setting_12_showEquip".
std::string keyOf(const std::string& uid, std::string_view name) {
    return "host_setting_" + uid + "_" + std::string(name);
}

/// The settings of the player who is logged in.
class Kept {
public:
    // Keeps the host and not the uid, so copies made before login still reach whoever is logged in
    // when they are used.
    explicit Kept(LocalHost& host) : host_(host) {}

    bool isOn(std::string_view name, bool atFirst) const {
        return KeyValueStore::boolean(keyOf(player(host_).text("uid"), name), atFirst);
    }
    void set(std::string_view name, bool isOn) const {
        KeyValueStore::set(keyOf(player(host_).text("uid"), name), isOn);
    }

private:
    LocalHost& host_;
};

/// Whoever has refused to agree to the terms is asked again before he plays on.
void askForConsent(LocalHost& host) {
    constexpr char kConsent[] = "user_EU_commit";
    // Only a stored refusal opens the view; without a stored answer the default of true applies.
    // The key has no uid, so the answer counts for all players of this store.
    if (!KeyValueStore::boolean(kConsent, true)) host.fireEvent("open_PermitDisaViewForEUView");
}

void answerSettings(LocalHost& host) {
    const Kept kept(host);
    for (const Switch& each : kSwitches) {
        host.server().handle(each.command, [kept, &each](const Dictionary& params) -> Value {
            // Anything but 1 turns the switch off. The reply names its value "show" for all the
            // switches, even those whose request calls it "set".
            const bool isOn = params.integer(each.parameter) == 1;
            kept.set(each.field, isOn);
            // The colour help changes at once. The other switches are just stored here, to be read
            // after login or by mapWishes.
            if (each.field == kColorBlind) colorVision::setHelped(isOn);
            return Dictionary{{"show", isOn ? 1 : 0}};
        });
    }
    host.server().handle("kingdom.position.small", [](const Dictionary&) { return Dictionary(); });
    host.server().handle("celebrity.desc.save", [&host](const Dictionary& params) {
        KeyValueStore::set(keyOf(player(host).text("uid"), kDescription), params.text("description"));
        return Dictionary();
    });
    // Reads by the uid in the request, while saving uses that of the logged-in player, so a
    // description can be asked for by another's uid but written only as one's own.
    host.server().handle("celebrity.desc.get", [](const Dictionary& params) {
        return Dictionary{{"description", KeyValueStore::text(keyOf(params.text("uid"), kDescription))}};
    });
    // Has to wait for the login, because the keys need the player's uid and the values go into his
    // record.
    host.server().afterLogin([&host, kept] {
        for (const Switch& each : kSwitches) player(host).set(each.field, kept.isOn(each.field, each.atFirst));
        colorVision::setHelped(kept.isOn(kColorBlind, false));
        player(host).set(kScrollEquip, kept.isOn(kScrollEquip, true));
        host.object("ToolController")->setProperty(kSvipReceipt, kept.isOn(kSvipReceipt, false));
        askForConsent(host);
    });
}

/// Who was given much steel is told to whoever comes to the forge, if he wants to hear it.
void tellForgeNews(LocalHost& host) {
    // Shared by the two handlers below: one writes the line, the other takes it out. Only the
    // newest line is kept.
    const auto news = std::make_shared<std::string>();
    host.object("EquipmentController")->order("insertScrollInfo", [news](const std::string& line) { *news = line; });
    host.object("UIComponent")->order("showEquipOrBagBtn", [&host, news](int mode) {
        constexpr int kForge = 1;
        // These checks come before the line is taken, so news that arrives while the switch is off
        // is kept for a later visit.
        if (mode != kForge || news->empty() || !Kept(host).isOn(kScrollEquip, true)) return;
        // A name, the kind of news, and an amount.
        const std::string line = std::exchange(*news, {});
        // Takes what stands before the first bar and after the last: "Ann|3|500" gives "Ann" and
        // "500". A line without a bar would be used whole for both.
        host.hint(host.text("host_forge_news", line.substr(0, line.find('|')), line.substr(line.rfind('|') + 1)));
    });
}

}  // namespace

MapWishes mapWishes(LocalHost& host) {
    // Read from the store at each call, so the result shows changes made since the last one. The
    // two ISetting keys have no uid and hold for all players.
    const Kept kept(host);
    return {.castleSkins = kept.isOn(kCastleSkins, true),
            .names = KeyValueStore::boolean("ISetting_CityName", true),
            .smallOffices = kept.isOn(kSmallOffices, false),
            .riders = kept.isOn(kRiders, true),
            .castlesFirst = KeyValueStore::boolean("ISetting_CastleClickPriority", true)};
}

static void addSettings(LocalHost& host) {
    const Kept kept(host);
    const auto utils = host.object("CCCommonUtilsForLua");
    utils->order("callChatServericeFunByID", [&host](int service) {
        constexpr int kClean = 2;
        if (service == kClean) host.hint(host.text("host_chat_cleaned"));
    });
    // The uid comes from the caller, so this can ask about other players than the one who is
    // logged in.
    utils->offer("isOfficerPicSmall",
                 [](const std::string& uid) { return KeyValueStore::boolean(keyOf(uid, kSmallOffices)); });
    utils->order("setOfficerPicSmall",
                 [](const std::string& uid, bool isSmall) { KeyValueStore::set(keyOf(uid, kSmallOffices), isSmall); });
    host.object("EquipmentController")->order("setScrollEquipSwitch", [&host, kept](int isOn) {
        // The record serves whoever reads it now, the store brings the value back after the next
        // login.
        player(host).set(kScrollEquip, isOn == 1);
        kept.set(kScrollEquip, isOn == 1);
    });
    const auto world = host.object("WorldController");
    world->offer("getCastleSkinSwitch", [kept] { return kept.isOn(kCastleSkins, true); });
    world->order("setCastleSkinSwitch", [kept](bool isOn) { kept.set(kCastleSkins, isOn); });
    const auto tools = host.object("ToolController");
    // The handler is kept by the controller itself, so it captures a bare pointer; an owning one
    // would keep the controller alive through its own handler.
    tools->order("startSetSvipReceiveRes", [tools = tools.get(), kept](int isOn) {
        tools->setProperty(kSvipReceipt, isOn == 1);
        kept.set(kSvipReceipt, isOn == 1);
    });
    host.object("UIComponent")->order("UIHide", [&host] { host.hudLayer()->setVisible(false); });
    // The settings above work in either case; the forge news and the answers in the server's place
    // are only added with sample data.
    if (!host.hasSampleData()) return;
    tellForgeNews(host);
    answerSettings(host);
}

static const LocalPart part(addSettings);
