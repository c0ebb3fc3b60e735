// The turning points of a login, and what features do at each of them.
#pragma once

#include <span>

#include "host/Value.h"

enum class Moment {
    BeforeGame,  ///< the game is about to be entered
    LoginData,   ///< the player's data: a dictionary with a key or more for each feature
    ConfigData,  ///< its configuration part: groups of settings by name
    DataEnd,     ///< all data has arrived: the first requests go out
    Purge,       ///< the player leaves: nothing of his may stay
};

/// The order counts where one feature builds on another: leave gaps, and give each step a place of its own.
struct LifecycleRow {
    Moment moment;
    int order;
    /// The host's data, empty at moments that bring none. It is large: read your keys, never convert it whole.
    void (*run)(const Dictionary& data);
};

namespace lifecycle {
void add(std::span<const LifecycleRow> rows);
void run(Moment moment, const Dictionary& data = {});
}  // namespace lifecycle

/// Registers a feature's steps: `const LifecycleRow steps[] = {...}; const LifecycleRows rows(steps);`
struct LifecycleRows {
    explicit LifecycleRows(std::span<const LifecycleRow> rows) { lifecycle::add(rows); }
};
