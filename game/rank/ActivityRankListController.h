// Fetches the rankings and rewards of events, and keeps what the server answered.
#pragma once

#include <map>
#include <optional>
#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class ActivityRankListController : public Controller<ActivityRankListController> {
public:
    /// Asks for a tab's data. Its arrival is told with `kActivityRanking`.
    static void getRankListInfoCmd(const std::string& cmdName, int btnIndex);
    /// Hides the player's name in the ranking that `dataName` fetches, or shows it again.
    static void hideRankNameCmd(const std::string& cmdName, int btnIndex, const std::string& dataName);
    /// The last answer to a command.
    std::optional<Dictionary> getRankListData(const std::string& cmdName) const;

private:
    std::map<std::string, Dictionary> replies_;
};
