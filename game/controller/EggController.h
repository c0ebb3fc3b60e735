// The event of the golden eggs.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Value.h"

class EggController : public Controller<EggController> {
public:
    void initConfigData(const Dictionary& config);
    /// Opens the event, while it is switched on.
    void openEggRhiexsView();

    /// The settings group "golden_egg".
    Dictionary config;
    double price = 0;
    double count = 0;
    double k10 = 0;
    /// For all eggs at once.
    double fullPrice = 0;
};
