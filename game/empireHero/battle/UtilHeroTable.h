// Where the skeletons of fighters are.
#pragma once

#include <string>

#include "host/ItemId.h"

struct FighterModel {
    std::string json, atlas;
};

class UtilHeroTable {
public:
    /// The model that the row of a hero or monster names. A downloadable one that isn't there yet is the usual hero.
    static FighterModel getJsonAndAtlas(const ItemId& rowId);
};
