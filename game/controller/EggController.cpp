#include "game/controller/EggController.h"

#include "CommonLib/Config.h"
#include "CommonLib/Openers.h"

void EggController::initConfigData(const Dictionary& settings) {
    if (!settings.has("golden_egg")) return;
    config = settings.dictionary("golden_egg");
    price = config.number("k3");
    count = config.number("k5");
    k10 = config.number("k10");
    fullPrice = price * count;
}

void EggController::openEggRhiexsView() {
    if (isFunOpenByKey("golden_egg_open")) openFull("EggRhexisView");
}
