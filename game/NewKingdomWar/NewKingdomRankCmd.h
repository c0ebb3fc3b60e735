// The ranking of the kingdom's throne fight.
#pragma once

#include "CommonLib/LuaCommandBase.h"

/// Its reply is posted as "refresh.kingdomwar.info".
class NewKingdomRankCmd : public FlyTextCommand {
public:
    NewKingdomRankCmd() : FlyTextCommand("Get.FightOfKing.Info") {}

private:
    void onReply(const Dictionary& params) override;
};
