// What the event for players who return tells.
#pragma once

#include "host/Notification.h"

/// The rewards of its days arrived.
constexpr Notification kRecallData{"msg_recall_data_back"};
/// The player leaves its rewards, and looks for the figure in the city that calls him there.
constexpr Notification kRecallLeft{"recall_left"};
/// Today's reward was answered.
constexpr Notification kRecallReward{"msg_recall_rwd_end"};
/// Its tasks arrived.
constexpr Notification kRecallTasks{"msg_recall_task_data_back"};
/// A task's reward was claimed.
constexpr Notification kRecallTaskReward{"msg_recall_task_rwd_back"};
