// Draws what can be won with its ground, name, count and tip.
#pragma once

#include <string>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"
#include "host/ItemId.h"

class Label;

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
    /// The tip stands in the middle of the popup, and only goods have one. Otherwise it stands at the finger.
    bool isTipInMiddle = false;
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

/// A line for each effect of a piece of equipment; empty when it has none.
std::string getEquipDescById(const ItemId& equipId);
/// The name of an item or a piece of equipment as its configuration has it.
std::string itemName(const ItemId& itemId);
/// The same, with the time that an item lasts when it expires.
std::string goodsName(const ItemId& itemId);
/// What an item that lasts so many minutes says behind its name.
std::string validityText(int minutes);

}  // namespace LibaoCommonFunc
