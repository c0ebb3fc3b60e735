// The requests around an account's lock.
#pragma once

#include <functional>

#include "CommonLib/LuaCommandBase.h"

class UsernameLockCmd : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& reply)>;

    /// `input` holds what the player typed; the server gets the text "nil" for everything else.
    UsernameLockCmd(std::string command, const Dictionary& input, Callback callback);

private:
    void onReply(const Dictionary& params) override {
        if (callback_) callback_(params);
    }

    Callback callback_;
};
