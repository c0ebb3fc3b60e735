#include "game/command/ArenaCommand.h"

#include "game/Arena/ArenaController.h"

namespace {

void takeState(const Dictionary& reply) { arena().endArenaInfo(reply); }
void takeTroops(const Dictionary& reply) { arena().endArenaTroop(reply); }

}  // namespace

ArenaInfoCommand::ArenaInfoCommand() : ArenaCommand("arena.info", takeState) {}
ArenaApplyCommand::ArenaApplyCommand() : ArenaCommand("arena.apply", takeState) {}
ArenaTroopCommand::ArenaTroopCommand() : ArenaCommand("show.arena.army", takeTroops) {}
ArenaEnterCommand::ArenaEnterCommand() : ArenaCommand("arena.enter", &ArenaController::endArenaEnter) {}
ArenaLeaveCommand::ArenaLeaveCommand() : ArenaCommand("arena.leave", &ArenaController::endArenaEnter) {}
