// What the city tells.
#pragma once

#include "host/Notification.h"

/// A chest was opened: its index.
constexpr Notification kChestOpened{"remove_baoxiang_by_index"};
/// The chests changed.
constexpr Notification kChestsChanged{"baoxiang_data_refresh"};
/// The part on the left was opened.
constexpr Notification kLeftSceneOpened{"left_scene_opened"};
/// The heroes' part was opened.
constexpr Notification kHeroSceneOpened{"hero_scene_opened"};
/// The login data are in.
constexpr Notification kLoginDataReady{"notify_data_init_end"};
