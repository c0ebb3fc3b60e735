// The neutral lands as the server lists them, and the question before the player goes to one. Every list shares it.
#pragma once

#include <string>
#include <vector>

#include "host/ServerType.h"
#include "host/Value.h"

struct ListedNeutralLand {
    int worldId = 0;
    NeutralLandState stage = NeutralLandInit;
    /// Text id of what it yields most.
    std::string type;
    /// The kingdom that holds it; -1 for none.
    int owner = -1;

    std::string stageText() const;
    /// Nothing is yielded while the land rests.
    std::string product() const;
    /// Says why the player can't go there now, or asks him whether he wants to.
    void askToEnter() const;
};

/// Those of a reply to "neutral.worldinfo.list".
std::vector<ListedNeutralLand> readNeutralLands(const Dictionary& reply);
