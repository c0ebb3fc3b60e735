#include "game/MergeServer/MergeServerManager.h"

#include "CommonLib/Format.h"
#include "host/CommonConfig.h"
#include "host/PlayerInfo.h"

void MergeServerManager::initData(const Dictionary& login) {
    hasData = true;
    if (login.has("merge_time")) m_lastMergeTime = login.number("merge_time") / 1000;
    m_dstServer = login.integer("dstServer", m_dstServer);
    m_mergeRease = login.text("mergeReason", m_mergeRease);
    m_state = login.integer("state", m_state);
    const Dictionary rules = login.dictionary("dataConfig").dictionary("merge_server");
    m_matchTime = rules.number("k1", m_matchTime);
    m_mergeBreak = rules.number("k2", m_mergeBreak);
    m_serverLimit = rules.integer("k3", m_serverLimit);
}

bool getMergeServerState(bool withOutOfficer) {
    constexpr int kKing = 216000;
    const MergeServerManager& merge = MergeServerManager::getInstance();
    return merge.hasData && CCCommonUtilsForLua::isTestPlatformAndServer("merge_open_server") &&
           merge.m_lastMergeTime + merge.m_mergeBreak * SEC_OF_DAY < getTimeStamp() &&
           (withOutOfficer || GlobalData::playerInfo().get<int>("officer") == kKing);
}
