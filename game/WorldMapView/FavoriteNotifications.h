// What the marked positions tell.
#pragma once

#include "host/Notification.h"

/// The list has changed.
constexpr Notification MSG_WORLD_FAVO_GET{"world_favo_get"};
/// The player starts or ends editing the list, or changes all ticks at once: whether it is being edited.
constexpr Notification MSG_CHECK_BTN_CHANGE{"msg_check_btn_change"};
/// The player ticked a position or took the tick away.
constexpr Notification On_DEL_ITEM_SELECT_NOTIFY{"On_DEL_ITEM_SELECT_NOTIFY"};
