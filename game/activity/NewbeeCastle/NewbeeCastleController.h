// Rewards for a new player's castle levels.
#pragma once

#include <string_view>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class NewbeeCastleController : public Controller<NewbeeCastleController> {
public:
    /// New login data: the level up to which rewards were claimed is asked for anew.
    void start();
    void fireCommonEvent(std::string_view newKey, const Value& data);

    /// The level after which claiming goes on; 0 before the server has answered.
    int curLevel = 0;

    /// A reward is still to be had.
    bool checkEnableState() const;
};
