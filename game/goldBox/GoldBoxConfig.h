// The gold wheel's configuration: a row for each of its three plates.
#pragma once

#include "CommonLib/Config.h"

/// The event's id.
constexpr char kGoldBoxEvent[] = "57153";

/// 1 is the bronze plate, 2 the silver and 3 the gold one.
inline Dictionary goldBoxPlate(int index) {
    for (const auto& [id, row] : getGroupByKey("golden_roulette").records()) {
        if (row.integer("index") == index) return row;
    }
    return {};
}

/// For how many minutes after the event its rewards are sent out.
inline double goldBoxRewardSendTime() {
    for (const auto& [id, row] : getGroupByKey("golden_roulette").records()) {
        if (const Value time = row["rewardSendTime"]; !time.text().empty()) return time.number(-1);
    }
    return 0;
}
