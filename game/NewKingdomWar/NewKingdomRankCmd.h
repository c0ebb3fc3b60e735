// The ranking of the kingdom's throne fight.
#pragma once

#include "CommonLib/LuaCommandBase.h"

/// Its reply is posted as "refresh.kingdomwar.info".
class NewKingdomRankCmd : public LuaCommandBase {
public:
    NewKingdomRankCmd() : LuaCommandBase("Get.FightOfKing.Info") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary& params) override;
};
