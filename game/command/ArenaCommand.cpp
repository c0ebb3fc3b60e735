#include "game/command/ArenaCommand.h"

#include "game/Arena/ArenaController.h"

void ArenaInfoCommand::onReply(const Dictionary& reply) { ArenaController::getInstance().endArenaInfo(reply); }
void ArenaApplyCommand::onReply(const Dictionary& reply) { ArenaController::getInstance().endArenaInfo(reply); }
void ArenaTroopCommand::onReply(const Dictionary& reply) { ArenaController::getInstance().endArenaTroop(reply); }
void ArenaEnterCommand::onReply(const Dictionary& reply) { ArenaController::getInstance().endArenaEnter(reply); }
