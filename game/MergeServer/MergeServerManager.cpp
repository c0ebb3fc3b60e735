/*
 * Keeps what the server tells about merging and decides whether the player may apply. Login data
 * enters through initData; the replies to getData and requestMerge pass through takeIn, which
 * stores them before it posts kMergeServerChanged, so that listeners read the new state.
 */
#include "game/MergeServer/MergeServerManager.h"

#include "CommonLib/Request.h"
#include "game/MergeServer/MergeServerNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

namespace {

void takeIn(const Dictionary& reply) {
    serverMerge().refreshData(reply);
    CCSafeNotificationCenter::postNotification(kMergeServerChanged, reply);
}

}  // namespace

void MergeServerManager::initData(const Dictionary& login) {
    // Until this is set, getMergeServerState answers false.
    hasData = true;
    refreshData(login);
}

void MergeServerManager::refreshData(const Dictionary& told) {
    if (told.has("merge_time")) m_lastMergeTime = secondsOf(told["merge_time"]);
    m_dstServer = told.integer("dstServer", m_dstServer);
    m_mergeRease = told.text("mergeReason", m_mergeRease);
    m_state = static_cast<MergeRequestState>(told.integer("state", static_cast<int>(m_state)));
    const Dictionary rules = told.dictionary("dataConfig").dictionary("merge_server");
    m_matchTime = rules.number("k1", m_matchTime);
    m_mergeBreak = rules.number("k2", m_mergeBreak);
    m_serverLimit = rules.integer("k3", m_serverLimit);
}

void MergeServerManager::getData() { request(&getInstance(), "mergeserver.info", {}, takeIn); }

void MergeServerManager::requestMerge(int serverId, const std::string& reason) {
    request(&getInstance(), "mergeserver.apply", {{"dstServer", std::to_string(serverId)}, {"mergeReason", reason}},
            takeIn);
}

bool getMergeServerState(bool withOutOfficer) {
    return serverMerge().hasData && CCCommonUtilsForLua::isTestPlatformAndServer("merge_open_server") &&
           serverMerge().m_lastMergeTime + serverMerge().m_mergeBreak * SEC_OF_DAY < getTimeStamp() &&
           (withOutOfficer || GlobalData::playerInfo().isKing());
}
