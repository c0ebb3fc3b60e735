/*
 * Keeps what the server tells of the arena and turns it into notifications and answers for the
 * host. Requests go out as commands; the replies come back through the end... methods, which store
 * them in the shared controller before they notify, so that observers read the new values from
 * there. Logins and pushes write to the same fields. The list of sides is the base for the scores
 * and for both host functions, which look players up in it by uid.
 */
#include "game/Arena/ArenaController.h"

#include <algorithm>

#include "CommonLib/HostFunctions.h"
#include "CommonLib/Openers.h"
#include "game/Arena/ArenaNotifications.h"
#include "game/command/ArenaCommand.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/GameController.h"
#include "host/PlayerInfo.h"
#include "host/TroopsController.h"

void ArenaController::initData(const Dictionary& login) {
    if (login.has("arenaPlayerArray")) {
        side.clear();
        for (const Dictionary& player : login.array("arenaPlayerArray").records()) {
            side.push_back({player.text("uid"), player.text("side")});
        }
    }
    if (login.has("arenaEndTime")) endTime = secondsOf(login["arenaEndTime"]);
    const Dictionary settings = login.dictionary("dataConfig").dictionary("fight_arena");
    // The setting is multiplied by 60, so 10 becomes 600 seconds.
    if (!settings.empty()) totalTime = settings.number("k1") * 60;
    // Comes after the sides are read, because they decide which score is the player's own.
    scroePushHandler(login);
}

void ArenaController::pushArenaData(const Dictionary& push) {
    // A push without a state leaves none, rather than one that no longer holds.
    state.reset();
    if (push.has("state")) state = static_cast<ArenaState>(push.integer("state"));
    rankScore = push.number("rankScore");
    time = push.number("time");
    CCSafeNotificationCenter::postNotification(kArenaEntered);
}

void ArenaController::endArenaInfo(const Dictionary& reply) {
    // The state is read as a number first, so it is present in what is passed on even if the reply
    // lacks it.
    pushArenaData({{"state", reply.integer("state")}, {"rankScore", reply["rankScore"]}, {"time", reply["time"]}});
}

void ArenaController::startArenaInfo() {
    // Set before the command goes out, so that the reply has the last word.
    state = ArenaState::CanApply;
    std::make_shared<ArenaInfoCommand>()->send();
}

void ArenaController::startArenaApply() const {
    // An unset state doesn't equal CanApply, so nothing is sent then either.
    if (state == ArenaState::CanApply) std::make_shared<ArenaApplyCommand>()->send();
}

void ArenaController::startArenaEnter() { std::make_shared<ArenaEnterCommand>()->send(); }
void ArenaController::startArenaLeave() { std::make_shared<ArenaLeaveCommand>()->send(); }
void ArenaController::getArenaTroop() { std::make_shared<ArenaTroopCommand>()->send(); }

void ArenaController::endArenaTroop(const Dictionary& reply) {
    army.clear();
    std::string troops;
    for (const Dictionary& record : reply.array("armyArray").records()) {
        army.push_back({record.text("armyId"), record.integer("count")});
        // Builds one text with a bar between the entries: 50 of "101" and 30 of "102" become
        // "101;50|102;30".
        troops += (troops.empty() ? "" : "|") + army.back().armyId + ";" + std::to_string(army.back().count);
    }
    // Handed over before the notification, so that observers find the troops in both places.
    TroopsController::setArenaTroopData(troops);
    CCSafeNotificationCenter::postNotification(kArenaTroop);
}

void ArenaController::endArenaEnter(const Dictionary& reply) { GameController::crossServerHandler(reply); }

void ArenaController::openArenaView() { openDialog("ArenaEnterView"); }

void ArenaController::scroePushHandler(const Dictionary& push) {
    if (!push.has("fightArenaScore0") || !push.has("fightArenaScore1")) return;
    const ArenaPlayer* self = find(GlobalData::playerInfo().uid());
    // Without a known side the scores can't be told apart, and the old ones stay.
    if (!self || (self->side != "0" && self->side != "1")) return;
    const bool isFirst = self->side == "0";
    // For side "1" the own score is fightArenaScore1 and the enemy's is fightArenaScore0.
    ownScore = push.number(isFirst ? "fightArenaScore0" : "fightArenaScore1");
    enemyScore = push.number(isFirst ? "fightArenaScore1" : "fightArenaScore0");
}

const ArenaPlayer* ArenaController::find(std::string_view uid) const {
    const auto player =
        std::find_if(side.begin(), side.end(), [&](const ArenaPlayer& each) { return each.uid == uid; });
    // The pointer leads into `side` and is good only until that list is filled anew.
    return player == side.end() ? nullptr : &*player;
}

Dictionary getArenaInfo(const Dictionary& player) {
    const ArenaPlayer* found = arena().find(player.text("uid"));
    return {{"side", found ? found->side : "-1"}};
}

Dictionary getIsMyArenaSide(const Dictionary& player) {
    const ArenaPlayer* self = arena().find(GlobalData::playerInfo().uid());
    const ArenaPlayer* found = arena().find(player.text("uid"));
    // The sides are compared as numbers, not as texts. If either player isn't listed, the answer
    // is "0".
    const bool same = self && found && Value(self->side).number() == Value(found->side).number();
    return {{"result", same ? "1" : "0"}};
}

static const HostFunctionRows functions{
    {"getArenaInfo", answers<&getArenaInfo>},
    {"getIsMyArenaSide", answers<&getIsMyArenaSide>},
};
