#include "game/command/BalanceCommand.h"

#include "game/Bank/BalanceAccount.h"
#include "game/utility/TakeIn.h"
#include "host/CCSafeNotificationCenter.h"

BalanceInitCmd::BalanceInitCmd(std::function<void()> told, int type)
    : LuaCommandBase("balance.init"), told_(std::move(told)) {
    putParam("type", type);
}

void BalanceInitCmd::onReply(const Dictionary& params) {
    balance().take(params);
    told_();
}

BalanceChangeCmd::BalanceChangeCmd(std::string name, int type, int value) : LuaCommandBase(std::move(name)) {
    putParam("type", type);
    putParam("value", value);
}

void BalanceChangeCmd::onReply(const Dictionary& params) {
    showGold(params);
    balance().takeChange(params);
    CCSafeNotificationCenter::postNotification(kBalanceChanged, params);
}
