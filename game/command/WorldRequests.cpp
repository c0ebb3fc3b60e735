#include "game/command/WorldRequests.h"

#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

std::shared_ptr<WorldDetailCommand> WorldDetailCommand::create(int tileIndex, int serverId) {
    auto command = std::make_shared<WorldDetailCommand>();
    command->putParam("point", tileIndex);
    command->putParam("serverId", serverId);
    return command;
}

void WorldDetailCommand::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(GET_WORLD_DETAIL_CMD_BACK, params);
}

std::shared_ptr<WorldMarchDetailUpdateCommand> WorldMarchDetailUpdateCommand::create(const std::string& uuid) {
    auto command = std::make_shared<WorldMarchDetailUpdateCommand>();
    command->putParam("uuid", uuid);
    return command;
}

void WorldMarchDetailUpdateCommand::onReply(const Dictionary& params) {
    CCSafeNotificationCenter::postNotification(GET_MARCH_DETAIL_UPDATE_COMMAND, params);
}
