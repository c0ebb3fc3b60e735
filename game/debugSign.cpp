/*
 * Looks for a marker file and turns the debug switch on when it exists.
 */
#include "game/debugSign.h"

#include "CommonLib/debug.h"
#include "engine/Files.h"

void readDebugSign() {
    if (files::exists(files::writablePath() + "/lua_debug_file_sign")) LUA_DEBUG = 1;
}
