// Host events and login steps of return, milestone and collection events.
#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Random.h"
#include "game/Login.h"
#include "game/ThreeYearsActivity/ActivityTYController.h"
#include "game/activity/NewRecall/NewRecallController.h"
#include "game/activity/NewbeeCastle/NewbeeCastleController.h"
#include "game/controller/ActivityController.h"
#include "game/recall/RecallController.h"
#include "host/FunBuildController.h"

namespace {

/// Players of higher levels see one of two screens by chance, while there are two.
void openRecall() {
    constexpr int kLevel = 16;
    // The draw is made just while the event is open, and picks it one time in two. The level is
    // tested afterwards, so a player below 16 gets RecallView whatever was drawn.
    const bool showsActivity = ActivityController::isActivityOpen("57150") && randomBelow(2) == 0;
    if (showsActivity && FunBuildController::getMainCityLv() >= kLevel) {
        ActivityController::shouActUIById("57150");
    } else {
        openDialog("RecallView");
    }
}

// The two "check_" rows answer by writing into the dictionary that came with the event. They take
// it by value, so the answer reaches the sender through contents that the copies share. The last
// two rows hand the event's key on, and the controller tells its events apart by it.
const EventRows events{
    {"open_RecallView", ignoringData<openRecall>},
    {"check_isRecallOpen", withData<[](Dictionary data) { data.set("open", recall().isRecallOpen()); }>},
    {"check_isShouldShowRecallPop", withData<[](Dictionary data) { data.set("show", recall().isCanRwdToday()); }>},
    {"open_NDaysView", opensFull<"NDaysQuestView">},
    {"open_PintuView", withData<[](const Dictionary& data) { openDialog("ActivityPintuView", {data["id"]}); }>},
    {"open_LuckyBagView", ignoringData<[] { threeYears().openActivityThreeYearPopupView(); }>},
    {"OpenCollectTreasureView", opensFull<"TreasureCollectActivityView">},
    {"OpenPuzzleActivityView", opensDialog<"PuzzleActivityView">},
    {"onNewbeeCastleEvent", [](const Value& data, std::string_view key) { newbeeCastle().fireCommonEvent(key, data); }},
    {"onNewRecallEvent", [](const Value& data, std::string_view key) { newRecall().fireCommonEvent(key, data); }},
};

// Two of the steps read their state from the login data; the one for NewbeeCastle ignores it and
// just starts its controller.
const LoginRows steps{
    {LoginStep::Recall, [](const Dictionary& login) { recall().initServerData(login); }},
    {LoginStep::NewbeeCastle, [](const Dictionary&) { newbeeCastle().start(); }},
    {LoginStep::FriendRecall, [](const Dictionary& login) { newRecall().initData(login); }},
};

}  // namespace
