// Tells the server that the player did a task outside the game.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class FSTaskCmd : public LuaCommandBase {
public:
    enum Platform : int { GameUpdated = 1, PageLiked = 2 };

    explicit FSTaskCmd(Platform platform) : LuaCommandBase("praise.receive") {
        putParam("platforom", static_cast<int>(platform));
    }

private:
    /// A refusal says nothing to the player.
    void errorCallBack(const Dictionary&) override {}
};
