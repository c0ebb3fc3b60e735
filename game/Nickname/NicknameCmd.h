// Gives another player a nickname. The report of the battle then offers it no more.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class NicknameCmd : public FlyTextCommand {
public:
    NicknameCmd(const std::string& titleId, const std::string& uid, std::string time, std::string name);

protected:
    void onReply(const Dictionary& params) override;

private:
    std::string mTime;
    std::string mName;
};
