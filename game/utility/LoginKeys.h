// The account and the server that the host logs in with. The device keeps them; whatever leads the player into another
// account or onto another server stores them here and has the game start anew (`host/GameRestart.h`).
#pragma once

#include <optional>
#include <string>

#include "host/Value.h"

struct LoginKeys {
    struct Account {
        std::string uuid;
        /// Some accounts have none.
        std::string buildCode = {};
    };

    std::string uid;
    std::string ip;
    /// A number, or the text of one.
    Value port = 0;
    std::string zone;
    /// Whoever only moves to another server keeps his.
    std::optional<Account> account = {};

    /// With less than this nobody could log in again.
    bool isWhole() const;
};

/// False, and all stays as it was, when they aren't whole.
bool storeLoginKeys(const LoginKeys& keys);
