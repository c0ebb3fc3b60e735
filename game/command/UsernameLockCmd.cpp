#include "game/command/UsernameLockCmd.h"

std::shared_ptr<UsernameLockCmd> UsernameLockCmd::create(std::string command, const Dictionary& input,
                                                         Callback callback) {
    auto request = std::make_shared<UsernameLockCmd>(std::move(command));
    for (const char* key : {"password", "password1", "password2", "emailAddr", "verifCode"}) {
        request->putParam(key, input.text(key, "nil"));
    }
    request->callback_ = std::move(callback);
    return request;
}
