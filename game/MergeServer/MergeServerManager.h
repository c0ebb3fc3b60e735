// Kingdoms that merge.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// The player may apply for a merge of his server: the king alone, unless his office doesn't matter.
bool getMergeServerState(bool withOutOfficer);

class MergeServerManager : public Controller<MergeServerManager> {
public:
    /// Takes the keys that are there.
    void initData(const Dictionary& login);

    /// In seconds.
    double m_lastMergeTime = 0;
    int m_dstServer = 0;
    std::string m_mergeRease;
    int m_state = 0;
    /// Hours in which a partner must be found, days between two merges, and the highest server that may be named.
    double m_matchTime = 0;
    double m_mergeBreak = 0;
    int m_serverLimit = 0;
    bool hasData = false;
};
