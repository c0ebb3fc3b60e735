#include "game/LiBao/GoldVow/GoldVowController.h"

GoldVowController& GoldVowController::getInstance() {
    static GoldVowController controller;
    return controller;
}

void GoldVowController::initData(const Dictionary& login) {
    if (!login.has("newcomerFountain")) return;
    const Dictionary fountain = login.dictionary("newcomerFountain");
    remain = fountain.integer("remain");
    wished = fountain.integer("wished");
    endTime = fountain.number("endTime") / 1000;
}
