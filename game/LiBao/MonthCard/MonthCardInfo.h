// A monthly card as the server keeps it: bought for some days, it pays once on each of them.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "game/controller/GiftPack.h"
#include "host/Value.h"

struct MonthCardInfo {
    explicit MonthCardInfo(const Dictionary& card);

    std::string mItemId;  ///< also the id of its pack
    int mTimes = 0;       ///< days collected in this run
    int mCount = 0;       ///< days in a run
    bool mAccepted = false;
    bool mBuy = false;
    /// What it pays each day, as the server lists rewards.
    Array rewards;
    /// Daily rewards of which the player chooses one before he buys.
    std::optional<std::vector<Array>> options;
    /// The option of this run, counted from 1.
    int index = 1;

    bool canReward() const { return mBuy && mTimes < mCount; }
    int daysLeft() const { return mCount - mTimes; }
    /// With options, that of this run.
    Array dailyReward() const;
    /// The option stored for the next purchase; one that is no longer offered counts as the first.
    int chosenOption() const;

    /// Today was collected; after the last day the card is for sale again.
    void addTime();
    void resetCard();
    /// Nothing for a card that is running.
    void buyCard();
};
/// Screens and the list share one record.
using MonthCardPtr = std::shared_ptr<MonthCardInfo>;

struct MonthCardEntry {
    MonthCardPtr monthData;
    GiftPackPtr goldItem;
};

/// Cards that are tiers of one offer. While one of them pays, it stands alone.
struct MonthCardGroup {
    std::vector<MonthCardEntry> data;
    bool canReward = false;
    bool mAccepted = false;
};
