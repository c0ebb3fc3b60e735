// Draws items, equipment and resources with their names, counts and tips, for the screens that list them.
#pragma once

#include <string>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"
#include "host/ItemId.h"

class Label;

/// What an icon stands for: an id below 10 of the first kind is a resource.
struct ItemData {
    enum Type : int {
        Goods = 0,
        Equipment = 1,
        Amount = 2,  ///< the id is a kind of reward that has no item and no record
    };

    int type = Goods;
    ItemId itemId = 0;
    Value num;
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

/// The name of an item or a piece of equipment as its configuration has it.
std::string itemName(const ItemId& itemId);
/// The same, with the time that an item lasts when it expires.
std::string goodsName(const ItemId& itemId);
/// What an item that lasts so many minutes says behind its name.
std::string validityText(int minutes);

}  // namespace LibaoCommonFunc
