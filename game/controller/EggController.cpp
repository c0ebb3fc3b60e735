#include "game/controller/EggController.h"

void EggController::initConfigData(const Dictionary& settings) {
    if (!settings.has("golden_egg")) return;
    config = settings.dictionary("golden_egg");
    price = config.number("k3");
    count = config.number("k5");
    k10 = config.number("k10");
    fullPrice = price * count;
}
