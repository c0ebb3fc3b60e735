/*
 * Fetches the state of the group-buy and turns the server's reply into typed data. initBaseInfo()
 * sends the request; its answer goes to getInfoCallBack(), which builds a new GroupBuyInfo through
 * the read functions and then tells observers that it is there. Tier names don't come with the
 * reply but are looked up in the local table. state() and nextTier() are worked out at each call
 * from the stored values.
 */
#include "game/activity/57133/activityController_57113.h"

#include <algorithm>
#include <functional>
#include <map>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Request.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"

namespace {

/// By the reward that each tier brings.
std::map<std::string, std::string> tierNames() {
    // Should two rows bring the same reward, the later one gives the name.
    std::map<std::string, std::string> names;
    for (const auto& [id, row] : getGroupByKey("alliance_groupbuys").records())
        names[row.text("rewards")] = row.text("name");
    return names;
}

std::vector<GroupBuyTier> readTiers(const Array& records) {
    const auto names = tierNames();
    std::vector<GroupBuyTier> tiers;
    for (const Dictionary& record : records.records()) {
        GroupBuyTier tier{tonumber(record["level"]), record.text("rewardId"), record.array("reward"), {}};
        // A reward missing from the table leaves the name empty; the tier itself is kept.
        if (const auto* name = findIn(names, tier.rewardId)) tier.name = *name;
        tiers.push_back(std::move(tier));
    }
    return tiers;
}

std::vector<GroupBuyRecord> readPurchases(const Array& records) {
    std::vector<GroupBuyRecord> purchases;
    for (const Dictionary& record : records.records()) {
        purchases.push_back({record.text("name"), tonumber(record["point"]), tonumber(record["time"])});
    }
    // The desk shows the first entry as the latest purchase, so times 10, 30, 20 must become 30,
    // 20, 10. Purchases of the same moment keep the server's order.
    std::ranges::stable_sort(purchases, std::greater(), &GroupBuyRecord::time);
    return purchases;
}

// The order is kept, because a pack's place here is the number of the slot that sells it.
std::vector<SharePack> readPacks(const Array& records) {
    std::vector<SharePack> packs;
    for (const Dictionary& record : records.records()) {
        packs.push_back({record.text("exchangeId"), tonumber(record["exchangePoint"]), record.text("product_id"),
                         record.text("dollar")});
    }
    return packs;
}

}  // namespace

// Buying is allowed only by the text "1"; a value of another type counts as no.
GroupBuyInfo::GroupBuyInfo(const Dictionary& reply)
    : sTime(secondsOf(reply["sTime"])),
      cTime(secondsOf(reply["cTime"])),
      eTime(secondsOf(reply["eTime"])),
      totalBuy(tonumber(reply["totalBuy"])),
      userPoint(tonumber(reply["userPoint"])),
      buyMax(tonumber(reply["buyMax"])),
      canBuy(reply["canBuy"].isText() && reply.text("canBuy") == "1"),
      buyCode(reply.text("buyCode")),
      rewardArr(readTiers(reply.array("rewardArr"))),
      buyArr(readPurchases(reply.array("buyArr"))),
      exchangeArr(readPacks(reply.array("exchangeArr"))) {}

GroupBuyInfo::State GroupBuyInfo::state() const {
    const double now = getTimeStamp();
    // Tested from the end backwards, which needs sTime <= cTime <= eTime. With 100, 200 and 300,
    // buying runs from just after 100 up to and including 200, and settling up to and including
    // 300.
    if (now > eTime) return State::Over;
    if (now > cTime) return State::Settling;
    return now > sTime ? State::Buying : State::Waiting;
}

std::size_t GroupBuyInfo::nextTier() const {
    // A level met exactly is reached: with levels 25, 50, 100 and 50 bought, the result is 2. The
    // first match counts, so the tiers must come in rising order; readTiers() doesn't sort them.
    const auto next =
        std::ranges::find_if(rewardArr, [this](const GroupBuyTier& tier) { return tier.level > totalBuy; });
    return static_cast<std::size_t>(next - rewardArr.begin());
}

void activityController_57113::initBaseInfo() {
    request(&getInstance(), "groupbuys.info", {},
            [](const Dictionary& reply) { getInstance().getInfoCallBack(reply); });
}

void activityController_57113::getInfoCallBack(const Dictionary& reply) {
    // Stored before the notification, as observers fetch it from here. It replaces the former
    // info, so references into that one end now.
    activityInfo.emplace(reply);
    CCSafeNotificationCenter::postNotification(kGroupBuyInfo);
}
