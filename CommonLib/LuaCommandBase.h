// Requests to the game server. A feature derives one class for each of its commands.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Object.h"
#include "host/Value.h"

class Node;

/// How a request goes out. Whatever a press orders is sent.
struct Sending {
    /// For what can be had only once, or would cost more than was shown ("hero 7 star"): nothing else about that thing goes
    /// out before the answer, whatever button, row or page asks, and the player is told.
    std::string about = {};
    /// Has the waiting sign on it until any answer has come.
    Node* sign = nullptr;
    /// With the one sign that the host keeps for the whole game, over `sign` or over the whole window.
    bool covers = false;
};

/// One request. Make it with `std::make_shared` and send it; it then waits for its reply by itself:
/// `std::make_shared<SendFlowerCmd>(uid, 3)->send();`
class LuaCommandBase : public Object {
public:
    explicit LuaCommandBase(std::string name = {}) : name_(std::move(name)) {}

    void initWithName(std::string name) { name_ = std::move(name); }
    const std::string& getName() const { return name_; }
    void putParam(std::string_view key, Value value) { data_.set(key, std::move(value)); }
    const Dictionary& getData() const { return data_; }

    /// False when nothing was sent.
    bool send(const Sending& sending = {});
    bool sendAndRelease() { return send(); }
    /// Gives up the parameters; what is put afterwards begins anew.
    void releaseData() { data_ = Dictionary(); }
    /// For an answer that a screen only shows: it reaches nobody once `owner` is gone. What the player gets is taken in by
    /// the request or a controller, which need no tie. A refusal is told all the same.
    void tieTo(const Object* owner);

    /// Requests that share a name tell theirs by more than that.
    virtual bool isAnsweredBy(const Dictionary& reply) const { return reply.text("cmd") == name_; }
    /// False when the reply is not this command's; true claims it.
    virtual bool handleReceive(const Dictionary& reply);
    bool isRefusedBy(const Dictionary& reply) const { return isRefusal(reply.dictionary("params")); }
    /// It was the second half of a double press, and the first one is granted: its own refusal is not told.
    void hushRefusal() { isHushed_ = true; }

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
    std::string name_;
    Dictionary data_;
    std::weak_ptr<const Object> owner_;
    bool tied_ = false;
    bool isHushed_ = false;
};

/// Any "errorCode" refuses it, also an empty one. Its hint is another one of the host's.
class StrictCommand : public LuaCommandBase {
public:
    using LuaCommandBase::LuaCommandBase;

protected:
    bool isRefusal(const Dictionary& params) const override { return params.has("errorCode"); }
    void errorCallBack(const Dictionary& params) override;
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
