#include "game/command/BalanceCommand.h"

#include <memory>

#include "game/Bank/BalanceAccount.h"
#include "game/controller/GlobalDataControoller.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/UIComponent.h"

namespace {

void takeChange(const Dictionary& reply) {
    if (reply.has("gold")) {
        GlobalDataCtr::setPlayerGold(reply.number("gold"));
        UIComponent::updateGold(reply.integer64("gold"));
    }
    BalanceAccount::getInstance().takeChange(reply);
    CCSafeNotificationCenter::postNotification(kBalanceChanged, reply);
}

/// The account may hold something else than the player was shown.
void askAgain() { std::make_shared<BalanceInitCmd>()->send(); }

}  // namespace

BalanceInitCmd::BalanceInitCmd(int type) : LuaCommandBase("balance.init") { putParam("type", type); }

void BalanceInitCmd::onReply(const Dictionary& params) {
    BalanceAccount::getInstance().take(params);
    CCSafeNotificationCenter::postNotification(kBalanceTold);
}

BalanceInputCmd::BalanceInputCmd(int type, int value) : LuaCommandBase("balance.input") {
    putParam("type", type);
    putParam("value", value);
}
void BalanceInputCmd::onReply(const Dictionary& params) { takeChange(params); }
void BalanceInputCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    askAgain();
}

BalanceDrawCmd::BalanceDrawCmd(int type, int value) : LuaCommandBase("balance.draw") {
    putParam("type", type);
    putParam("value", value);
}
void BalanceDrawCmd::onReply(const Dictionary& params) { takeChange(params); }
void BalanceDrawCmd::errorCallBack(const Dictionary& params) {
    LuaCommandBase::errorCallBack(params);
    askAgain();
}
