#include "CommonLib/Request.h"

#include <memory>
#include <string>
#include <utility>

#include "CommonLib/LuaCmdController.h"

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

void request(std::string_view name, const Dictionary& params, std::function<void(const Dictionary& reply)> onReply,
             const std::string& about) {
    make(name, params, std::move(onReply))->send(about);
}

void request(const Object* screen, std::string_view name, const Dictionary& params,
             std::function<void(const Dictionary& reply)> onReply) {
    const auto command = make(name, params, std::move(onReply));
    command->tieTo(screen);
    command->send();
}

bool isRequested(std::string_view name) { return LuaCmdController::getInstance().isOut(name); }
