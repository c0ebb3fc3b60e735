/*
 * Hands an answer to the request's own call-back.
 */
#include "CommonLib/LuaCommand.h"

#include <utility>

#include "CommonLib/LuaCmdController.h"

bool LuaCommand::handleReceive(const Dictionary& reply) {
    if (!LuaCommandBase::handleReceive(reply)) return false;
    if (callback_ && !isAbandoned()) LuaCmdController::getInstance().keepWaiting(ref(this));
    return true;
}

void LuaCommand::onReply(const Dictionary& params) {
    // Emptied before the call, so the call-back runs at most once, even if another answer arrives
    // meanwhile.
    const Callback callback = std::exchange(callback_, nullptr);
    if (callback) callback(params);
}
