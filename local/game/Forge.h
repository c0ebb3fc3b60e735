// The host's forge: what it posts, and its own screen of the suits.
#pragma once

#include <string>

#include "game/equipment/ForgeNotifications.h"
#include "host/HostObject.h"
#include "local/Player.h"

constexpr Notification kForgeNews = EQUIP_CREATE_END;
constexpr Notification kForgeDrawn = kDrawingRewarded;

/// What a forging costs beside its materials.
Price forgePrice(const HostRef& recipe);

/// The host's screens on which suits are forged ("SuitDetailView"), of the lord's pieces ("EquipmentBagView") and of one of
/// them ("EquipInfoView"). False for any other name.
bool openForgeScreen(LocalHost& host, const std::string& name, const Dictionary& wish);
