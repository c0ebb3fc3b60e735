// Which parts of the city the player has opened.
#pragma once

#include "host/Value.h"

class ImperialSceneLuaManager {
public:
    static ImperialSceneLuaManager& getInstance();

    void initData(const Dictionary& login);
    void purge() { *this = {}; }

    /// The second city area.
    bool isLeftSceneOpened() const;
    int leftSceneLevel() const { return leftSceneLevel_; }
    int heroSceneLevel() const { return heroSceneLevel_; }

private:
    int leftSceneLevel_ = 0;
    int heroSceneLevel_ = 0;
    Value branchCityOpen_;
};
