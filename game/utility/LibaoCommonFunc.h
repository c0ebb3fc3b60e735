// Draws what can be won with its ground, name, count and tip, and knows what gift packs hold.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Node.h"
#include "game/controller/GiftPack.h"
#include "game/utility/RewardEntry.h"
#include "host/ItemId.h"

class Label;

/// One entry of what a gift pack holds.
struct PackItem : RewardEntry {
    PackItem(RewardEntry entry = {}) : RewardEntry(std::move(entry)) {}

    /// The colour in which the pack highlights it, 5 to 0.
    std::optional<int> shine;
    /// Only of the entry that stands for the option that the player chose: what that holds.
    std::optional<std::vector<RewardEntry>> groupItemList;
};

/// Where an item is drawn, and what goes with it.
struct ItemShow {
    Node* iconNode = nullptr;
    float iconSize = 0;
    Label* nameLabel = nullptr;
    Label* numLabel = nullptr;
    /// The count stands behind the name.
    bool nameWithNum = false;
    /// A press on the icon shows a tip.
    bool beTouch = false;
    /// Presses outside this node show none.
    Node* touchParentNode = nullptr;
    /// The tip stands over the middle of that node, and only goods have one. Otherwise it stands at the finger.
    bool isTipInList = false;
};

namespace LibaoCommonFunc {

/// Empties the icon node and draws the reward on its ground. False, and the labels are empty, for one without an id and for
/// equipment that the host does not know.
bool createItemInfoShow(const RewardEntry& reward, const ItemShow& show);
/// The same with a tip.
void createRewardItemTouchNode(const RewardEntry& reward, ItemShow show);
/// A row: the framed icon with its name beside it, and the count at the right end or behind the name.
void createItemInfoNode(Node& baseNode, const RewardEntry& reward, float width, float iconSize, bool hasCountLabel);
/// What a reward is called, and what it does.
std::string nameOf(const RewardEntry& reward);
std::string descriptionOf(const RewardEntry& reward);

// --- Contents of gift packs, written "id;count" with "|" between them.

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
/// A line for each effect of a piece of equipment; empty when it has none.
std::string getEquipDescById(const ItemId& equipId);

/// The option of a pack that was chosen last on this device, counted from 1.
int getGroupIndexById(const std::string& packId);
int setGroupIndexById(const std::string& packId, int index);
/// The same for a pack that may offer others by now: one that is gone counts as the first.
int chosenOption(const GiftPack& pack);

/// The name of an item or a piece of equipment as its configuration has it.
std::string itemName(const ItemId& itemId);
/// The same, with the time that an item lasts when it expires.
std::string goodsName(const ItemId& itemId);
/// What an item that lasts so many minutes says behind its name.
std::string validityText(int minutes);

}  // namespace LibaoCommonFunc
