#include "CommonLib/Request.h"

#include <memory>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/RequestAbout.h"
#include "CommonLib/SendAbout.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class Request : public LuaCommandBase {
public:
    Request(std::string_view name, std::function<void(const Dictionary&)> onReply)
        : LuaCommandBase(std::string(name)), onReply_(std::move(onReply)) {}

private:
    void onReply(const Dictionary& params) override {
        if (onReply_) onReply_(params);
    }

    std::function<void(const Dictionary&)> onReply_;
};

/// Asks how things stand when it can't be known whether it was carried out.
class RequestOnce : public Request {
public:
    RequestOnce(std::string_view name, std::function<void(const Dictionary&)> onReply, std::function<void()> renew)
        : Request(name, std::move(onReply)), renew_(std::move(renew)) {}

private:
    void errorCallBack(const Dictionary& params) override {
        Request::errorCallBack(params);
        renew_();
    }

    std::function<void()> renew_;
};

template <class Command = Request, class... Handlers>
std::shared_ptr<Command> make(std::string_view name, const Dictionary& params, Handlers... handlers) {
    const auto command = std::make_shared<Command>(name, std::move(handlers)...);
    for (const auto& [key, value] : params) command->putParam(key, value);
    return command;
}

}  // namespace

void request(std::string_view name, const Dictionary& params, std::function<void(const Dictionary& reply)> onReply) {
    make(name, params, std::move(onReply))->send();
}

void request(const Object* screen, std::string_view name, const Dictionary& params,
             std::function<void(const Dictionary& reply)> onReply) {
    const auto command = make(name, params, std::move(onReply));
    command->tieTo(screen);
    command->send();
}

bool requestAbout(const std::string& subject, std::string_view name, const Dictionary& params,
                  std::function<void(const Dictionary& reply)> onReply, std::function<void()> renew) {
    if (!renew) return sendAbout(subject, make(name, params, std::move(onReply)));
    const auto command = make<RequestOnce>(name, params, std::move(onReply), renew);
    CCSafeNotificationCenter::registerScriptObserver(
        command.get(),
        [subject, renew = std::move(renew)](const Value& lost) {
            if (lost.text() == subject) renew();
        },
        kAnswerLost);
    return sendAbout(subject, command);
}
