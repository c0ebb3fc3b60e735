// Names and pictures of rewards.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/ItemId.h"

class RewardController {
public:
    /// `idOrAmount` names the item, or is whatever the type needs.
    static std::string getNameByType(int type, const ItemId& idOrAmount, const Value& flag = {}) {
        return host().call<std::string>("getNameByType", type, idOrAmount.number(), flag);
    }
    /// The frame of a reward's picture; -1 for the type's own.
    static std::string getPicByType(int type, const ItemId& idOrAmount = -1) {
        return host().call<std::string>("getPicByType", type, idOrAmount.number());
    }
    /// The kind of reward that servers write as this name.
    static int getTypeByName(std::string_view name) { return host().call<int>("getTypeByName", name); }
    /// The resources of a record as rows of "type", "value" and "notCollect".
    static Array getRewardArr(const Value& resources) { return host().call<Array>("getRewardArr", resources); }
    /// The text that lists rewards. Takes them into the player's data.
    static std::string retReward(const Value& rewards) { return host().call<std::string>("retReward", rewards); }
    static void retReward(const Value& rewards, bool flag) { host().call("retReward", rewards, flag); }

private:
    static HostRef host() { return HostRef::named("RewardController"); }
};
