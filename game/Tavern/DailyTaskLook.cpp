/*
 * Writes a task's texts, progress and picture into the nodes it was given, which belong to the
 * caller.
 */
#include "game/Tavern/DailyTaskLook.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/RewardLook.h"

void DailyTaskLook::show(const DailyTaskInfo& task) const {
    name->setString(getLang(task.taskName));
    description->setString(getLang(task.description, task.maxPhase));
    // Capped at the target: 7 of 5 reads "5/5".
    const int done = std::min(task.currPhase, task.maxPhase);
    progress->setString(std::to_string(done) + "/" + std::to_string(task.maxPhase));
    // Without a target the bar is full, which also avoids a division by zero.
    bar->setPercentage(task.maxPhase > 0 ? 100.0f * static_cast<float>(done) / static_cast<float>(task.maxPhase) : 100);
    RewardLook{{}, task.icon + ".png"}.draw(*picture, {.scale = 1});
}
