// What the chapters and their tasks tell.
#pragma once

#include "host/Notification.h"

/// The tasks changed.
constexpr Notification MSG_GET_TASK_INFO{"MSG_GET_TASK_INFO"};
/// A task's reward arrived.
constexpr Notification MSG_GET_TASK_REWARD{"MSG_GET_TASK_REWARD"};
/// Another task waits for this one: its id.
constexpr Notification GET_TIP{"GET_TIP"};
/// The chapter that was asked for: its index.
constexpr Notification MSG_GET_CHAPTERID{"MSG_GET_CHAPTERID"};
constexpr Notification MSG_GET_CHAPTERID2{"MSG_GET_CHAPTERID2"};
/// The chapter's entry was pressed: "0" when its screen opens, otherwise "1".
constexpr Notification kChapterFinished{"finishChapter"};
/// Shows the chapter's entry (1) or hides it.
constexpr Notification SET_TASK_NODE{"SET_TASK_NODE"};
