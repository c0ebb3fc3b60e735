// What the quest list, its rows and a quest's detail show and do alike.
#pragma once

#include "host/QuestController.h"

class Label;
class Node;
class ProgressBar;

/// "3/5" and the bar to it; some quests, unlike plain tasks, show only whether they are done.
void showProgress(const QuestInfo& quest, Label& text, ProgressBar& bar, bool isPlainTask = false);
/// Replaces the picture in `place`; it keeps its own size.
void showQuestIcon(const QuestInfo& quest, Node& place);
/// The same for a task that is no quest: up to two pictures, with a common top right corner.
void showTaskIcons(const QuestInfo& task, Node& place);
/// The resource that a quest is known for, a `RewardTypeConfig`; -1 for none.
int shownResource(const QuestInfo& quest);
bool isReached(const QuestInfo& quest);

/// Quests that are done with a press: to update the game, to like its page, and to look into the gold shop.
bool isSpecialTask(const QuestInfo& quest);
bool isPageTask(const QuestInfo& quest);
bool isShopTask(const QuestInfo& quest);
/// Does such a quest while it is in progress; false for anything else.
bool runSpecialTask(const QuestInfo& quest);

/// Opens all that there is to know about a quest.
void openQuestDetail(const QuestInfo& quest);
