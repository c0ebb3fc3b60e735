// What a step up costs, and what the player has of it.
#pragma once

#include <string>

#include "game/hero/HeroInfo.h"

class Node;

/// -1 for an item that the host does not know.
int heldOf(const ItemCost& cost);
/// The item's picture, fitted into a square and put in the middle of an emptied holder.
void showIcon(Node* holder, int itemId, float size);
/// Leads to where the item comes from; fragments are sold by the hero whom they make.
void openGetWay(const ItemCost& cost, const std::string& heroId);
