// The magic mirror, which searches the world map for resources: its limits and its uses.
#pragma once

#include <array>
#include <optional>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class MirroSelectManager : public Controller<MirroSelectManager> {
public:
    void initMirroConfig(const Dictionary& login);

    /// False while the login data has named no limit.
    bool isUsedUp() const { return mirroMaxUseTime && mirroFindCount >= *mirroMaxUseTime; }
    /// Level of the main city from which some resource can be searched.
    int getMinUnlockLevel() const;

    std::optional<int> mirroMaxUseTime;
    int mirroFindCount = 0;
    /// Wood, food, iron and stone.
    std::array<int, 4> unlockLevels{};
};
