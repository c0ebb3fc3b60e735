#include "game/HighTech/HighTechCommands.h"

#include "CommonLib/Lang.h"
#include "game/HighTech/HighTechController.h"
#include "host/CommonHints.h"

HighTechCommand::HighTechCommand(std::string name, const std::string& researchId) : LuaCommandBase(std::move(name)) {
    putParam("scienceid", Value(researchId).integer());
}

void HighTechCommand::errorCallBack(const Dictionary& params) {
    CCCommonUtilsForLua::flyText(getLang(params.text("errorCode")));
}

void HighTechResearchCmd::onReply(const Dictionary& params) {
    HighTechController::getInstance().endResearchHighTech(params);
}

void HighTechResearchByGoldCmd::onReply(const Dictionary& params) {
    HighTechController::getInstance().endResearchHighTechByGold(params);
}

void HighTechResearchImmediateCmd::onReply(const Dictionary& params) {
    HighTechController::getInstance().endResearchHighTechImmediate(params);
}
