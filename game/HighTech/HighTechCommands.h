// The requests for a research: with time, with gold for the missing resources, and at once.
#pragma once

#include "CommonLib/LuaCommandBase.h"

// Base of the three requests, which differ in their command name and in the reply they pass on.
// The constructor is protected, so only a derived request can be made.
class HighTechCommand : public FlyTextCommand {
protected:
    HighTechCommand(std::string name, const std::string& researchId);
};

class HighTechResearchCmd : public HighTechCommand {
public:
    explicit HighTechResearchCmd(const std::string& researchId) : HighTechCommand("sagatower.research", researchId) {}

protected:
    void onReply(const Dictionary& params) override;
};

// The reply starts the research like a timed one, but also carries the gold to take.
class HighTechResearchByGoldCmd : public HighTechCommand {
public:
    explicit HighTechResearchByGoldCmd(const std::string& researchId)
        : HighTechCommand("sagatower.research_by_gold", researchId) {}

protected:
    void onReply(const Dictionary& params) override;
};

// The reply ends the research straight away.
class HighTechResearchImmediateCmd : public HighTechCommand {
public:
    explicit HighTechResearchImmediateCmd(const std::string& researchId)
        : HighTechCommand("sagatower.research_immediately", researchId) {}

protected:
    void onReply(const Dictionary& params) override;
};
