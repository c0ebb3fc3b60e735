// One-off requests whose answers go by name to the call-backs of their screen.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"

/// A refused one keeps its call-back: it hears the next answer of that name. `request` is for an answer of one's own.
class LuaCommand : public LuaCommandBase {
public:
    /// A screen's call-backs, one for each command.
    using Callbacks = std::map<std::string, std::function<void(const Dictionary& params)>, std::less<>>;

    LuaCommand(std::string name, std::shared_ptr<Callbacks> callbacks)
        : LuaCommandBase(std::move(name)), callbacks_(std::move(callbacks)) {}

    static std::shared_ptr<LuaCommand> create(const std::shared_ptr<Callbacks>& callbacks, const std::string& name,
                                              std::function<void(const Dictionary& params)> callback) {
        callbacks->insert_or_assign(name, std::move(callback));
        return std::make_shared<LuaCommand>(name, callbacks);
    }

    bool isAnsweredBy(const Dictionary& reply) const override { return callbacks_->contains(reply.text("cmd")); }
    bool handleReceive(const Dictionary& reply) override {
        answered_ = reply.text("cmd");
        return LuaCommandBase::handleReceive(reply);
    }

protected:
    void onReply(const Dictionary& params) override {
        // The call-back may order the same again.
        if (const auto callback = callbacks_->extract(answered_)) callback.mapped()(params);
    }

private:
    std::shared_ptr<Callbacks> callbacks_;
    std::string answered_;
};
