// Requests about the sciences of the player's alliance.
#pragma once

#include "CommonLib/LuaCommandBase.h"

/// Fetches what the player and the alliance have researched. A refusal isn't told: the tree stays as it was.
class ScienceDataInitCmd : public StrictCommand {
public:
    ScienceDataInitCmd() : StrictCommand("science.data.init") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};

/// Recommends a science to the members, or withdraws that. A refusal isn't told either.
class RecScienceAllianceCmd : public StrictCommand {
public:
    RecScienceAllianceCmd(bool isUse, int scienceId);

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};
