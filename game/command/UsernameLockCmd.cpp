/*
 * Copies five fixed fields of the input into a request whose command name the caller chooses.
 */
#include "game/command/UsernameLockCmd.h"

UsernameLockCmd::UsernameLockCmd(std::string command, const Dictionary& input, Callback callback)
    : LuaCommandBase(std::move(command)), callback_(std::move(callback)) {
    for (const char* key : {"password", "password1", "password2", "emailAddr", "verifCode"})
        putParam(key, input.text(key, "nil"));
}
