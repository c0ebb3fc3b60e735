// The icon of a kind of soldier with the stars of its building.
#pragma once

#include <optional>
#include <string_view>

#include "engine/Node.h"
#include "host/HostObject.h"
#include "host/ItemId.h"

class SoldierIconCell {
public:
    static NodePtr create(std::string_view picture, float size, const ItemId& armyId, int stars,
                          std::optional<bool> isGray = {}) {
        return HostRef::named("SoldierIconCell")
            .call<NodePtr>("create", picture, size, armyId.text(), true, stars, isGray);
    }
};
