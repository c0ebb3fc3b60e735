// Kingdoms that merge: the rules, and how the application of the player's own stands.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// The player may apply for a merge of his server: the king alone, unless his office doesn't matter.
bool getMergeServerState(bool withOutOfficer);

enum class MergeRequestState : int { NotRequest = 0, Requesting = 1, RequestMatched = 2 };

class MergeServerManager : public Controller<MergeServerManager> {
public:
    void initData(const Dictionary& login);
    /// Takes the keys that are there.
    void refreshData(const Dictionary& told);

    /// Asks how things stand.
    static void getData();
    static void requestMerge(int serverId, const std::string& reason);

    /// In seconds.
    double m_lastMergeTime = -1;
    int m_dstServer = -1;
    std::string m_mergeRease;
    MergeRequestState m_state = MergeRequestState::NotRequest;
    /// Hours in which a partner must be found, days between two merges, and the highest server that may be named.
    double m_matchTime = 0;
    double m_mergeBreak = 0;
    int m_serverLimit = 0;
    bool hasData = false;
};

inline MergeServerManager& serverMerge() { return MergeServerManager::getInstance(); }
