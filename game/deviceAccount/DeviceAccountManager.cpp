#include "game/deviceAccount/DeviceAccountManager.h"

DeviceAccountManager& DeviceAccountManager::getInstance() {
    static DeviceAccountManager manager;
    return manager;
}
