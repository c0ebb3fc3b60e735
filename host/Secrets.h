// What is never written where others could read it: logs, journals, the lines of a session.
#pragma once

#include <string_view>

/// By its key, a value that only the player may know: a password, a code, a login key, an address, payment data.
bool namesSecret(std::string_view key);
