/*
 * Puts the research id into a request as a number, and hands each reply to the controller's method
 * for that kind of start.
 */
#include "game/HighTech/HighTechCommands.h"

#include "game/HighTech/HighTechController.h"

HighTechCommand::HighTechCommand(std::string name, const std::string& researchId) : FlyTextCommand(std::move(name)) {
    putParam("scienceid", Value(researchId).integer());
}

// A timed start spends no gold, so its reply takes none.
void HighTechResearchCmd::onReply(const Dictionary& params) { sciences().endResearchHighTech(params); }

void HighTechResearchByGoldCmd::onReply(const Dictionary& params) { sciences().endResearchHighTechByGold(params); }

void HighTechResearchImmediateCmd::onReply(const Dictionary& params) {
    sciences().endResearchHighTechImmediate(params);
}
