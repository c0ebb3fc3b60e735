// The requests of alliance help.
#pragma once

#include <string>

#include "CommonLib/LuaCommandBase.h"

class AllianceHelpCmd : public StrictCommand {
public:
    using StrictCommand::StrictCommand;

private:
    void errorCallBack(const Dictionary& params) override { flyRefusalUnlessHostDoes(params); }
};

/// Fetches the open requests of the alliance.
class AllianceShowHelpCmd : public AllianceHelpCmd {
public:
    AllianceShowHelpCmd() : AllianceHelpCmd("al.showhelp") {}

private:
    void onReply(const Dictionary& params) override;
};

/// Helps one request.
class AllianceRenderHelpCmd : public AllianceHelpCmd {
public:
    explicit AllianceRenderHelpCmd(const std::string& helpId) : AllianceHelpCmd("al.renderhelp") {
        putParam("helpId", helpId);
    }
};
