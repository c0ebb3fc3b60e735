#include "CommonLib/LuaCommandBase.h"

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "engine/Log.h"
#include "host/LuaController.h"

bool LuaCommandBase::send() {
    const auto held = ref(this);
    if (!held) logging::warn("the request " + name_ + " was not sent: make it with std::make_shared");
    return LuaCmdController::getInstance().sendCmd(held);
}

void LuaCommandBase::tieTo(const Object* owner) {
    tied_ = true;
    owner_ = owner ? owner->weak_from_this() : std::weak_ptr<const Object>();
}

bool LuaCommandBase::handleReceive(const Dictionary& reply) {
    if (reply.text("cmd") != name_) return false;
    const auto owner = owner_.lock();
    if (!reply["params"].isDictionary() || isAbandoned()) return true;
    const Dictionary params = reply.dictionary("params");
    if (params.text("errorCode").empty()) {
        onReply(params);
    } else {
        errorCallBack(params);
    }
    return true;
}

void LuaCommandBase::errorCallBack(const Dictionary& params) {
    LuaController::flyHint("", "", getLang(params.text("errorCode")));
}
