#include "game/mirro/MirroSelectManager.h"

#include <algorithm>

void MirroSelectManager::initMirroConfig(const Dictionary& login) {
    const Dictionary mirror = login.dictionary("dataConfig").dictionary("magic_mirror");
    if (mirror.has("k1")) mirroMaxUseTime = mirror.integer("k1");
    for (std::size_t i = 0; i < unlockLevels.size(); ++i) {
        unlockLevels[i] = mirror.integer("k" + std::to_string(i + 2), unlockLevels[i]);
    }
    mirroFindCount = login.dictionary("mixedInfo").integer("mirrorFindCount", mirroFindCount);
}

int MirroSelectManager::getMinUnlockLevel() const {
    return *std::min_element(unlockLevels.begin(), unlockLevels.end());
}
