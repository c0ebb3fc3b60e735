// Requests to the game server. A feature derives one class for each of its commands.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"
#include "host/Value.h"

class Node;

/// One request. Make it with `std::make_shared` and send it; it then waits for its reply by itself:
/// `std::make_shared<SendFlowerCmd>(uid, 3)->send();`
class LuaCommandBase : public Object {
public:
    explicit LuaCommandBase(std::string name = {}) : name_(std::move(name)) {}
    ~LuaCommandBase() override { endWaiting(); }

    void initWithName(std::string name) { name_ = std::move(name); }
    const std::string& getName() const { return name_; }
    void putParam(std::string_view key, Value value) { data_.set(key, std::move(value)); }
    const Dictionary& getData() const { return data_; }

    /// The button whose press sends it is disabled until the answer, and the same goes out once. Where a different order
    /// would pay twice or at another price than shown, `about` names the thing ("hero 7 star"): nothing else about it goes
    /// out meanwhile, whatever button, row or page asks, and the player is told. False when nothing was sent.
    bool send(const std::string& about = {});
    /// Sends it under the host's waiting sign, over a node or over the whole window, until any answer has come.
    bool sendWaiting(Node* over = nullptr);
    /// For a question whose answer a screen only shows (a search, a list): each press sends it, and the answer reaches
    /// nobody once `owner` is gone. What the player gets is taken in by the request or a controller, which need no tie.
    /// A refusal is told all the same.
    void tieTo(const Object* owner);
    bool onlyAsks() const { return tied_; }

    /// Requests that share a name tell theirs by more than that.
    virtual bool isAnsweredBy(const Dictionary& reply) const { return reply.text("cmd") == name_; }
    /// False when the reply is not this command's; true claims it.
    virtual bool handleReceive(const Dictionary& reply);

protected:
    /// The server did as asked. `params` repeats the request's parameters under "infoDic" in many replies.
    virtual void onReply(const Dictionary& params) { static_cast<void>(params); }
    /// The server refused. Shows the text of "errorCode" unless a command takes refusals itself.
    virtual void errorCallBack(const Dictionary& params);
    /// An error without a text is none; see `StrictCommand`.
    virtual bool isRefusal(const Dictionary& params) const { return !params.text("errorCode").empty(); }
    /// Whoever wanted the answer is gone.
    bool isAbandoned() const { return tied_ && owner_.expired(); }

private:
    void endWaiting();

    std::string name_;
    Dictionary data_;
    std::weak_ptr<const Object> owner_;
    bool tied_ = false;
    bool hasSign_ = false;
};

/// Any "errorCode" refuses it, also an empty one.
class StrictCommand : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    bool isRefusal(const Dictionary& params) const override { return params.has("errorCode"); }
};

/// Shows a refusal as plain text that floats over the screen, in place of the usual hint.
void flyRefusal(const Dictionary& refusal);
/// The same, unless the host shows this one in its own way.
void flyRefusalUnlessHostDoes(const Dictionary& refusal);

/// A strict one whose refusals float over the screen as plain text.
class FlyTextCommand : public StrictCommand {
public:
    using StrictCommand::StrictCommand;

protected:
    void errorCallBack(const Dictionary& refusal) override { flyRefusal(refusal); }
};
