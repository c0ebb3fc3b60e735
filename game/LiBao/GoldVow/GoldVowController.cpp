#include "game/LiBao/GoldVow/GoldVowController.h"

#include "CommonLib/Config.h"

void GoldVowController::initData(const Dictionary& login) {
    if (!login.has("newcomerFountain")) return;
    const Dictionary fountain = login.dictionary("newcomerFountain");
    isKnown = true;
    remain = fountain.integer("remain");
    wished = fountain.integer("wished");
    endTime = fountain.number("endTime") / 1000;
}

bool GoldVowController::checkEnableState() const { return isKnown && isFunOpenByKey("newcomer_trevi_fountain"); }
