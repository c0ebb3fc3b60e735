// The host's forge: what it posts, and what it costs.
#pragma once

#include "game/equipment/ForgeNotifications.h"
#include "host/HostObject.h"
#include "local/Player.h"

constexpr Notification kForgeNews = EQUIP_CREATE_END;
constexpr Notification kForgeDrawn = kDrawingRewarded;

/// What a forging costs beside its materials.
Price forgePrice(const HostRef& recipe);
