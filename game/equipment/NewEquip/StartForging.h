// Each piece is put into the fire once, from whatever screen.
#pragma once

#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "host/OnItsWay.h"

namespace forging {

/// False, and the player is told, while the same one has no answer yet.
inline bool start(const host::EquipmentController::Forging& wanted) {
    if (!OnItsWay::begin("forging " + wanted.itemId, {EQUIP_CREATE_END, kDrawingRewarded}, {})) return false;
    EquipmentController::startCreateEquipment(wanted);
    return true;
}

}  // namespace forging
