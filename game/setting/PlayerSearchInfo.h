// A player whom the search has found.
#pragma once

#include <string>

#include "host/Value.h"

struct PlayerSearchInfo {
    explicit PlayerSearchInfo(const Dictionary& player)
        : uid(player.text("uid")),
          name(player.text("name")),
          pic(player.text("pic")),
          abbr(player.text("abbr")),
          serverId(player.integer("serverId", -1)) {}

    std::string uid;
    std::string name;
    /// His built-in picture, without its ending.
    std::string pic;
    /// Of his alliance; empty for none.
    std::string abbr;
    /// His kingdom; below 0 when nobody knows it.
    int serverId;
};
