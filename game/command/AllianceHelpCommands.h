// The requests of alliance help.
#pragma once

#include <memory>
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
    static std::shared_ptr<AllianceShowHelpCmd> create() {
        return std::make_shared<AllianceShowHelpCmd>("al.showhelp");
    }
    using AllianceHelpCmd::AllianceHelpCmd;

private:
    void onReply(const Dictionary& params) override;
};

/// Helps one request.
class AllianceRenderHelpCmd : public AllianceHelpCmd {
public:
    static std::shared_ptr<AllianceRenderHelpCmd> create(const std::string& helpId);
    using AllianceHelpCmd::AllianceHelpCmd;
};
