/*
 * Keeps the last account list and code that the server sent, and restarts the game into a chosen
 * account.
 */
#include "game/deviceAccount/DeviceAccountManager.h"

#include <cmath>

#include "CommonLib/Lang.h"
#include "game/utility/LoginKeys.h"
#include "host/CommonHints.h"
#include "host/GameClock.h"
#include "host/GameRestart.h"

void DeviceAccountManager::initDeviceAccountInfo(const Dictionary& reply) {
    // A reply replaces the list, so accounts that it no longer names disappear.
    accounts_.clear();
    for (const Dictionary& account : reply.array("accounts").records()) accounts_.push_back(account);
}

void DeviceAccountManager::initCodeInfo(const Dictionary& reply) {
    // Fractions are cut off: 12.9 seconds become 12.
    code_ = {reply.text("code"), std::floor(secondsOf(reply["expireTime"]))};
}

void DeviceAccountManager::switchDeviceAccount(const Dictionary& account) {
    const bool isKnown =
        storeLoginKeys({.uid = account.text("gameUid"),
                        .ip = account.text("ip"),
                        .port = account.integer("port"),
                        .zone = account.text("zone"),
                        .account = LoginKeys::Account{account.text("uuid"), account.text("buildcode")}});
    // The restart comes after the login keys are stored. If they can't be, the present game goes
    // on.
    if (isKnown) GameRestart::ResetGame();
    else CCCommonUtilsForLua::flyHint(getLang("account_no_address"));
}
