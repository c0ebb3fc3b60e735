// What reward definitions hold.
#pragma once

#include "host/GlobalDataObject.h"
#include "host/ItemId.h"

namespace GlobalData {

/// The entries of a reward definition; empty until it is cached. Its arrival is posted as
/// "MSG_GET_REWARD_DETAIL_BACK" with the reward id.
inline Array getCachedRewardData(const ItemId& rewardId) {
    return object().call<Array>("getCachedRewardData", rewardId);
}
inline void requestRewardData(const ItemId& rewardId) { object().call("requestRewardData", rewardId); }
inline void checkAndRequestRewardData(const ItemId& rewardId) { object().call("checkAndRequestRewardData", rewardId); }

}  // namespace GlobalData
