// The pages of the welfare center that the host draws itself, into a node that it is given.
#pragma once

#include "host/GlobalDataObject.h"
#include "host/HostObject.h"
#include "host/Notification.h"

/// What the host knows of the reward of the day has arrived.
constexpr Notification MSG_PORT_DATA_INIT{"port.data.init"};
/// Today's reward was taken.
constexpr Notification MSG_PORT_LOGIN_REWARD_END{"port.loginRd.end"};
constexpr Notification MSG_FRESH_RECHARGE_TOTAL_CHANGED{"MSG_FRESH_RECHARGE_TOTAL_CHANGED"};
/// A reward of the newcomers' recharge was taken.
constexpr Notification FRESH_RECHARGE_REWARD_END{"FRESH_RECHARGE_REWARD_END"};

/// Whether the host must fetch the reward of the day first, as it does unless it says no; `MSG_PORT_DATA_INIT` follows.
inline bool startGetDailyRwdData() {
    return HostRef::named("PortActController").call("startGetDailyRwdData") != Value(false);
}
/// The gold that a newcomer has bought so far.
inline double freshRechargeTotal() { return GlobalData::object().get<double>("freshRechargeTotal"); }
