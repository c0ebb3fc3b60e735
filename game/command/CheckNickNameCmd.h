// Asks whether a name is free, and how long it is for the server.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/CommonHints.h"

class CheckNickNameCmd : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;

    CheckNickNameCmd(const std::string& name, Callback callback)
        : LuaCommandBase("user.check.nickName"), callback_(std::move(callback)) {
        putParam("nickName", name);
    }

protected:
    void onReply(const Dictionary& params) override {
        if (callback_) callback_(params);
    }
    void errorCallBack(const Dictionary& params) override {
        const std::string code = params.text("errorCode");
        if (CCCommonUtilsForLua::isAllowShowHandleRecieveErrorDialog(code)) CCCommonUtilsForLua::flyText(getLang(code));
    }

private:
    Callback callback_;
};
