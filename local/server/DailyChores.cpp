// What a player does every day on the host's own screens: the day's reward, and the lottery. They do their part as soon
// as they open.
#include "host/ResourceType.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Objects.h"
#include "local/Tables.h"
#include "local/server/Player.h"

namespace {

void give(LocalHost& host, const char* text, const Array& rewards) {
    const Value names = HostRef::named("RewardController").call("retReward", host.player().give(rewards));
    host.hint(host.texts().get(text, {&names, 1}));
}

}  // namespace

void addDailyChores(LocalHost& host) {
    const auto harbour = host.object("PortActController");
    harbour->offer("isCanRwd", [&host, harbour = harbour.get()] {
        return !harbour->data.text("getRewardInfo").empty() && host.worldTime() >= harbour->data.number("getRemainTimes");
    });
    harbour->offer("takeDailyReward", [&host, harbour = harbour.get()] {
        if (harbour->data.integer("m_isRdLoginDay") == 1) return;
        harbour->data.set("m_isRdLoginDay", 1);
        give(host, "daily_reward_taken", {itemReward("200201", 5), itemReward("200300", 1)});
    });

    // The day's first draw is free.
    const auto lottery = host.object("LotteryController");
    lottery->offer("draw", [&host, lottery = lottery.get()] {
        constexpr int kPrice = 100;
        const int price = lottery->data.integer("getLotteryCost1");
        if (const Value refusal = host.player().spend({.gold = static_cast<double>(price)})) {
            const Value asked = kPrice;
            return host.hint(host.texts().get("lottery_price", {&asked, 1}));
        }
        lottery->data.set("getLotteryCost1", kPrice);
        give(host, "lottery_drawn", {itemReward("200500", 1)});
    });
}
