// What happens in the game world while a player thinks: the sleepless players answer their questions after it.
#pragma once

#include <span>
#include <string_view>

struct WorldChange {
    std::string_view name;
    void (*happen)();
};

/// Each ends with the notifications that a host posts, and with a moment in which the screens follow.
std::span<const WorldChange> worldChanges();
