/*
 * Keeps the present lucky bag and sends the requests that ask about it, open it, exchange its
 * rewards or draw its multiplier. A bag accepted from a reply goes through praseHappyBag, which
 * replaces the old one, raises the number and posts kLuckyBag; a multiplier alone goes through
 * setRateScale. Reward definitions may become known later than the bag, so its entries are worked
 * out anew at each call. While an open or refresh request is out, plain info replies are dropped.
 */
#include "game/ThreeYearsActivity/ActivityTYController.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/ThreeYearsActivity/HappyBag/ActivityThreeYearBagCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"
#include "host/PortActController.h"
#include "host/RewardController.h"
#include "host/RewardData.h"

double LuckyBag::left() const { return endTime > 0 ? std::max(0.0, endTime - getTimeStamp()) : 0; }

// Rounds up, so that a started step costs a whole gold: with 3601 seconds left and a cost of 60 it
// is 61. The time is checked first, so a bag whose time is over is free even when cost is 0.
std::optional<int> LuckyBag::price() const {
    const double seconds = left();
    if (seconds <= 0) return 0;
    if (cost <= 0) return {};
    // Caps the value before the cast, since a double beyond the range of int can't be converted to
    // it.
    constexpr double kHighest = 1e9;
    return static_cast<int>(std::min(std::ceil(seconds / cost), kHighest));
}

void ActivityTYController::openActivityThreeYearPopupView() { openDialog("ActivityThreeYearPopupView"); }

std::vector<LuckyBagEntry> ActivityTYController::entriesOf(const LuckyBag& bag) {
    constexpr std::size_t kPlaces = 6;
    std::vector<LuckyBagEntry> entries;
    for (const LuckyBag::Item& item : bag.items) {
        if (entries.size() >= kPlaces) break;
        for (const Dictionary& reward : GlobalData::getCachedRewardData(item.reward).records())
            entries.push_back({reward, item.isRare});
    }
    return entries;
}

std::vector<LuckyBagEntry> ActivityTYController::entries() {
    if (!bag_) return {};
    // Items with known rewards move to the front of the stored bag, and both groups keep their
    // order. An entry that is already shown thus keeps its place when the reward of another item
    // arrives.
    std::ranges::stable_partition(
        bag_->items, [](const LuckyBag::Item& item) { return !GlobalData::getCachedRewardData(item.reward).empty(); });
    return entriesOf(*bag_);
}

void ActivityTYController::addRewardData(const Value& reward) {
    if (bag_ && reward) bag_->more.add(reward);
}

bool ActivityTYController::isBusy() {
    return isRequested(ActivityOpenLuckyBagCmd::kName) || isRequested(ActivityRefreshCmd::kName);
}

void ActivityTYController::ask() {
    // The bag stays while a change is out, because takeInfo would drop the answer to this request
    // and leave nothing to show.
    if (!isBusy()) bag_.reset();
    std::make_shared<ActivityThreeYearBagCmd>()->send();
}
bool ActivityTYController::open() {
    if (isBusy()) return tellAnswerAwaited(), false;
    return bag_ && std::make_shared<ActivityOpenLuckyBagCmd>(*bag_)->send();
}
void ActivityTYController::refresh() { std::make_shared<ActivityRefreshCmd>()->send(); }
void ActivityTYController::drawRate() { std::make_shared<ActivityRadomCmd>()->send(); }

void ActivityTYController::takeInfo(const Dictionary& reply) {
    if (!isBusy()) praseHappyBag(reply);
}

void ActivityTYController::praseHappyBag(const Dictionary& reply) {
    constexpr std::size_t kPlaces = 6;
    LuckyBag bag{.endTime = reply.number("endtime"),
                 .rate = reply["rate"],
                 .rateGold = reply.integer("rategold"),
                 .refreshGold = reply.integer("refreshgold"),
                 .cost = reply.number("cost")};
    for (const Value& entry : reply.array("itemid")) {
        const auto fields = splitString(entry.text(), ";");
        if (fields.size() >= 2 && bag.items.size() < kPlaces) bag.items.push_back({fields[0], fields[1] == "1"});
    }
    bag_ = std::move(bag);
    // Raised before the notification, because the observers compare it with the number they drew
    // last.
    ++number_;
    for (const LuckyBag::Item& item : bag_->items) GlobalData::checkAndRequestRewardData(item.reward);
    CCSafeNotificationCenter::postNotification(kLuckyBag);
}

void ActivityTYController::setRateScale(const Value& rate) {
    if (bag_) bag_->rate = rate;
    CCSafeNotificationCenter::postNotification(kLuckyBagRate);
}

void ActivityTYController::addReward(const LuckyBag& opened) {
    Array rewards;
    for (const LuckyBagEntry& entry : entriesOf(opened)) rewards.add(entry.reward);
    for (const Value& reward : opened.more) rewards.add(reward);
    if (!rewards.empty()) {
        PortActController::flyReward(rewards, true);
        RewardController::retReward(rewards);
    }
    CCSafeNotificationCenter::postNotification(MSG_REFREASH_TOOL_DATA);
}
