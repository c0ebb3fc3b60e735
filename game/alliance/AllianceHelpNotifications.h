// What the alliance's help tells.
#pragma once

#include "host/Notification.h"

/// The player helped the request of this id.
constexpr Notification kHelpGiven{"msg_update_alliance_help_data"};
/// Tells the host that the number of requests that the player can help has changed.
constexpr Notification kHelpCountChanged{"msg_alliance_help_num_change"};
/// Somebody asks for help.
constexpr Notification kNewHelp{"msg_alliance_new_help"};
/// A request was helped.
constexpr Notification kHelpProgress{"msg_alliance_help_one_num"};
/// What the server says of the open requests.
constexpr Notification kAllianceHelpData{"al.helpdata.back"};
