/*
 * Sends the gold bank's requests and carries each answer on to bank(), to the player's gold and to
 * the screens. The list requests put their data into bank() and post the whole reply, whether it
 * is a success or a refusal. Buying and drawing each lead both outcomes into one end(), so the
 * gold is brought up to date either way.
 */
#include "game/Bank_new/BankProductsCmd.h"

#include <memory>

#include "CommonLib/Lang.h"
#include "game/Bank_new/BankController.h"
#include "game/Bank_new/BankNotifications.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/LuaController.h"

void BankListCommand::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    onReply(params);
}

bool BankListCommand::handleReceive(const Dictionary& reply) {
    // The base class deals with the reply first, so listeners find the lists in bank() already
    // renewed.
    if (!FlyTextCommand::handleReceive(reply)) return false;
    CCSafeNotificationCenter::postNotification(MSG_REFRESH_BANK_LIST, reply);
    return true;
}

void BankProductsCmd::onReply(const Dictionary& params) { bank().praseData(params); }

BankProductsBuyCmd::BankProductsBuyCmd(int product, int gold) : FlyTextCommand("bank.store") {
    putParam("type", product);
    putParam("num", gold);
}

void BankProductsBuyCmd::onReply(const Dictionary& params) {
    LuaController::flyHint(getLang("149232"));
    end(params);
}

void BankProductsBuyCmd::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    end(params);
}

void BankProductsBuyCmd::end(const Dictionary& params) {
    takeGold(params);
    showGold(params);
    // Must come before the notification, so that a listener that calls refreshDeposit() really
    // sends a request.
    bank().expectDeposits();
    CCSafeNotificationCenter::postNotification(MSG_BANG_BUY);
}

void BankBuyHistory::onReply(const Dictionary& params) {
    bank().setRecordList(params.array("records"));
    CCSafeNotificationCenter::postNotification(MSG_BANG_BUY_HISTORY);
}

void BankGetDeposit::onReply(const Dictionary& params) { bank().setDeposit(params); }

BankDrawMoneyCmd::BankDrawMoneyCmd(const std::string& key) : FlyTextCommand("bank.withDraw") { putParam("key", key); }

void BankDrawMoneyCmd::onReply(const Dictionary& params) {
    LuaController::flyHint(getLang("149233"));
    end(params);
}

void BankDrawMoneyCmd::errorCallBack(const Dictionary& params) {
    FlyTextCommand::errorCallBack(params);
    end(params);
}

void BankDrawMoneyCmd::end(const Dictionary& params) {
    takeGold(params);
    showGold(params);
    // Reached after a refusal as well, so the wait display doesn't stay up.
    GameController::removeWaitInterface();
}

void withdrawDeposit(const std::string& key) {
    std::make_shared<BankDrawMoneyCmd>(key)->send();
    // The list in bank() isn't changed here; the key tells listeners which deposit is leaving.
    CCSafeNotificationCenter::postNotification(MSG_RELOAD_BANK_BAG, key);
}
