// Gives items to the player's civilization.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

// One object carries one donation: the constructor fills in the parameters, and donate creates and
// sends it.
class PrestigeDonateCmd : public LuaCommandBase {
public:
    PrestigeDonateCmd(int count, const std::string& itemUUid);
    static void donate(int count, const std::string& itemUUid);

protected:
    void onReply(const Dictionary& params) override;
};
