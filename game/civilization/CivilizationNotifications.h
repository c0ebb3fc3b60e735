// What the civilizations tell.
#pragma once

#include "host/Notification.h"

/// The player's prestige reached a level that it never had before: which.
constexpr Notification kCivilizationRose{"Civilization_group_level_up"};
/// The player's prestige arrived: the reply, with the "prestiges" of all civilizations. For the prestige screens, and for
/// those that follow donations.
constexpr Notification kCivilizationInfo{"Civilization_Info_Refresh"};
constexpr Notification kCivilizationDonateInfo{"Civilization_Donate_Info_Refresh"};
/// The server changed it by itself, as after a donation: what it sent.
constexpr Notification kCivilizationPrestige{"Civilization_Prestige_Changed"};
/// The request for it was answered, if only with a refusal.
constexpr Notification kCivilizationAnswered{"Civilization_Info_Answered"};
/// A donation counted.
constexpr Notification kCivilizationDonated{"Civilization_Donate_Refresh"};
/// Items were chosen to be donated: "count" and "itemUUid".
constexpr Notification kCivilizationDonate{"civilization_donate_message"};
/// Goods of the civilization's shop were chosen: "count" and "shopId".
constexpr Notification kCivilizationShopBuy{"Civilization_ShopBuy_Message"};
