// What the targets of several days tell.
#pragma once

#include "host/Notification.h"

/// Their list arrived.
constexpr Notification kNDaysData{"msg_NDays_endGetData"};
/// The pool was claimed.
constexpr Notification kNDaysPool{"msg_NDaysQuestController_endGetRwd"};
/// A card was used on a day: its index, a whole number.
constexpr Notification kNDaysCardUsed{"msg_NDays_data_operate_back"};
/// The player chose a day: its index, a whole number.
constexpr Notification kNDaysChosen{"msg_QuestCell_touched"};
/// A missed day was made up; a day's rewards were doubled.
constexpr Notification kNDaysMadeUp{"msg_buqian_chenggong"};
constexpr Notification kNDaysDoubled{"msg_fanbei_chenggong"};
