// Chooses the player's civilization, or changes it.
#pragma once

#include "CommonLib/LuaCommandBase.h"

class RaceSettingCmd : public LuaCommandBase {
public:
    explicit RaceSettingCmd(int type) : LuaCommandBase("civilization.change"), type_(type) {
        putParam("civilization_type", type);
    }

protected:
    /// Takes the new civilization in, whatever became of the screen.
    void onReply(const Dictionary& params) override;

private:
    int type_;
};
