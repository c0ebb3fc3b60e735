// The daily hub: what a player can do every day, and what of it waits for him now.
#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

/// The rows of the hub, by the "type" of their configuration.
enum class DailyRow : int {
    DAILY_REWARD = 1,
    DAILY_LOTTERY = 2,
    DAILY_ACTIVE_REWARD = 3,
    DAILY_ACTIVITY = 4,
    DAILY_NEWBEE_REWARD = 5,
    DAILY_WISH = 6,
    DAILY_TIME_REWARD = 7,
    DAILY_GROUWTH_FUND = 8,
    DAILY_GOLD_VOW = 9,
    DAILY_NEW_BEE = 10,
    TIME_LIMIT_BUFF = 11,
    ACTIVITY_THREE_YEAR = 12,
};

class DailyActivityManager : public Controller<DailyActivityManager> {
public:
    struct Row {
        DailyRow type;
        Dictionary config;
        bool enable = false;  ///< something can be taken now
        bool finish = false;  ///< today's part is done
    };

    /// Notes at the login which events run, once the hub leads to them: they are new to the player.
    void initConfig();
    /// Something in the hub waits for the player.
    bool showTip();
    /// As things stand now: what is open before what is done, what waits first.
    std::vector<Row> getActivityData();
    /// Opens what is behind a row. True for the event centre and the wishing well; nothing while the lottery is closed.
    std::optional<bool> gotoSystem(DailyRow type);

    /// An event runs that the player has not seen in the event centre.
    bool signActivity();
    void unsignActivitys();

private:
    std::map<std::string, bool> isNew_;
};

inline DailyActivityManager& dailyActivities() { return DailyActivityManager::getInstance(); }
