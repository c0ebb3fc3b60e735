// Details that many screens draw the same way.
#pragma once

#include <string_view>

#include "engine/Node.h"
#include "host/Value.h"

class Label;

/// Where a label's new price stands: nowhere, to the right of the old one, or below it.
enum class Reduced : std::uint8_t { None = 0, Right = 1, Below = 2 };

/// Strikes a price through and shows the new one beside it, green when the player can afford it.
void setLabelReduce(Label* label, Reduced place, const Value& price = {}, bool isEnough = true);
/// Lays a line over an old price beside it, longer than the price by `overhang`.
void strikeOut(Node& line, const Label& price, float overhang = 10);
/// Narrows a label that is wider than `width`.
void setMaxScaleXByWidth(Node* label, float width);
/// Hangs copies of a picture one below the other from the node's origin until `height` is covered; each lies over the one
/// above it by `overlap`.
void addWrapSprite(Node* node, std::string_view frameName, float height, float overlap = 0);
/// A picture of a downloaded pack; the default stands in until the pack is there.
NodePtr createDynamicResSpr(std::string_view pack, std::string_view sheet, std::string_view picture,
                            std::string_view defaultSheet = {}, std::string_view defaultPicture = {});
/// Whether to show a replacement for a picture that has a newer variant for the player's language.
bool shouldForceChangePic(std::string_view picture);
/// Rewards that were received, as a reply lists them: icons fly, and a hint names them.
void flyInRewards(const Array& rewards);
/// The same, and whoever shows the bag's counts shows them anew.
void createTableFlyReward(const Array& rewards);
