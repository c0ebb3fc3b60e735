#include "CommonLib/Request.h"

#include <memory>
#include <utility>

#include "CommonLib/LuaCmdController.h"

namespace {

using Take = std::function<void(const Dictionary&)>;

template <typename Command>
class Request : public Command {
public:
    Request(std::string_view name, const Dictionary& params, Take onReply, Take refused = {})
        : Command(std::string(name)), onReply_(std::move(onReply)), refused_(std::move(refused)) {
        for (const auto& [key, value] : params) this->putParam(key, value);
    }

private:
    void onReply(const Dictionary& params) override {
        if (onReply_) onReply_(params);
    }
    void errorCallBack(const Dictionary& params) override {
        if (refused_) refused_(params);
        else Command::errorCallBack(params);
    }

    Take onReply_, refused_;
};

}  // namespace

void request(std::string_view name, const Dictionary& params, Take onReply, const std::string& about) {
    std::make_shared<Request<LuaCommandBase>>(name, params, std::move(onReply))->send(about);
}

void request(const Object* screen, std::string_view name, const Dictionary& params, Take onReply) {
    const auto command = std::make_shared<Request<LuaCommandBase>>(name, params, std::move(onReply));
    command->tieTo(screen);
    command->send();
}

void strictRequest(std::string_view name, const Dictionary& params, Take onReply, Take refused,
                   const std::string& about) {
    std::make_shared<Request<StrictCommand>>(name, params, std::move(onReply), std::move(refused))->send(about);
}

bool isRequested(std::string_view name) { return LuaCmdController::getInstance().isOut(name); }
