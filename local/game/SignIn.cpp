// What a new player gets on the first seven days that he comes: rows of the configuration group `sign_in`.
#include <utility>

#include "host/PortActController.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

constexpr int kDays = 7;

// The rows follow one another by day, counted from 1: day 1 is row 106101 and day 7 is row 106107.
Array rewardsOf(LocalHost& host, int day) {
    constexpr int kFirst = 106100;
    return host.player().rewardsOf(host.configuration().field(std::to_string(kFirst + day), "reward"));
}

}  // namespace

static void addSignIn(LocalHost& host) {
    const auto harbour = host.object("PortActController");
    // Shared, because the functions below outlive this call and must all see the same flag: the
    // query reads it, a new day clears it and taking the gift sets it.
    const auto isTaken = std::make_shared<bool>(false);
    // A plain pointer, since functions kept by the object would otherwise hold a share in it and
    // it could never be released.
    const auto day = [harbour = harbour.get()] { return harbour->data.integer("m_newLoginDay"); };
    harbour->offer("getNewHaveGetReward", [isTaken] { return *isTaken ? 1 : 0; });
    harbour->offer("getNewLoginDay", day);
    harbour->offer("getNewRewardArray", [&host](int day) -> Value {
        const Array rewards = rewardsOf(host, day);
        if (rewards.empty()) return {};
        Array told;
        for (const Dictionary& reward : rewards.records()) {
            const Value value = reward["value"];
            // A reward whose value is a bare number is wrapped to look like the others: type 7
            // with value 5 is told as type 7 with a value of id 7 and num 5.
            told.add(value.isDictionary() ? reward
                                          : Dictionary{{"type", reward["type"]},
                                                       {"value", Dictionary{{"id", reward["type"]}, {"num", value}}}});
        }
        return told;
    });
    // The flag is cleared before the notification goes out, so that whoever asks in answer to it
    // finds the new day's gift untaken.
    host.player().eachDay([&host, isTaken, day, harbour = harbour.get()] {
        *isTaken = false;
        // The gifts of newcomers are all taken: nothing leads to them any more.
        if (day() >= kDays) harbour->data.set("m_newPalyerRDMap", Dictionary());
        host.postNotification(MSG_NEW_PLAYER_REWARD);
    });
    harbour->order("startGetNewPlayerRD", [&host, isTaken, day, harbour = harbour.get()] {
        Array award;
        // The exchange sets the flag and gives back what it was, so a second request on the same
        // day finds it set and earns nothing. After the seventh gift it is not reached at all.
        if (day() < kDays && !std::exchange(*isTaken, true)) {
            // The day moves on first and the reward is read by the new number: the first gift
            // turns 0 into 1 and takes row 106101.
            harbour->data.set("m_newLoginDay", day() + 1);
            award = host.player().give(rewardsOf(host, day()));
        }
        // The answer is sent even when nothing was given, so a caller who waits for the
        // notification gets it either way.
        host.answerLater([&host, award] {
            if (!award.empty()) host.hint(HostRef::named("RewardController").call<std::string>("retReward", award));
            host.postNotification(MSG_NEW_PLAYER_REWARD);
        });
    });
}

static const LocalPart part(addSignIn);
