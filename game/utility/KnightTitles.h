// What several screens show of knight titles: their badges, and what they give.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "host/KnightTitleController.h"

class Label;
class Node;
class Sprite;

/// How a badge is drawn: as an item, on the lord, or in a place that uses it up.
enum class BadgeLook { Item, Worn, Placed };
/// Nothing without art.
std::shared_ptr<Sprite> createBadge(int badge, BadgeLook look);
/// Adds a title's badges in a row around the holder's origin, with their short names below them when they are `named`.
void addBadges(Node& holder, const std::vector<int>& badges, BadgeLook look, bool named);
std::string badgeShortName(int badge);
/// Its short name, where it stands below the badge; long ones take two lines.
std::shared_ptr<Label> createBadgeName(int badge);
std::vector<int> badgesOf(const KnightTitle& title);

struct KnightLine {
    std::string name, value;
};
/// Its effects, then what else it does.
std::vector<KnightLine> knightLines(const KnightTitle& title);
/// The lines in two columns, as wide as that; anchored at its bottom left.
std::shared_ptr<Node> createKnightLines(const KnightTitle& title, float width, float font);
/// The name and the lines on a ground of their own; anchored at its middle.
std::shared_ptr<Node> createKnightBubble(const KnightTitle& title);

/// The rank and the name.
std::string knightCaption(const KnightTitle& title);
/// "Ancient", "Contract" or nothing.
std::string knightTag(KnightType type);
/// Of a running contract; empty for any other title.
std::string knightTimeLeft(const KnightTitle& title);
