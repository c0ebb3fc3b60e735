#include "game/Arena/ArenaController.h"

#include <algorithm>

#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "game/Arena/ArenaNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PlayerInfo.h"

void ArenaController::initData(const Dictionary& login) {
    side.clear();
    for (const Value& player : login.array("arenaPlayerArray")) {
        side.push_back({player.dictionary().text("uid"), player.dictionary().text("side")});
    }
    endTime = login.number("arenaEndTime") / 1000;
    totalTime = login.dictionary("dataConfig").dictionary("fight_arena").number("k1") * 60;
    scroePushHandler(login);
}

void ArenaController::pushArenaData(const Dictionary& push) {
    state = push.integer("state");
    rankScore = push.number("rankScore");
    time = push.number("time");
    CCSafeNotificationCenter::postNotification(kArenaEntered);
}

void ArenaController::startArenaInfo() {
    state = 0;
    request("arena.info", {}, [this](const Dictionary& reply) { pushArenaData(reply); });
}

void ArenaController::openArenaView() {
    openDialog("ArenaEnterView");
}

void ArenaController::scroePushHandler(const Dictionary& push) {
    if (!push.has("fightArenaScore0") || !push.has("fightArenaScore1")) return;
    const ArenaPlayer* self = find(GlobalData::playerInfo().uid());
    if (!self || (self->side != "0" && self->side != "1")) return;
    const bool isFirst = self->side == "0";
    ownScore = push.number(isFirst ? "fightArenaScore0" : "fightArenaScore1");
    enemyScore = push.number(isFirst ? "fightArenaScore1" : "fightArenaScore0");
}

const ArenaPlayer* ArenaController::find(std::string_view uid) const {
    const auto player =
        std::find_if(side.begin(), side.end(), [&](const ArenaPlayer& each) { return each.uid == uid; });
    return player == side.end() ? nullptr : &*player;
}

Dictionary getArenaInfo(const Dictionary& player) {
    const ArenaPlayer* found = ArenaController::getInstance().find(player.text("uid"));
    return {{"side", found ? found->side : "-1"}};
}

Dictionary getIsMyArenaSide(const Dictionary& player) {
    const ArenaController& arena = ArenaController::getInstance();
    const ArenaPlayer* self = arena.find(GlobalData::playerInfo().uid());
    const ArenaPlayer* found = arena.find(player.text("uid"));
    const bool same = self && found && Value(self->side).number() == Value(found->side).number();
    return {{"result", same ? "1" : "0"}};
}
