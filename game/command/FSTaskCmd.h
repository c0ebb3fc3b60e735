// Tells the server that the player did a task outside the game.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

class FSTaskCmd : public LuaCommandBase {
public:
    enum Platform : int { GameUpdated = 1, PageLiked = 2 };

    /// A refusal says nothing to the player: `refused` takes back what was shown in advance.
    explicit FSTaskCmd(Platform platform, std::function<void()> refused = {})
        : LuaCommandBase("praise.receive"), refused_(std::move(refused)) {
        putParam("platforom", static_cast<int>(platform));
    }

private:
    void errorCallBack(const Dictionary&) override {
        if (refused_) refused_();
    }

    std::function<void()> refused_;
};
