// Host events and login steps of the dragon world cup and the dragons' battlefield.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/controller/ActivityController.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"

namespace {

// Ties host events to the screens of the tournament, and its login step to the manager. The
// activity's opener shows no page itself: it requests the record with `open` set, and the reply
// then chooses the page by stage.
const ActivityOpener opener("57160", [] { worldCup().requestActivityData(true); });

const EventRows events{
    {"open_DragonBattleListView", opensFullWithData<"DragonBattleListView">},
    {"open_DragonOBReportView", opensFullWithData<"DragonOBReportView">},
    {"openDragonGlobalManagerView",
     [](const Value&, std::string_view) {
         // Replaces the false in that screen's own row, so the roster opens for sending members
         // into the battle, not for ticking them.
         constexpr bool kInBattle = true;
         openFull("DragonWorldCupManagerView", {kInBattle});
     }},
    {"openDragonWorldCupHallOfFameView", opensFull<"DragonWorldCupHallOfFameView">},
    {"openNewDragonVictoryView", withData<[](const Dictionary& data) {
         openDialog("DragonWorldCupVictoryView", {data}, {.useAnimation = false, .needLayout = false});
     }>},
};

const LoginRows steps{
    {LoginStep::DragonWorldCup, [](const Dictionary&) { worldCup().initConfig(); }},
};

}  // namespace
