// The weekly reward for players who pay: once the week's pack is bought, each day of it brings something.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/RewardEntry.h"
#include "host/Value.h"

class UserRewardController : public Controller<UserRewardController> {
public:
    static constexpr int kDays = 7;

    struct Day {
        std::vector<RewardEntry> rewards;
        bool isTaken = false;
        /// The server says whether it was taken.
        bool isKnown = false;
    };
    struct Week {
        explicit Week(const Dictionary& record);

        /// Sunday is 0.
        int curDay = 0;
        /// The pack that brings the rewards.
        std::string exchangeId;
        bool isBuy = false;
        std::array<Day, kDays> days;
    };

    void fireCommonEvent(std::string_view newKey, const Value& data);
    /// The answer that stands with the login data holds for as long as the game runs.
    static bool getFunOpen();

    /// Nothing before the first answer.
    const std::optional<Week>& getWeek() const { return week_; }
    /// Asks for this week; `kUserRewardArrived` follows.
    static void getDataInfo();
    /// Takes today's reward; `kUserRewardTaken` follows.
    static void getReward();
    bool canGetReward() const;

    /// The player has gone to pay for a week's pack, and no answer since tells what came of it.
    bool isPackOrdered = false;

private:
    void take(const Dictionary& award);

    std::optional<Week> week_;
};

inline UserRewardController& userRewards() { return UserRewardController::getInstance(); }
