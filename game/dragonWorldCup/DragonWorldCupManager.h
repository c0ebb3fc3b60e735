// The dragon world cup, a tournament of alliances.
#pragma once

#include "host/Value.h"

class DragonWorldCupManager {
public:
    static DragonWorldCupManager& getInstance();

    /// Reads the areas of the tournament once.
    void initConfig();
    void purge() { *this = {}; }

    /// The player is on the server where the battles of all kingdoms are fought.
    static bool isDragonGlobalServer();

    const Dictionary& areas() const { return areas_; }

private:
    Dictionary areas_;
};
