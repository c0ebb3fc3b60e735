// What the civilizations tell.
#pragma once

#include "host/Notification.h"

/// The player's prestige reached a level that it never had before: which.
constexpr Notification kCivilizationRose{"Civilization_group_level_up"};
/// A prestige screen's question was answered: the reply, with the "prestiges" of all civilizations.
constexpr Notification kCivilizationInfo{"Civilization_Info_Refresh"};
/// The same for the controller's own question.
constexpr Notification kCivilizationDonateInfo{"Civilization_Donate_Info_Refresh"};
/// A donation counted.
constexpr Notification kCivilizationDonated{"Civilization_Donate_Refresh"};
/// Items were chosen to be donated: "count" and "itemUUid".
constexpr Notification kCivilizationDonate{"civilization_donate_message"};
/// Goods of the civilization's shop were chosen: "count" and "shopId".
constexpr Notification kCivilizationShopBuy{"Civilization_ShopBuy_Message"};
