// How the pages of the welfare center tell it that something else waits on them.
#pragma once

#include <string_view>

#include "host/CCSafeNotificationCenter.h"
#include "host/Value.h"

/// The page's key under "1".
constexpr Notification MSG_UPDATE_TIP_COUNT{"integrate_cell_refresh_tip_count"};

/// The page's tab asks again how much there is.
inline void tellWelfareTips(std::string_view page) {
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_TIP_COUNT, Dictionary{{"1", page}});
}
