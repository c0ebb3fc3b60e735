// Asks for the strengthened skills of the new army, and strengthens one.
#pragma once

#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

class Glory6StrengthenInfoCmd : public LuaCommandBase {
public:
    static std::shared_ptr<Glory6StrengthenInfoCmd> create() { return std::make_shared<Glory6StrengthenInfoCmd>(); }

    Glory6StrengthenInfoCmd() : LuaCommandBase("strengthen.info") {}

private:
    void onReply(const Dictionary& params) override;
};

class Glory6StrengthenMakeCmd : public LuaCommandBase {
public:
    /// The server's own id of the skill.
    static std::shared_ptr<Glory6StrengthenMakeCmd> create(const std::string& uuid);

    Glory6StrengthenMakeCmd() : LuaCommandBase("strengthen.upgrade") {}

private:
    void onReply(const Dictionary& params) override;
};
