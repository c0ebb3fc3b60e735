// Asks the server for the player's prestige in every civilization.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class CivilizationCmd : public LuaCommandBase {
public:
    CivilizationCmd() : LuaCommandBase("civilization.prestige.info") {}
    bool handleReceive(const Dictionary& reply) override;

protected:
    void onReply(const Dictionary& params) override;
};
