// The event that pays back what players spent on gold: the more they buy while it runs, the more tiers they reach.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/utility/RewardEntry.h"
#include "host/Value.h"

class RepayController : public Controller<RepayController> {
public:
    struct Tier {
        double point = 0;
        std::vector<RewardEntry> rewards;
    };

    /// The host's orders: "initRepayInfo" with the event's record, "addPoint" with the new total, "RepayViewCreate".
    void fireEvent(std::string_view newKey, const Value& data);
    /// The event runs now, and for this player.
    bool isBegin() const;
    /// All stays until the host tells of another event.
    void purge() {}

    /// In seconds of the server's clock; 0 without the event.
    double m_startTime = 0, m_endTime = 0;
    /// The gold that the player has bought while it runs.
    double m_newPayPoint = 0;
    /// One inside a group of events has a kind of its own.
    int m_giftType = 0;
    static constexpr int kInGroup = 4;
    /// By rising point.
    std::vector<Tier> repayRewards;
    /// A skin to show: "FACE,X,Y,SCALE", or empty.
    std::string m_faceInfo;

private:
    void initRepayInfo(const Dictionary& record);
};

inline RepayController& repay() { return RepayController::getInstance(); }
