// Draws items, equipment and resources with their names, counts and tips, for the screens that list them.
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

/// What an icon stands for: an id below 10 of the first kind is a resource.
struct ItemData {
    enum Type : int {
        Goods = 0,
        Equipment = 1,
        Amount = 2,   ///< the id is a kind of reward that has no item and no record
        Option = 10,  ///< what the player chose of a gift pack that offers a choice
    };

    int type = Goods;
    ItemId itemId = 0;
    Value num = {};
    /// The colour in which a gift pack highlights it, 5 to 0.
    std::optional<int> shine = {};
    std::vector<ItemData> groupItemList = {};  ///< of an option

    bool isResource() const;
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
};

namespace LibaoCommonFunc {

ItemData setRewardToItemData(const RewardEntry& reward);
/// Empties the icon node and draws the item. False, and no label is set, for equipment that the host does not know.
bool createItemInfoShow(const ItemData& item, const ItemShow& show);
void createRewardItemTouchNode(const RewardEntry& reward, ItemShow show, bool beTouch = true);
/// The reward's name, and below it what it does.
std::string describe(const RewardEntry& reward);
/// Presses anywhere on `area` show the reward's name and description.
void addTip(Node& area, const RewardEntry& reward);
/// A row: the framed icon with its name beside it, and the count at the right end or behind the name.
void createItemInfoNode(Node& baseNode, const ItemData& item, float width, float iconSize, bool hasCountLabel);
void createRewardItemNode(Node& baseNode, const RewardEntry& reward, float width, float iconSize, bool hasCountLabel);

// --- Contents of gift packs, written "id;count" with "|" between them.

/// Puts the entries before those of the list, the last one first.
void parseFunction(std::vector<ItemData>& list, std::string_view items, ItemData::Type type);
/// Who knows what an event adds to the packs of a store product:
/// `const PackExtras extras([](const std::string& productId) {...});`
struct PackExtras {
    explicit PackExtras(std::vector<ItemData> (*of)(const std::string& productId));
};
/// What a pack holds, in the order in which it is shown.
std::vector<ItemData> getGoldItemList(const GiftPack& pack, bool hasShine);
/// The contents of each option of a pack.
std::vector<std::vector<ItemData>> getGroupItemList(const GiftPack& pack);
/// The pack's slogan, or what it is worth.
std::string getItemLangDes(const GiftPack& pack);
/// The time left at the end of its line, with the clock close before it.
void showTimeLeft(Label& label, Node& clock, const std::string& time);
/// A line for each effect of a piece of equipment; empty when it has none.
std::string getEquipDescById(const ItemId& equipId);

/// The option of a pack that this player chose last, counted from 1.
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
