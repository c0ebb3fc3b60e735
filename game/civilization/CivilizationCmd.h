// Both ask the server for the player's prestige in every civilization: the controller to keep it, the prestige screens to
// show what the answer says.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class PrestigeDonateInfoCmd : public LuaCommandBase {
public:
    PrestigeDonateInfoCmd() : LuaCommandBase("civilization.prestige.info") {}

protected:
    void onReply(const Dictionary& params) override;
};

class CivilizationCmd : public LuaCommandBase {
public:
    CivilizationCmd() : LuaCommandBase("civilization.prestige.info") {}

protected:
    void onReply(const Dictionary& params) override;
};
