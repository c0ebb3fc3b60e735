// The first popup after the player has entered the game.
#pragma once

#include <cstddef>
#include <optional>

#include "CommonLib/Controller.h"

class firstPopController : public Controller<firstPopController> {
public:
    /// Opens the next popup of the configured chain, unless the account is locked or the last one is too recent.
    void activityShowEnterView();

private:
    std::optional<double> lastTime_;
    std::size_t next_ = 0;
};
