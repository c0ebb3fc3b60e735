/*
 * Hands each reply to the expedition controller, which keeps the state and notifies the views. A
 * claim carries the milestone's id, and the controller picks between the two claim commands by the
 * milestone's type.
 */
#include "game/fortress/FortressCommand.h"

#include "game/fortress/FortressController.h"

void FortressPointCommand::onReply(const Dictionary& params) { expedition().endGetPointData(params); }

FortressGetMyRwdCommand::FortressGetMyRwdCommand(const std::string& milestone)
    : FlyTextCommand("newexpidition.takepersonreward") {
    putParam("id", milestone);
}
void FortressGetMyRwdCommand::onReply(const Dictionary& params) { expedition().endGetMyRwd(params); }

FortressGetAllRwdCommand::FortressGetAllRwdCommand(const std::string& milestone)
    : FlyTextCommand("newexpidition.takealliancereward") {
    putParam("id", milestone);
}
void FortressGetAllRwdCommand::onReply(const Dictionary& params) { expedition().endGetAllRwd(params); }

void FortressGetHistoryCommand::onReply(const Dictionary& params) { expedition().endGetHistoryData(params); }
