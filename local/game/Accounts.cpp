// The player's game accounts, and the outside accounts that they are tied to. Both are records of `GameController`, with
// the servers that the login keys may name.
#include <map>
#include <memory>
#include <random>
#include <string>

#include "game/command/UserBindCmd.h"
#include "host/CommonAccounts.h"
#include "host/GameClock.h"
#include "host/LogController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

// Works on the records under `accounts`, `servers` and `ties` in the data of `GameController`,
// reading them anew on every call, so that a change made through one method shows in the next
// answer. An account is found by its uid; the flags `hidden` and `new` decide in which lists it
// stands. The device codes alone are kept here, in memory, and end with this object.
class Accounts {
public:
    explicit Accounts(LocalHost& host) : host_(host) {}

    // These handlers hold a bare `this`, so the object has to live as long as the server may call
    // them; the login callbacks in addAccounts() share its ownership.
    void handle() {
        GameServer& server = host_.server();
        server.handle("user.bind", [this](const Dictionary& params) { return bind(params); });
        server.handle("user.clean.post", [](const Dictionary&) { return Dictionary(); });
        server.handle("device.bind.info", [this](const Dictionary&) { return ofDevice(); });
        server.handle("device.bind.export",
                      [this](const Dictionary& params) { return makeCode(params.text("opUid")); });
        server.handle("device.bind.import", [this](const Dictionary& params) { return takeCode(params.text("code")); });
        server.handle("device.bind.hide", [this](const Dictionary& params) {
            // The dictionary taken from the records shares its content with them, so setting the
            // flag on this temporary changes the stored account. takeCode() takes the flag back.
            accounts().dictionary(params.text("opUid")).set("hidden", true);
            return ofDevice();
        });
    }

    /// As the accounts' lists and the answers about an account tell of them. Of the device's list, the player may have
    /// taken some.
    Array list(bool withHidden = false) const {
        Array rows;
        for (const auto& [uid, known] : accounts().records()) {
            // An account marked `new` stays out even when the hidden ones are asked for: choice()
            // adds those itself, with other values.
            if ((withHidden || !known.boolean("hidden")) && !known.boolean("new")) rows.add(row(uid));
        }
        return rows;
    }

    /// What is played on this device stands in its list.
    void logIn() const {
        // Clearing both flags brings a hidden account back into the list once it is played, and
        // ends its offer as an account to be created.
        Dictionary account = accounts().dictionary(ownUid());
        for (const char* isLeftOut : {"hidden", "new"}) account.set(isLeftOut, false);
    }

    /// The other accounts see him as he was at the end.
    void keepPlayer() const {
        Dictionary listed = accounts().dictionary(ownUid()).dictionary("player");
        // Walks a copy because the loop writes into the record itself. The fields that the listing
        // already has are refreshed; others of the player are not added.
        for (const auto& [name, value] : listed.copy()) listed.set(name, player()[name]);
    }

    /// The same without their login keys: the host keeps those to itself.
    Array names() const {
        Array rows;
        for (const Dictionary& value : list().records()) {
            Dictionary account;
            for (const char* told : {"gameUid", "gameUserName", "gameUserLevel", "zone"})
                account.set(told, value[told]);
            rows.add(account);
        }
        return rows;
    }

    /// What a login offers: these, and an account that is still to be created.
    Dictionary choice() const {
        Dictionary offers;
        int count = 0;
        const auto add = [&](const std::string& uid, const std::string& name, const std::string& level) {
            // The number goes up with each account over both loops below, so the keys have no
            // gaps. Two known accounts and a new one give `gameid0` to `gameid2`, and a `count` of
            // 3.
            const std::string number = std::to_string(count++);
            offers.set("gameid" + number, uid);
            offers.set("name" + number, name);
            offers.set("level" + number, level);
        };
        // Hidden accounts are offered here as well: hiding takes them out of the device's list,
        // not out of the choice at login.
        for (const Dictionary& account : list(true).records()) {
            add(account.text("gameUid"), account.text("gameUserName"), account.text("gameUserLevel"));
        }
        for (const auto& [uid, account] : accounts().records()) {
            if (account.boolean("new")) add(uid, "", "1");
        }
        offers.set("count", count);
        return offers;
    }

private:
    Dictionary data() const { return host_.object("GameController")->data; }
    Dictionary accounts() const { return data().dictionary("accounts"); }
    std::string ownUid() const { return player().text("uid"); }
    Dictionary player() const { return host_.player().record(); }

    Dictionary row(const std::string& uid) const {
        const Dictionary account = accounts().dictionary(uid);
        const Dictionary server = data().dictionary("servers").dictionary(account.text("zone"));
        // The account in play is read from the living player, since its listing is no newer than
        // the last keepPlayer(). The others have nothing but their listing.
        const Dictionary lord = uid == ownUid() ? player() : account.dictionary("player");
        return {{"gameUid", uid},
                {"gameUserName", lord.text("name")},
                {"gameUserLevel", lord.text("level")},
                {"serverId", server.dictionary("player").text("selfServerId")},
                {"zone", account.text("zone")},
                {"ip", server.text("ip")},
                {"port", server.integer("port")},
                {"uuid", account.text("uuid")},
                {"buildcode", account.text("buildcode")}};
    }
    Dictionary ofDevice() const { return {{"accounts", list()}}; }

    /// An outside account belongs to one game account at most.
    Value bind(const Dictionary& params) const {
        std::string outside;
        for (const char* kind : {"facebook", "googlePlay", "bindId", "mail"}) {
            // The first kind that is filled in wins, in the order of the list; further ones in the
            // same request are ignored.
            if (outside.empty()) outside = params.text(kind);
        }
        Dictionary ties = data().dictionary("ties");
        const std::string owner = ties.text(outside);
        const int operation = params.integer("optType");
        // Switching changes no tie. It answers with the whole row of the tied account, login keys
        // included, or refuses if nobody is tied.
        if (operation == UserBindCmd::Switch) return owner.empty() ? refusal("105275") : row(owner);
        if (operation == UserBindCmd::CancelBinding) {
            // A tie to another game account stays as it is, and the answer is the same empty one.
            if (owner == ownUid()) ties.remove(outside);
        } else if (!owner.empty() && owner != ownUid()) {
            // The outside account is taken: the tie is left alone, and the answer shows whose it
            // is. Binding it again to the same player falls through to the next branch and changes
            // nothing.
            return row(owner);
        } else {
            ties.set(outside, ownUid());
        }
        return Dictionary();
    }

    // Makes a code that lets takeCode() bring this account into the list. An unknown or hidden
    // account gets none.
    Value makeCode(const std::string& uid) {
        constexpr double kValid = 600;
        if (!accounts().has(uid) || accounts().dictionary(uid).boolean("hidden")) return refusal("account_none");
        const double until = host_.worldTime() + kValid;
        // Whoever has the code has the account: nobody may work it out.
        std::random_device chance;
        std::string code = "HW";
        // Each part has four digits: a remainder of 0 gives 1000, one of 8999 gives 9999. The code
        // thus looks like HW-1000-4711-9999.
        for (int part = 0; part < 3; ++part) code += "-" + std::to_string(1000 + chance() % 9000);
        codes_[code] = {uid, until};
        // The count of wrong tries starts over with every new code. Codes made earlier stay in the
        // map beside it.
        wrongCodes_ = 0;
        // `until` is kept in seconds of world time, as takeCode() compares it; the answer tells it
        // in milliseconds.
        return Dictionary{{"code", code}, {"expireTime", until * kMilliseconds}};
    }

    Value takeCode(const std::string& code) {
        constexpr int kTries = 5;
        const auto found = codes_.find(code);
        // Checks for the end first, since `found` may not be read otherwise. A code still counts
        // in the very second in which it runs out: made at 1000, it is good up to and including
        // 1600.
        if (found == codes_.end() || found->second.until < host_.worldTime()) {
            // Unknown and expired codes count alike. The fifth wrong try throws away every open
            // code, not just one, and a right code in between does not reset the count.
            if (++wrongCodes_ >= kTries) codes_.clear();
            return refusal("account_wrong_code");
        }
        // The uid is read before the entry is erased, which would leave `found` dangling. Erasing
        // makes the code good for one use.
        accounts().dictionary(found->second.uid).set("hidden", false);
        codes_.erase(found);
        return ofDevice();
    }

    struct Code {
        std::string uid;
        double until;
    };

    LocalHost& host_;
    std::map<std::string, Code> codes_;
    // Wrong tries since the last code was made.
    int wrongCodes_ = 0;
};

void addAccounts(LocalHost& host) {
    // Without sample data no command is handled here, and none of the services below is offered.
    if (!host.hasSampleData()) return;
    const auto accounts = std::make_shared<Accounts>(host);
    accounts->handle();
    // Both callbacks act on the uid that the player's record holds when they run: the first stores
    // his fields in that account's listing, the second clears its flags.
    host.server().addToLogin([accounts](const Dictionary&) { accounts->keepPlayer(); });
    host.server().afterLogin([accounts] { accounts->logIn(); });
    const auto services = host.object("CCCommonUtilsForLua");
    services->order("requestDeviceAccount", [&host, accounts] {
        host.answerLater([&host, accounts] { host.postNotification(MSG_DEVICE_USERLIST, accounts->names()); });
    });
    host.object("LuaController")->offer("logOut", [&host, accounts] {
        // Closes what is open before the event asks for the selection, so that the new view is not
        // closed along with the old ones.
        host.closeAll();
        host.fireEvent("onOpen_SelectAccountView", accounts->choice());
    });
    services->order("changeDeviceUser",
                    [](const Dictionary& account) { LogController::beginConnect(account.text("gameUid")); });
}

// Its construction during static initialization registers addAccounts(); nothing else here calls
// it.
const LocalPart part(addAccounts);

}  // namespace
