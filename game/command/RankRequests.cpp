/*
 * Turns the rows of a ranking reply into host records, puts them into the one shared ranking
 * object and then announces the list. The request classes supply the key under which their rows
 * stand. The player and alliance handlers post their own notification; globalHandleReceive() posts
 * none, so its caller has to do it.
 */
#include "game/command/RankRequests.h"

#include "CommonLib/Tables.h"
#include "game/rank/RankNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/RankListInfo.h"

void AllRankCommandAux::playerHandleReceive(const Dictionary& reply, std::string_view rows, double refreshTime) {
    const RankListInfo ranking = GlobalData::rankListInfo();
    // A reply without the player's own rank leaves the earlier one in place.
    if (reply.has("selfRanking")) ranking.setPlayerRank(reply.integer("selfRanking"));
    Array players;
    // The list has one refresh time, and each row's record gets it.
    for (const Dictionary& row : reply.array(rows).records())
        players.add(PlayerRankInfo::create(luaToDict(row).dictionary(), refreshTime));
    // The new list is set even when there are no rows, and before the post, since listeners read
    // it from the ranking object.
    ranking.setPlayerRankList(players);
    CCSafeNotificationCenter::postNotification(kPlayerRanking);
}

void AllRankCommandAux::allianceHandleReceive(const Dictionary& reply, std::string_view rows) {
    const RankListInfo ranking = GlobalData::rankListInfo();
    if (reply.has("selfRanking")) ranking.setAllianceRank(reply.integer("selfRanking"));
    Array alliances;
    for (const Dictionary& row : reply.array(rows).records())
        alliances.add(AllianceRankInfo::create(luaToDict(row).dictionary()));
    ranking.setAllianceRankList(alliances);
    CCSafeNotificationCenter::postNotification(kAllianceRanking);
}

void AllRankCommandAux::globalHandleReceive(const Dictionary& reply, std::string_view rows) {
    const RankListInfo ranking = GlobalData::rankListInfo();
    if (reply.has("myGRank")) ranking.setGlobalRank(reply.integer("myGRank"));
    // Only 1 counts as hidden; a reply without the field leaves the flag alone.
    if (reply.has("myHide")) ranking.setHideName(reply.integer("myHide") == 1);
    Array players;
    for (const Dictionary& row : reply.array(rows).records())
        players.add(PlayerRankInfo::create(luaToDict(row).dictionary()));
    ranking.setGlobalRankList(players);
}

void PlayerRankRequest::onReply(const Dictionary& reply) {
    AllRankCommandAux::playerHandleReceive(reply, rows_, secondsOf(reply["refreshTime"]));
}

void AllianceRankRequest::onReply(const Dictionary& reply) { AllRankCommandAux::allianceHandleReceive(reply, rows_); }

void GetFlowerRankListCommand::onReply(const Dictionary& reply) {
    // Both lists must be there for the global one to be taken; "rankGlobal" alone doesn't count.
    const bool hasAllServers = reply.has("rankGlobal") && reply.has(rows_);
    // Stored ahead of the server's list, because playerHandleReceive() posts kPlayerRanking and
    // the global list should be in place by then.
    if (hasAllServers) AllRankCommandAux::globalHandleReceive(reply, "rankGlobal");
    // This one alone tells it in the game's local time.
    AllRankCommandAux::playerHandleReceive(reply, rows_, changeTime(secondsOf(reply["refreshTime"])));
    // Held back until both lists are stored.
    if (hasAllServers) CCSafeNotificationCenter::postNotification(kGlobalRanking);
}

// The ranking object isn't touched here, so a listener has to take the outcome from the reply that
// is passed along.
void GetFlowerHideNameCommand::onReply(const Dictionary& reply) {
    CCSafeNotificationCenter::postNotification(kFlowerNameHidden, reply);
}
