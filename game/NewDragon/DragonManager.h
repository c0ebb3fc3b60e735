// The player's pet dragons.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DragonManager : public Controller<DragonManager> {
public:
    void initDragonDataConfig(const Dictionary& config) {
        if (config.has("dragon")) dragonConfig = config.dictionary("dragon");
    }

    /// The settings group "dragon".
    Dictionary dragonConfig;
};
