// Host events and login steps of the alliance's boss.
#include "CommonLib/Events.h"
#include "CommonLib/Lifecycle.h"
#include "CommonLib/Openers.h"
#include "game/allianceBoss/AllianceBossController.h"

namespace {

const EventRow events[] = {
    {"open_alliance_boss", opensFull<"AllianceBossView">},
    {"start_put_allianceBoss", withData<[](const Dictionary& data) {
         AllianceBossController::getInstance().startOpenBoss(data.text("bossId"), data.integer("index", 1));
     }>},
};
const EventRows eventRows(EventTable::second(), events);

const LifecycleRow steps[] = {
    {Moment::Purge, 260, [](const Dictionary&) { AllianceBossController::getInstance().purge(); }},
};
const LifecycleRows stepRows(steps);

}  // namespace
