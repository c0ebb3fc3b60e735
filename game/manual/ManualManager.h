// The growth manual, which rates each of the player's systems.
#pragma once

#include <optional>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class ManualManager : public Controller<ManualManager> {
public:
    void initConfig(const Dictionary& login);

    /// The main city is high enough.
    bool isManualVisible() const;
    /// It is time to show the manual in the city: never seen so far, or there is something new in it.
    bool isManualShowInMainCity() const;

    Dictionary manualCalc;
    Dictionary manualConfig;
    Dictionary manual2Config;
    std::optional<int> manualOpen;
    /// Seconds between two showings.
    double showCD = 0;
};
