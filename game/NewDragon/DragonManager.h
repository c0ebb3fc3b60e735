// The player's pet dragons.
#pragma once

#include "host/Value.h"

class DragonManager {
public:
    static DragonManager& getInstance();

    void initDragonDataConfig(const Dictionary& config) {
        if (config.has("dragon")) dragonConfig = config.dictionary("dragon");
    }
    void purge() { *this = {}; }

    /// The settings group "dragon".
    Dictionary dragonConfig;
};
