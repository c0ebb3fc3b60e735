// Fetches the rankings and rewards of events, and keeps what the server answered.
#pragma once

#include <map>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class ActivityRankListController : public Controller<ActivityRankListController> {
public:
    /// Asks for a tab's data. Each answer is told with `kActivityRanking`; after a refusal there is no data.
    static void getRankListInfoCmd(const std::string& cmdName, int btnIndex);
    /// Hides the player's name in the ranking that `dataName` fetches, or shows it again.
    static void hideRankNameCmd(const std::string& cmdName, int btnIndex, const std::string& dataName);
    /// The last answer to a command; empty when there is none.
    Dictionary getRankListData(const std::string& cmdName) const;

private:
    std::map<std::string, Dictionary> replies_;
};
