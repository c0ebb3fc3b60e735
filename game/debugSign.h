// The marker file that switches debug mode on.
#pragma once

/// Debug mode is on when the file "lua_debug_file_sign" lies in the writable path; otherwise the switch stays as it is.
void readDebugSign();
