// The account and the server that the host logs in with. The device keeps them; whatever leads the player into another
// account or onto another server stores them here and has the game start anew (`host/GameRestart.h`).
#pragma once

#include <optional>
#include <string>

struct LoginKeys {
    struct Account {
        std::string uuid;
        /// Some accounts have none.
        std::string buildCode = {};
    };

    std::string uid;
    std::string ip;
    int port = 0;
    std::string zone;
    /// Whoever only moves to another server keeps his.
    std::optional<Account> account = {};
};

/// False, and all stays as it was, when one is missing: nobody could log in again.
bool storeLoginKeys(const LoginKeys& keys);
