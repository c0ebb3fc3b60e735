/*
 * Reads a card from the server's dictionary and carries it through a run. buyCard starts at zero
 * days and fixes the option, addTime counts a collected day, and resetCard opens the card for
 * collecting again. The last two go by canReward, so mBuy and mTimes have to stay in step.
 */
#include "game/LiBao/MonthCard/MonthCardInfo.h"

#include <algorithm>

#include "game/utility/PackContents.h"

MonthCardInfo::MonthCardInfo(const Dictionary& card)
    : mItemId(card.text("itemId")),
      mTimes(card.integer("times")),
      mCount(card.integer("count")),
      mAccepted(card.text("accepted") == "1"),
      mBuy(card.text("available") == "1"),
      rewards(card.array("reward")) {
    if (!card["options"].isArray()) return;
    options.emplace();
    for (const Value& option : card.array("options")) options->push_back(option.array());
    index = card.integer("index") + 1;  // the server counts from 0
}

Array MonthCardInfo::dailyReward() const {
    if (!options) return rewards;
    // An index below 1 counts as the first option; one past the end pays an empty list.
    const auto chosen = static_cast<std::size_t>(std::max(1, index) - 1);
    return chosen < options->size() ? (*options)[chosen] : Array();
}

int MonthCardInfo::chosenOption() const {
    const int stored = LibaoCommonFunc::getGroupIndexById(mItemId);
    const int count = options ? static_cast<int>(options->size()) : 0;
    return stored >= 1 && stored <= count ? stored : 1;
}

void MonthCardInfo::addTime() {
    ++mTimes;
    // With mCount 30, the last collection takes mTimes from 29 to 30: canReward turns false, so
    // the card goes back to unbought with no days counted.
    mAccepted = canReward();
    if (mAccepted) return;
    mBuy = false;
    mTimes = 0;
}

void MonthCardInfo::resetCard() {
    if (canReward()) mAccepted = false;
}

void MonthCardInfo::buyCard() {
    if (mBuy) return;
    mTimes = 0;
    mAccepted = false;
    mBuy = true;
    if (options) index = chosenOption();
}
