// What the platform says about the account's holder.
#pragma once

/// Stays over logins: it is the account that counts, not the player.
struct DataController {
    /// Under the limit for addicted players.
    static inline bool isAddict = false;
    static inline bool isAuth = true;
    /// Identity must be proved while it isn't 0.
    static inline double realName = 0;
};
