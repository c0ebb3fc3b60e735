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

struct SignIn {
    int day = 0;
    bool isTakenToday = false;
};

Array rewardsOf(LocalHost& host, int day) {
    constexpr int kFirst = 106100;
    return host.player().rewardsOf(host.configuration().field(std::to_string(kFirst + day), "reward"));
}

}  // namespace

static void addSignIn(LocalHost& host) {
    const auto harbour = host.object("PortActController");
    const auto state = std::make_shared<SignIn>();
    if (host.hasSampleData()) state->day = 2;
    harbour->offer("getNewHaveGetReward", [state] { return state->isTakenToday ? 1 : 0; });
    harbour->offer("getNewLoginDay", [state] { return state->day; });
    harbour->offer("getNewRewardArray", [&host](int day) {
        Array told;
        for (const Value& entry : rewardsOf(host, day)) {
            const Dictionary reward = entry.dictionary();
            const Value value = reward["value"];
            told.add(value.isDictionary() ? reward
                                          : Dictionary{{"type", reward["type"]},
                                                       {"value", Dictionary{{"id", reward["type"]}, {"num", value}}}});
        }
        return told;
    });
    host.player().eachDay([&host, state, harbour = harbour.get()] {
        state->isTakenToday = false;
        // The gifts of newcomers are all taken: nothing leads to them any more.
        if (state->day >= kDays) harbour->data.set("m_newPalyerRDMap", Dictionary());
        host.postNotification(MSG_NEW_PLAYER_REWARD);
    });
    harbour->order("startGetNewPlayerRD", [&host, state, harbour = harbour.get()] {
        Array award;
        if (state->day < kDays && !std::exchange(state->isTakenToday, true)) {
            award = host.player().give(rewardsOf(host, ++state->day));
            harbour->data.set("m_newLoginDay", state->day);
        }
        host.answerLater([&host, award] {
            if (!award.empty()) host.hint(HostRef::named("RewardController").call<std::string>("retReward", award));
            host.postNotification(MSG_NEW_PLAYER_REWARD);
        });
    });
}

static const LocalPart part(addSignIn);
