// Rewards for the levels of the castle, claimed one after the other.
#pragma once

#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewbeeCastleController : public Controller<NewbeeCastleController> {
public:
    /// New login data: the level up to which rewards were claimed is asked for anew.
    void start();
    /// The next login makes it anew.
    void purge() {}
    void fireCommonEvent(std::string_view newKey, const Value& data);

    /// The next level whose reward may be claimed; 0 before the server has answered.
    int curLevel = 0;

    void getCurRewardLevel();
    /// Claims the reward of `curLevel`.
    void getLevelReward();
    /// The configured rewards, the lowest level first.
    const std::vector<Dictionary>& getXMLData();
    static bool getFunOpen();
    /// A reward is still to be had.
    bool checkEnableState();

    /// Beyond the highest level of the castle its honour levels go on counting.
    static int castleLevel();

private:
    std::vector<Dictionary> xmlData_;
};

inline NewbeeCastleController& newbeeCastle() { return NewbeeCastleController::getInstance(); }
