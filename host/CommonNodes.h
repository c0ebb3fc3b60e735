// Helpers for the host's nodes: titles, pictures, item icons.
#pragma once

#include <optional>
#include <string_view>

#include "engine/Geometry.h"
#include "host/ItemId.h"

class Button;
class Label;
class Node;

namespace CCCommonUtilsForLua {

/// Sets a button's title for all its states.
void setButtonTitle(Button* button, std::string_view title);
void setButtonSprite(Button* button, std::string_view frameName);
void setSpriteGray(Node* sprite, bool gray);
/// Fits a sprite into a square of that many points; forced, smaller ones grow.
void setSpriteMaxSize(Node* sprite, float limit, bool force = false);
/// Tiles the host's background over the whole of a node. The host lays it around a point, by `anchor`.
void makeBatchBG(Node* node, Vec2 anchor = {0.5F, 1});
/// Draws an item's icon into `parent`, with its count, name and description where there are labels for them.
void createGoodsIcon(const ItemId& itemId, Node* parent, Size size, Label* count = nullptr, Label* name = nullptr,
                     Label* description = nullptr, std::optional<float> op = {});

}  // namespace CCCommonUtilsForLua
