// The resource battle on the world map.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewResBattleData : public Controller<NewResBattleData> {
public:
    void parse(const Dictionary& login) {
        minLv = login.dictionary("dataConfig").dictionary("new_resource_battle_base").integer("k4", minLv);
    }

    /// The server's setting holds for whoever plays next, too.
    void purge() {}

    /// Level of the main city from which a player takes part.
    int minLv = 0;
};
