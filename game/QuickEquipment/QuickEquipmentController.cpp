#include "game/QuickEquipment/QuickEquipmentController.h"

QuickEquipmentController& QuickEquipmentController::getInstance() {
    static QuickEquipmentController controller;
    return controller;
}
