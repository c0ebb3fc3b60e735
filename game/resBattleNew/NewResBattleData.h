// The resource battle on the world map.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewResBattleData : public Controller<NewResBattleData> {
public:
    void parse(const Dictionary& login) {
        const Value base = login.dictionary("dataConfig")["new_resource_battle_base"];
        if (base.isDictionary()) minLv = base.dictionary().integer("k4");
    }

    /// The server's setting holds for whoever plays next, too.
    void purge() {}

    /// Level of the main city from which a player takes part.
    int minLv = 0;
};
