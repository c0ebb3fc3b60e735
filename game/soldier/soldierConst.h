// Notifications between the troop screens.
#pragma once

#include "host/Notification.h"

/// A march's title was tapped: the march's uuid.
constexpr Notification MSG_OUT_TRAP_TITLE_TOUCH{"MSG_OUT_TRAP_TITLE_TOUCH"};
/// The details of soldiers were closed: their numbers may have changed.
constexpr Notification MSG_TROOP_NUMS_REFRESH{"msg_troop_nums_refresh"};
/// Another kind of soldier is shown: "m_index", counted from 1, and "Toright", "1" when it is a higher one.
constexpr Notification SKILL_MSG_CHANGE{"skill_msg_change"};
