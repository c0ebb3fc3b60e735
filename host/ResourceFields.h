// The special fields of the older resource battle, as the host's events keep them.
#pragma once

#include <string>

#include "host/HostObject.h"

class ResourceFields {
public:
    /// 0 to 3 yield wood, stone, iron and food, the others speed-ups and rare items.
    static constexpr int kTypes[] = {0, 1, 2, 3, 100, 200};
    static constexpr int kLastResource = 3;

    /// How many of a kind are left.
    static int leftOfType(int type) { return events().call<int>("getLeftResCntByType", type); }
    /// The tile of one of them, and that of the best of all; 0 when there is none.
    static int tileOfType(int type) { return events().call<int>("getOneResPosByType", type); }
    static int bestTile() { return events().call<int>("getBsetOneResPos"); }
    static std::string iconOfType(int type) {
        return HostRef::named("ResourceBattleTileBaseInfo").call<std::string>("getBuildIconNameByType", type);
    }

private:
    static HostRef events() { return HostRef::named("ActivityController"); }
};
