// Requests to the game server. A feature derives one class for each of its commands.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"
#include "host/Value.h"

/// One request. Make it with `std::make_shared` and send it; it then waits for its reply by itself:
/// `std::make_shared<SendFlowerCmd>(uid, 3)->send();`
class LuaCommandBase : public Object {
public:
    explicit LuaCommandBase(std::string name = {}) : name_(std::move(name)) {}

    void initWithName(std::string name) { name_ = std::move(name); }
    const std::string& getName() const { return name_; }
    void putParam(std::string_view key, Value value) { data_.set(key, std::move(value)); }
    const Dictionary& getData() const { return data_; }

    /// The button that sends it is disabled until the answer. False when it was not sent: the player has just sent the
    /// same, it has no name, or it is not held by a shared pointer.
    bool send();
    bool sendAndRelease() { return send(); }
    /// A successful reply reaches nobody once `owner` is gone: for one that a screen only shows. What the player gets by
    /// it is taken in by the request or a controller, which need no tie. A refusal is told all the same.
    void tieTo(const Object* owner);

    /// The same command with the same parameters, for the same screen.
    bool isSameAs(const LuaCommandBase& other) const;

    /// False when the reply is not this command's; true claims it.
    virtual bool handleReceive(const Dictionary& reply);

protected:
    /// The server did as asked. `params` repeats the request's parameters under "infoDic" in many replies.
    virtual void onReply(const Dictionary& params) { static_cast<void>(params); }
    /// The server refused. Shows the text of "errorCode" unless a command takes refusals itself.
    virtual void errorCallBack(const Dictionary& params);
    /// Whoever wanted the answer is gone.
    bool isAbandoned() const { return tied_ && owner_.expired(); }

private:
    std::string name_;
    Dictionary data_;
    std::weak_ptr<const Object> owner_;
    bool tied_ = false;
};
