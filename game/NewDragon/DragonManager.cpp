#include "game/NewDragon/DragonManager.h"

DragonManager& DragonManager::getInstance() {
    static DragonManager manager;
    return manager;
}
