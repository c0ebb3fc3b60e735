// Which game account a question is about, as the player knows it.
#pragma once

#include <string>

#include "CommonLib/Lang.h"
#include "host/Value.h"

/// Its kingdom, name and level, a line each.
inline std::string accountLines(const Dictionary& account) {
    const auto line = [](const char* label, const std::string& value) {
        return "          " + getLang(label) + "  " + value + "\n";
    };
    return line("108755", account.text("serverId")) + line("105297", account.text("gameUserName")) +
           line("105298", account.text("gameUserLevel"));
}
