// Requests about the sciences of the player's alliance.
#pragma once

#include <memory>

#include "CommonLib/LuaCommandBase.h"

/// Fetches what the player and the alliance have researched. A refusal isn't told: the tree stays as it was.
class ScienceDataInitCmd : public StrictCommand {
public:
    static std::shared_ptr<ScienceDataInitCmd> create() { return std::make_shared<ScienceDataInitCmd>(); }

    ScienceDataInitCmd() : StrictCommand("science.data.init") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}
};

/// Recommends a science to the members, or withdraws that. A refusal isn't told either.
class RecScienceAllianceCmd : public StrictCommand {
public:
    static std::shared_ptr<RecScienceAllianceCmd> create(bool isUse, int scienceId);

    RecScienceAllianceCmd() : StrictCommand("al.targetscience.set") {}

private:
    void onReply(const Dictionary& params) override;
    void errorCallBack(const Dictionary&) override {}

    bool isUse_ = false;
    int scienceId_ = 0;
};
