/*
 * Sends a request through the controller of waiting commands and sorts its reply into success or
 * refusal. A reply that the command claims ends in `onReply` or `errorCallBack`, which derived
 * classes override, or in neither.
 */
#include "CommonLib/LuaCommandBase.h"

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "engine/Log.h"
#include "host/CommonHints.h"
#include "host/LuaController.h"

bool LuaCommandBase::send(const Sending& sending) {
    const auto held = ref(this);
    if (!held) logging::warn("the request " + name_ + " was not sent: make it with std::make_shared");
    return LuaCmdController::getInstance().sendCmd(held, sending);
}

void LuaCommandBase::tieTo(const Object* owner) {
    // Kept apart from the pointer, since an empty weak pointer counts as expired too. Tied to
    // null, a command is abandoned from the start.
    tied_ = true;
    owner_ = owner ? owner->weak_from_this() : std::weak_ptr<const Object>();
}

bool LuaCommandBase::handleReceive(const Dictionary& reply) {
    if (!isAnsweredBy(reply)) return false;
    // Held to the end of the function, so that the owner can't vanish while `onReply` runs.
    const auto owner = owner_.lock();
    // A reply without a dictionary of parameters is claimed, but no handler hears of it.
    if (!reply["params"].isDictionary()) return true;
    const Dictionary params = reply.dictionary("params");
    // Asked before the owner is, so a refusal is told even when the screen has gone.
    if (isRefusal(params)) {
        if (!isHushed_) errorCallBack(params);
    } else if (!isAbandoned()) {
        onReply(params);
    }
    return true;
}

void LuaCommandBase::errorCallBack(const Dictionary& params) {
    LuaController::flyHint(getLang(params.text("errorCode")));
}

void StrictCommand::errorCallBack(const Dictionary& params) {
    CCCommonUtilsForLua::flyHint(getLang(params.text("errorCode")));
}

void flyRefusal(const Dictionary& refusal) { CCCommonUtilsForLua::flyText(getLang(refusal.text("errorCode"))); }

void flyRefusalUnlessHostDoes(const Dictionary& refusal) {
    if (CCCommonUtilsForLua::isAllowShowHandleRecieveErrorDialog(refusal.text("errorCode"))) flyRefusal(refusal);
}
