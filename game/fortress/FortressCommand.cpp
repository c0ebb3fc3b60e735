#include "game/fortress/FortressCommand.h"

#include "CommonLib/Lang.h"
#include "game/fortress/FortressController.h"
#include "host/CommonHints.h"

namespace {

FortressController& expedition() { return FortressController::getInstance(); }

void tellRefusal(const Dictionary& params) { CCCommonUtilsForLua::flyText(getLang(params.text("errorCode"))); }

}  // namespace

void FortressPointCommand::take(const Dictionary& params) { expedition().endGetPointData(params); }

FortressGetMyRwdCommand::FortressGetMyRwdCommand(const std::string& milestone)
    : FortressCommand("newexpidition.takepersonreward") {
    putParam("id", milestone);
}
void FortressGetMyRwdCommand::take(const Dictionary& params) { expedition().endGetMyRwd(params); }
void FortressGetMyRwdCommand::errorCallBack(const Dictionary& params) { tellRefusal(params); }

FortressGetAllRwdCommand::FortressGetAllRwdCommand(const std::string& milestone)
    : FortressCommand("newexpidition.takealliancereward") {
    putParam("id", milestone);
}
void FortressGetAllRwdCommand::take(const Dictionary& params) { expedition().endGetAllRwd(params); }
void FortressGetAllRwdCommand::errorCallBack(const Dictionary& params) { tellRefusal(params); }

void FortressGetHistoryCommand::take(const Dictionary& params) { expedition().endGetHistoryData(params); }
