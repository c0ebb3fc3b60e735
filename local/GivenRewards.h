// Tells what the player got, where the answer to his request doesn't.
#pragma once

#include "local/LocalHost.h"

inline void tellGiven(LocalHost& host, const Array& award) {
    static constexpr int kReward = 12;
    if (award.empty()) return;
    host.answerLater([&host, award] {
        host.push("push.server.action", Dictionary{{"type", kReward}, {"params", Dictionary{{"reward_list", award}}}});
    });
}
