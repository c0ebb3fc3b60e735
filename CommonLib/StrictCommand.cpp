/*
 * Hands a reply to `errorCallBack` when it answers this command and has an errorCode, whatever the
 * code's value; the base class handles the rest.
 */
#include "CommonLib/StrictCommand.h"

bool StrictCommand::handleReceive(const Dictionary& reply) {
    const Dictionary params = reply.dictionary("params");
    if (!isAnsweredBy(reply) || !params.has("errorCode")) return LuaCommandBase::handleReceive(reply);
    errorCallBack(params);
    return true;
}
