// A request that needs nothing but a call-back.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "CommonLib/LuaCommandBase.h"

/// Hands the reply's parameters to its call-back. After a refusal it goes on waiting, so that a later success of the
/// same command still reaches the caller.
class LuaCommand : public LuaCommandBase {
public:
    using Callback = std::function<void(const Dictionary& params)>;

    LuaCommand(std::string name, Callback callback) : LuaCommandBase(std::move(name)), callback_(std::move(callback)) {}
    static std::shared_ptr<LuaCommand> create(std::string name, Callback callback) {
        return std::make_shared<LuaCommand>(std::move(name), std::move(callback));
    }

    bool handleReceive(const Dictionary& reply) override;

private:
    void onReply(const Dictionary& params) override;

    Callback callback_;
};
