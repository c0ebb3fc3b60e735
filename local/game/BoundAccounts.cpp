// The host's page of outside accounts: ties one to the player's game account, ends that, or leads to the game account that
// it is tied to.
#include <memory>
#include <string>
#include <vector>

#include "game/command/UserBindCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/YesNoDialog.h"
#include "local/Dialogs.h"
#include "local/HostList.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

Dictionary player(LocalHost& host) { return host.player().record(); }

/// What can be done with an outside account: that depends on whose it is.
HostListRow rowOf(LocalHost& host, const char* name, const char* picture, const std::string& id,
                  UserBindCmd::Input account) {
    // The ties lead from the id of an outside account to the uid of the game account that holds
    // it. An id nobody has tied gives an empty owner, the first of the three cases below.
    const Dictionary game = host.object("GameController")->data;
    const std::string owner = game.dictionary("ties").text(id);
    // A command is made only when the button is pressed, and each press makes its own; until then
    // the row carries just the input.
    const auto send = [](const UserBindCmd::Input& input) { std::make_shared<UserBindCmd>(input)->send(); };
    HostListRow row{name, picture, host.text(name), ""};
    if (owner.empty()) {
        row.text = host.text("host_not_bound");
        row.button = host.text("host_bind");
    } else if (owner == player(host).text("uid")) {
        row.text = host.text("host_bound");
        row.button = host.text("host_unbind");
        // Ending a tie is asked about first. One command serves both answers, so yes and no reach
        // the object that this press created. The case returns early, since the press set below
        // would send at once without asking.
        row.press = [&host, account] {
            const auto binding = std::make_shared<UserBindCmd>(account);
            YesNoDialog::show(host.text("host_ask_unbind"), [binding] { binding->continueAccountOKCallback(); },
                              {.no = [binding] { binding->cancelContinueAccountOkCallback(); }});
        };
        return row;
    } else {
        // The input came by value, so this turns only this row's command into a switch.
        account.optType = UserBindCmd::Switch;
        const Dictionary lord = game.dictionary("accounts").dictionary(owner).dictionary("player");
        row.text = host.text("host_bound_elsewhere", lord["name"]);
        row.button = host.text("host_log_in");
    }
    row.press = [send, account] { send(account); };
    return row;
}

std::vector<HostListRow> rows(LocalHost& host) {
    // The Facebook id follows the game account: uid 7 looks for fb_7. The Google Play id is the
    // same for everyone, so once one game account has tied it, another finds it taken and is
    // offered to log in there.
    const std::string facebook = "fb_" + player(host).text("uid"), googlePlay = "gp_hearth";
    return {rowOf(host, "host_facebook", "icon_facebook_invite.png", facebook,
                  {.facebook = facebook, .facebookName = player(host).text("name")}),
            rowOf(host, "host_google_play", "icon_phone.png", googlePlay,
                  {.googlePlay = googlePlay, .googlePlayName = "Hearth"})};
}

/// Rows change with each answer.
class BoundAccounts : public HostList {
public:
    using HostList::HostList;
    void onEnter() override {
        HostList::onEnter();
        CCSafeNotificationCenter::observe(this, kBindAnswered, [this] { refresh(); });
    }
};

void addBoundAccounts(LocalHost& host) {
    host.object("LuaController")->offer("openBoundAccounts", [&host] {
        // The page gets a function instead of finished rows, so that a refresh can read the ties
        // again.
        host.popups().show(
            std::make_shared<BoundAccounts>(host, host.text("host_bound_accounts"), [&host] { return rows(host); }),
            false);
    });
    const auto game = host.object("GameController");
    game->order("showBanAlert", [&host](const std::string& text) { host.dialogs().show({.title = "", .text = text}); });
    game->order("showBanTimeAlert", [&host](const std::string& text, double seconds) {
        const std::string left =
            HostRef::named("CCCommonUtilsForLua").call<std::string>("timeLeftToCountDown", seconds);
        host.dialogs().show({.title = "", .text = text, .detail = host.text("host_ban_time", left)});
    });
}

const LocalPart part(addBoundAccounts);

}  // namespace
