// What the rankings tell.
#pragma once

#include "host/Notification.h"

/// The host's ranking of players is new. When the host itself posts it: the time at which the ranking ends, in seconds
/// of the world clock, as text.
constexpr Notification kPlayerRanking{"server.rank"};
constexpr Notification kAllianceRanking{"alliance.rank"};
/// The flower ranking of all servers came too.
constexpr Notification kGlobalRanking{"global.rank"};
/// The player shows or hides his name in the flower ranking: the reply, with "myHide".
constexpr Notification kFlowerNameHidden{"flower_hideking"};
/// A tab of an event's ranking has its data: the tab's number.
constexpr Notification kActivityRanking{"activityRankListBtnNotify"};
/// The player shows or hides his name there: the tab's number.
constexpr Notification kActivityNameHidden{"activityRankNameHideNotify"};
