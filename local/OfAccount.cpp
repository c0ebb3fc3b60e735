/*
 * Finds which account is played, and runs work for an account at once or keeps it until a login
 * into that account. The kept work waits by uid in `missed`, under an empty name for the first
 * account; `actFor` fills it and the callback after a login empties it.
 */
#include "local/OfAccount.h"

#include <vector>

#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"

namespace {

/// What came due for an account while another one was played.
std::map<std::string, std::vector<std::function<void()>>> missed;

void addMissed(LocalHost& host) {
    // The map outlives a host, so work that was kept under an earlier one is dropped here.
    missed.clear();
    host.server().afterLogin([&host] {
        for (const auto& act : std::exchange(missed[playedAccount(host)], {})) act();
    });
}

const LocalPart part(addMissed);

}  // namespace

std::string playedAccount(LocalHost& host) {
    const std::string uid = host.player().record().text("uid");
    const Dictionary account = host.object("GameController")->data.dictionary("accounts").dictionary(uid);
    return account.has("share") ? uid : "";
}

Dictionary youngerLogin(LocalHost& host) {
    if (playedAccount(host).empty()) return {};
    return host.object("GameController")->data.dictionary("younger").dictionary("login").copy();
}

void actFor(LocalHost& host, const std::string& account, std::function<void()> action) {
    if (playedAccount(host) == account) action();
    else missed[account].push_back(std::move(action));
}

void actForAll(LocalHost& host, const std::function<void()>& action) {
    actFor(host, "", action);
    for (const auto& [uid, account] : host.object("GameController")->data.dictionary("accounts")) {
        if (account.dictionary().has("share")) actFor(host, uid, action);
    }
}
