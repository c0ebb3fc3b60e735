// Brings a dead hero back at once, for an item.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class HeroQuickReliveCmd : public LuaCommandBase {
public:
    explicit HeroQuickReliveCmd(const std::string& heroId) : LuaCommandBase("robgeneral.quickrelive") {
        putParam("generalid", heroId);
    }

private:
    void onReply(const Dictionary& params) override;
};
