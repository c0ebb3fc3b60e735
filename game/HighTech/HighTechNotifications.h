// What the research tells, each with the id of the science.
#pragma once

#include "host/Notification.h"

/// It takes less time.
constexpr Notification kResearchSpedUp{"msg_hightech_endCDSearch"};
/// It is done.
constexpr Notification kResearchFinished{"msg_hightech_finishSearch"};
/// It was given up.
constexpr Notification kResearchCancelled{"msg_hightech_cancelSearch"};
