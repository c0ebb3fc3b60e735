// What the event of the golden eggs tells.
#pragma once

#include "host/Notification.h"

/// A board came.
constexpr Notification kEggBoard{"MSG_GET_EGG_INFO"};
/// An egg was smashed: the reply.
constexpr Notification kEggSmashed{"MSG_SMASHING_EGG"};
/// All eggs were: the reply.
constexpr Notification kAllEggsSmashed{"MSG_SMASHING_EGG_ALL"};
/// The sign of a multiplied reward goes.
constexpr Notification kEggBuffGone{"MSG_REMOVE_BUFF"};
/// The answer about a score box, also a refusal.
constexpr Notification kEggBoxClaimed{"MSG_GET_BOX_REWARD"};

/// The rankings of this server and of all: the reply.
constexpr Notification kEggRanking{"MSG_GET_EGG_RANK_LIST"};
constexpr Notification kEggRankingOfAll{"MSG_GET_EGG_RANK_LIST_ALL"};
