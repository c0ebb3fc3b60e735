#include "game/ThreeYearsActivity/ActivityTYController.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Openers.h"
#include "CommonLib/SendAbout.h"
#include "CommonLib/Tables.h"
#include "game/ThreeYearsActivity/HappyBag/ActivityThreeYearBagCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PortActController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

double LuckyBag::left() const { return endTime > 0 ? std::max(0.0, endTime - getTimeStamp()) : 0; }

std::optional<int> LuckyBag::price() const {
    const double seconds = left();
    if (seconds <= 0) return 0;
    if (cost <= 0) return {};
    constexpr double kHighest = 1e9;
    return static_cast<int>(std::min(std::ceil(seconds / cost), kHighest));
}

void ActivityTYController::openActivityThreeYearPopupView() { openDialog("ActivityThreeYearPopupView"); }

std::vector<LuckyBagEntry> ActivityTYController::entries() const {
    constexpr std::size_t kPlaces = 6;
    std::vector<LuckyBagEntry> entries;
    if (!bag_) return entries;
    for (const LuckyBag::Item& item : bag_->items) {
        if (entries.size() >= kPlaces) break;
        for (const Value& reward : GlobalData::getCachedRewardData(item.reward))
            entries.push_back({reward.dictionary(), item.isRare});
    }
    return entries;
}

// --- Requests

void ActivityTYController::ask() { std::make_shared<ActivityThreeYearBagCmd>()->send(); }
void ActivityTYController::open() { send(std::make_shared<ActivityOpenLuckyBagCmd>()); }
void ActivityTYController::refresh() { send(std::make_shared<ActivityRefreshCmd>()); }
void ActivityTYController::drawRate() { send(std::make_shared<ActivityRadomCmd>()); }

void ActivityTYController::send(const std::shared_ptr<LuaCommandBase>& request) {
    if (sendAbout("lucky bag", request)) request_ = Awaited(request);
}

void ActivityTYController::praseHappyBag(const Dictionary& reply) {
    constexpr std::size_t kPlaces = 6;
    LuckyBag bag{.endTime = reply.number("endtime"),
                 .rate = reply.integer("rate", 1),
                 .rateGold = reply.integer("rategold"),
                 .refreshGold = reply.integer("refreshgold"),
                 .cost = reply.integer("cost")};
    for (const Value& entry : reply.array("itemid")) {
        const auto fields = splitString(entry.text(), ";");
        if (fields.size() >= 2 && bag.items.size() < kPlaces) bag.items.push_back({fields[0], fields[1] == "1"});
    }
    bag_ = std::move(bag);
    ++number_;
    request_ = {};
    for (const LuckyBag::Item& item : bag_->items) GlobalData::checkAndRequestRewardData(item.reward);
    CCSafeNotificationCenter::postNotification(kLuckyBag);
}

void ActivityTYController::setRateScale(int rate) {
    if (bag_) bag_->rate = rate;
    request_ = {};
    CCSafeNotificationCenter::postNotification(kLuckyBagRate);
}

void ActivityTYController::addReward() const {
    Array rewards;
    for (const LuckyBagEntry& entry : entries()) rewards.add(entry.reward);
    if (!rewards.empty()) {
        PortActController::flyReward(rewards, true);
        RewardController::retReward(rewards);
    }
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
}
