// The dragon world cup, a tournament of alliances.
#pragma once

#include "host/Value.h"

class DragonWorldCupManager {
public:
    static DragonWorldCupManager& getInstance();

    /// Reads the areas of the tournament once.
    void initConfig();
    void purge() { *this = {}; }

    const Dictionary& areas() const { return areas_; }

private:
    Dictionary areas_;
};
