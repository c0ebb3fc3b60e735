// One forging at a time is asked of the host, from whatever screen.
#pragma once

#include "game/controller/EquipmentController.h"
#include "game/equipment/ForgeNotifications.h"
#include "host/OnItsWay.h"

namespace forging {

constexpr char kOnItsWay[] = "forging";

/// False, and the player is told, while the last one has no answer yet.
inline bool start(const host::EquipmentController::Forging& wanted) {
    if (!OnItsWay::begin(kOnItsWay, {EQUIP_CREATE_END, kDrawingRewarded}, {})) return false;
    EquipmentController::startCreateEquipment(wanted);
    return true;
}

}  // namespace forging
