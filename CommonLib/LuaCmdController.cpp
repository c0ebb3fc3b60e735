#include "CommonLib/LuaCmdController.h"

#include <algorithm>

#include "CommonLib/Events.h"
#include "host/LuaController.h"

namespace {

const EventRow events[] = {
    {"lua_cmd_back", withData<[](const Dictionary& reply) { LuaCmdController::getInstance().onGetCmdBack(reply); }>},
};
const EventRows eventRows(EventTable::first(), events);

}  // namespace

bool LuaCmdController::sendCmd(const std::shared_ptr<LuaCommandBase>& command) {
    if (!command || command->getName().empty()) return false;
    // It waits before it is sent: a host may answer at once.
    pending_.push_back(command);
    LuaController::sendCMD(command->getName(), command->getData());
    return true;
}

void LuaCmdController::onGetCmdBack(const Dictionary& reply) {
    // Handlers send further commands and may purge this list; only those that waited before are asked.
    const auto waiting = pending_;
    for (auto command = waiting.rbegin(); command != waiting.rend(); ++command) {
        if (!(*command)->handleReceive(reply)) continue;
        const auto place = std::find(pending_.rbegin(), pending_.rend(), *command);
        if (place != pending_.rend()) pending_.erase(std::next(place).base());
        return;
    }
}

void LuaCmdController::keepWaiting(const std::shared_ptr<LuaCommandBase>& command) {
    if (command) pending_.insert(pending_.begin(), command);
}
