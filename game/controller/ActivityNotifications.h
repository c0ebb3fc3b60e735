// What the activities tell.
#pragma once

#include "host/Notification.h"

/// Values that were asked for arrived: their keys.
constexpr Notification kActivityValues{"msg_act_key_value_back"};
/// More monsters were beaten.
constexpr Notification kActivityProgress{"msg_act_value_pro_change"};
/// The board of eggs arrived.
constexpr Notification kEggsArrived{"msg_egg_data_back"};
/// An activity took a report: its answer.
constexpr Notification kActivityReported{"activity_callback"};
/// What is known of the celebrity's song arrived.
constexpr Notification kSongArrived{"moravin_data_init"};
/// The times of the events in the centre changed.
constexpr Notification MSG_ACTIVITY_CELL_REFRESH{"activity_cell_refresh"};
/// Where the dragon tournament stands: "state" and "turns".
constexpr Notification MSG_DRAGON_PLAYOFF_TURNS_COMMAND_BACK{"MSG_DRAGON_PLAYOFF_TURNS_COMMAND_BACK"};
/// An item of the wishing well was used.
constexpr Notification kWishItemUsed{"msg_wish_act_tool_use_suc"};
/// Couplets were exchanged.
constexpr Notification kCoupletsExchanged{"msg_couplets_exchange_end"};
