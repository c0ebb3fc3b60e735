// Which parts of the city the player has opened, and at which levels of the main city they open.
#pragma once

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"

class ImperialSceneLuaManager : public Controller<ImperialSceneLuaManager> {
public:
    void initData(const Dictionary& login);

    /// Applies what the login data said, once the city is there to show it.
    void setBranchOpenType();
    bool isLeftSceneOpened() const;
    /// The left city is still being built.
    bool isShowBuildFenCheng() const;
    /// The hook for opening the left city once the main city is large enough. Until now it opens with the login data.
    void checkAndOpenLeftScene() {}
    /// The server has opened a part of the city.
    void handleOpenLeftScene(const Value& opened);
    /// Number of the place on which a building stands.
    static int getPosIdByBuildingId(const Value& buildingId);

    int heroSceneOpenMinLevel() const { return heroSceneOpenMinLevel_; }
    int leftSceneOpenMinLevel() const { return leftSceneOpenMinLevel_; }

private:
    enum Opened : int { OnlyMainCity = 0, LeftCity = 1, HeroMap = 2 };

    int heroSceneOpenMinLevel_ = 100, leftSceneOpenMinLevel_ = 100;
    int branchcityopen_ = OnlyMainCity;
    /// From the login data, until the scene applies it.
    Value branchCityData_;
};

inline ImperialSceneLuaManager& cityParts() { return ImperialSceneLuaManager::getInstance(); }

/// Asks the server to open a part of the city; without a type it chooses the next one.
class OpenBranchCityCmd : public StrictCommand {
public:
    explicit OpenBranchCityCmd(int branchCityType = -1) : StrictCommand("branchcity.open") {
        if (branchCityType != -1) putParam("branchCityType", branchCityType);
    }

private:
    void onReply(const Dictionary& params) override { cityParts().handleOpenLeftScene(params["branchcityopen"]); }
    void errorCallBack(const Dictionary&) override {}
};
