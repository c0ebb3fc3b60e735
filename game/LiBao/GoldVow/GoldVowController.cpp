#include "game/LiBao/GoldVow/GoldVowController.h"

void GoldVowController::initData(const Dictionary& login) {
    if (!login.has("newcomerFountain")) return;
    const Dictionary fountain = login.dictionary("newcomerFountain");
    remain = fountain.integer("remain");
    wished = fountain.integer("wished");
    endTime = fountain.number("endTime") / 1000;
}
