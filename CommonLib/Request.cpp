#include "CommonLib/Request.h"

#include <memory>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/RequestAbout.h"
#include "CommonLib/SendAbout.h"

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

std::shared_ptr<Request> make(std::string_view name, const Dictionary& params,
                              std::function<void(const Dictionary&)> onReply) {
    const auto command = std::make_shared<Request>(name, std::move(onReply));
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
                  std::function<void(const Dictionary& reply)> onReply) {
    return sendAbout(subject, make(name, params, std::move(onReply)));
}
