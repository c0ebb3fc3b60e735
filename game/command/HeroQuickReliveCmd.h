// Brings a dead hero back at once, for an item.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

class HeroQuickReliveCmd : public LuaCommandBase {
public:
    static std::shared_ptr<HeroQuickReliveCmd> create(const std::string& heroId);

    HeroQuickReliveCmd() : LuaCommandBase("robgeneral.quickrelive") {}

private:
    void onReply(const Dictionary& params) override;
};
