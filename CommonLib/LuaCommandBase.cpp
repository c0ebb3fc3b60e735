#include "CommonLib/LuaCommandBase.h"

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "host/LuaController.h"

bool LuaCommandBase::send() { return LuaCmdController::getInstance().sendCmd(ref(this)); }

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
