// Gives items to the player's civilization.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class PrestigeDonateCmd : public LuaCommandBase {
public:
    PrestigeDonateCmd(int count, const std::string& itemUUid);
    static void donate(int count, const std::string& itemUUid);
    /// Only its answer says how much more may be given.
    static bool isAwaited();
    bool handleReceive(const Dictionary& reply) override;

protected:
    void onReply(const Dictionary& params) override;
};
