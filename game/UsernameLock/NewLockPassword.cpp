/*
 * Compares the two typed passwords and stops with a hint if they differ; otherwise sends the whole
 * input under the given command. The caller's callback runs only if the reply reports success.
 */
#include "game/UsernameLock/NewLockPassword.h"

#include <utility>

#include "CommonLib/Lang.h"
#include "game/command/UsernameLockCmd.h"
#include "host/CommonHints.h"

void sendNewLockPassword(std::string command, const Dictionary& input, std::function<void()> done) {
    if (input.text("password1") != input.text("password2")) return CCCommonUtilsForLua::flyHint(getLang("301021"));
    const auto answered = [done = std::move(done)](const Dictionary& reply) {
        const Value success = reply["success"];
        // A boolean has to be true; a success value of another kind counts by being there.
        if (success && (success.kind() != Value::Kind::Boolean || success.boolean())) done();
    };
    std::make_shared<UsernameLockCmd>(std::move(command), input, answered)->send();
}
