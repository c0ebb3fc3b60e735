// A dragon to look at: a kind as it is born, or the one that a player shared in the chat.
#pragma once

#include <string>
#include <vector>

#include "host/Value.h"

struct DragonPortrait {
    struct Skill {
        std::string id;
        int level = 1;
    };

    /// `params` came with a chat message when "fromShare" is 1.
    explicit DragonPortrait(const Dictionary& params);

    std::string powerText() const;
    /// One of its skills, or nothing.
    const Skill* find(const std::string& id) const;

    /// The rows of its kind and of its level.
    std::string baseId;
    std::string itemId;
    bool isShared = false;
    double power = 0;
    std::string name;   ///< of a shared one
    std::string owner;  ///< who shared it
    std::vector<Skill> skills;
};
