// Asks whether a name is free, and how long it is for the server.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"

class CheckNickNameCmd : public StrictCommand {
public:
    using Callback = std::function<void(const Dictionary& reply)>;

    CheckNickNameCmd(const std::string& name, Callback callback)
        : StrictCommand("user.check.nickName"), callback_(std::move(callback)) {
        putParam("nickName", name);
    }

    /// Of a name that nobody types any more neither verdict nor refusal is told.
    bool handleReceive(const Dictionary& reply) override {
        return isAbandoned() ? isAnsweredBy(reply) : StrictCommand::handleReceive(reply);
    }

protected:
    void onReply(const Dictionary& params) override {
        if (callback_) callback_(params);
    }
    void errorCallBack(const Dictionary& params) override { flyRefusalUnlessHostDoes(params); }

private:
    Callback callback_;
};
