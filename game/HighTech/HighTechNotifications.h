// What the research tells, each with the id of the science.
#pragma once

#include "host/Notification.h"

/// It has begun.
constexpr Notification kResearchBegan{"msg_hightech_researchBegan"};
/// It takes less time.
constexpr Notification kResearchSpedUp{"msg_hightech_endCDSearch"};
/// It is done.
constexpr Notification kResearchFinished{"msg_hightech_finishSearch"};
/// It was done at once, for gold. Follows the word that it is done.
constexpr Notification kResearchedAtOnce{"msg_hightech_immediate"};
/// It was given up.
constexpr Notification kResearchCancelled{"msg_hightech_cancelSearch"};
/// Another chapter of the open book is wanted: the number of its page, from 1.
constexpr Notification kResearchPageChosen{"msg_hightech_page_touched"};
