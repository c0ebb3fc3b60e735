// Taps on system messages, which lead to what they tell of.
#include <algorithm>
#include <array>

#include "CommonLib/Events.h"
#include "CommonLib/Openers.h"
#include "game/Login.h"
#include "game/controller/ActivityController.h"
#include "game/utility/navigation.h"
#include "host/KeyValueStore.h"
#include "host/LuaController.h"
#include "host/PopupViewController.h"

namespace {

/// Messages whose first value is a tile of the world map.
constexpr std::array<std::string_view, 33> tileMessages = {
    "103832", "103833", "103834", "103891", "103892", "103893", "151311", "151312", "151313", "151779", "151780",
    "151781", "152348", "152349", "152350", "152361", "152362", "152363", "152380", "152381", "152382", "152393",
    "152394", "152395", "152487", "152488", "152489", "152500", "152501", "152502", "152513", "152514", "152515"};

/// Screens that must not open twice say in the store that they are shown.
constexpr std::string_view kGoldBoxShown = "ACTIVITY_GOLDBOX", kSpendingShown = "ACTIVITY_CONSUME";
bool isShown(std::string_view mark) { return KeyValueStore::text(mark) == "1"; }

// The game may have ended with one of them open.
const LoginRows steps{{LoginStep::ShownScreens, [](const Dictionary&) {
                           for (const std::string_view mark : {kGoldBoxShown, kSpendingShown})
                               KeyValueStore::set(mark, "0");
                       }}};

void clickSystemMessage(const Dictionary& data) {
    const std::string id = data.text("msgId");
    if (id == "140440") {
        if (!isShown(kGoldBoxShown)) openFull("GoldBoxView", {"57153"});
    } else if (id == "140542") {
        if (!isShown(kSpendingShown)) openDialog("ConsumeActivityView");
    } else if (id == "149618" || id == "149627") {
        host::ActivityController::shouActUIById("57158");
    } else if (id == "169847") {
        openFull("HeroGetRotateView");
    } else if (id == "149622") {
        const int centre = ActivityController::getActObj("57158").centerPoint();
        if (centre > 0) LuaController::gotoWorldTile(centre);
    } else if (std::find(tileMessages.begin(), tileMessages.end(), id) != tileMessages.end()) {
        const Array para = data.array("para");
        if (para.empty()) return;
        PopupViewController::forceClearAll(true);
        moveMapToTile(para[0].integer());
    }
}

const EventRows events{{"onClickFlySystem", withData<clickSystemMessage>}};

}  // namespace
