// What gift packs hold, written "id;count" with "|" between the entries, and the options that players chose.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/controller/GiftPack.h"
#include "game/utility/RewardEntry.h"

class Label;
class Node;

/// One entry of what a gift pack holds.
struct PackItem : RewardEntry {
    PackItem(RewardEntry entry = {}) : RewardEntry(std::move(entry)) {}

    /// The colour in which the pack highlights it, 5 to 0.
    std::optional<int> shine;
    /// Only of the entry that stands for the option that the player chose: what that holds.
    std::optional<std::vector<RewardEntry>> groupItemList;
};

namespace LibaoCommonFunc {

/// Puts the entries before those of the list, the last one first.
void parseFunction(std::vector<RewardEntry>& list, std::string_view items, RewardTypeConfig type);
/// Who knows what an event adds to the packs of a store product:
/// `const PackExtras extras([](const std::string& productId) {...});`
struct PackExtras {
    explicit PackExtras(std::vector<RewardEntry> (*of)(const std::string& productId));
};
/// What a pack holds, in the order in which it is shown.
std::vector<PackItem> getGoldItemList(const GiftPack& pack, bool hasShine);
/// The contents of each option of a pack.
std::vector<std::vector<RewardEntry>> getGroupItemList(const GiftPack& pack);
/// The pack's slogan, or what it is worth.
std::string getItemLangDes(const GiftPack& pack);
/// What items cost in all.
double worthOf(const std::vector<RewardEntry>& items);
/// The time left at the end of its line, with the clock close before it.
void showTimeLeft(Label& label, Node& clock, const std::string& time);

/// The option of a pack that was chosen last on this device, counted from 1.
int getGroupIndexById(const std::string& packId);
int setGroupIndexById(const std::string& packId, int index);
/// The same for a pack that may offer others by now: one that is gone counts as the first.
int chosenOption(const GiftPack& pack);

}  // namespace LibaoCommonFunc
