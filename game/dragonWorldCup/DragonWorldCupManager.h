// The dragon world cup, a tournament of alliances.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DragonWorldCupManager : public Controller<DragonWorldCupManager> {
public:
    /// Reads the areas of the tournament once.
    void initConfig();

    /// The player is on the server where the battles of all kingdoms are fought.
    static bool isDragonGlobalServer();

    /// Fetches what is known of the tournament, and opens it on the stage that it has reached.
    void requestActivityData(bool opens);

    const Dictionary& areas() const { return areas_; }

private:
    Dictionary areas_;
};
