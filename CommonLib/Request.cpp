/*
 * Builds a command from a name, parameters and call-backs, ties it to whoever asks and sends it.
 * Both kinds of request share one template, which differs only in the base class that judges the
 * reply. The questions about requests under way go to the one LuaCmdController.
 */
#include "CommonLib/Request.h"

#include <memory>
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/LuaCmdController.h"
#include "host/LuaController.h"

namespace {

using Take = std::function<void(const Dictionary&)>;

// The base decides what counts as a refusal: with StrictCommand an error code is enough. The
// parameters are put in by the constructor, so the command is complete before it is tied or sent.
template <typename Command>
class Request : public Command {
public:
    Request(std::string_view name, const Dictionary& params, Take onReply, Take refused = {})
        : Command(std::string(name)), onReply_(std::move(onReply)), refused_(std::move(refused)) {
        for (const auto& [key, value] : params) this->putParam(key, value);
    }

private:
    void onReply(const Dictionary& params) override {
        // An empty call-back is allowed: the request is then sent for its effect alone.
        if (onReply_) onReply_(params);
    }
    void errorCallBack(const Dictionary& params) override {
        // Without a handler of its own a refusal takes the base class's way. A handler is called
        // only while the command isn't abandoned, since it may use a screen that has closed.
        if (!refused_) Command::errorCallBack(params);
        else if (!this->isAbandoned()) refused_(params);
    }

    Take onReply_, refused_;
};

}  // namespace

void request(const Asker& asker, std::string_view name, const Dictionary& params, Take onReply,
             const Sending& sending) {
    const auto command = std::make_shared<Request<LuaCommandBase>>(name, params, std::move(onReply));
    // Tied before it is sent, so that no answer can find the command without its screen.
    asker.tie(*command);
    command->send(sending);
}

void strictRequest(const Asker& asker, std::string_view name, const Dictionary& params, Take onReply, Take refused,
                   const Sending& sending) {
    const auto command = std::make_shared<Request<StrictCommand>>(name, params, std::move(onReply), std::move(refused));
    asker.tie(*command);
    command->send(sending);
}

bool isRequested(std::string_view name) { return LuaCmdController::getInstance().isOut(name); }
bool isAwaited(std::string_view about) { return LuaCmdController::getInstance().isOutAbout(about); }
void takeSignOff(const Node* node) { LuaCmdController::getInstance().takeSignOff(node); }
void tellAnswerAwaited() { LuaController::flyHint(getLang("answer_awaited")); }
