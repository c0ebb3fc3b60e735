// Asks for the strengthened skills of the new army, and strengthens one.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class Glory6StrengthenInfoCmd : public LuaCommandBase {
public:
    Glory6StrengthenInfoCmd() : LuaCommandBase("strengthen.info") {}

private:
    void onReply(const Dictionary& params) override;
};

class Glory6StrengthenMakeCmd : public LuaCommandBase {
public:
    /// The server's own id of the skill.
    explicit Glory6StrengthenMakeCmd(const std::string& uuid) : LuaCommandBase("strengthen.upgrade") {
        putParam("uuid", uuid);
    }

private:
    void onReply(const Dictionary& params) override;
};
