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
void addBadges(Node& holder, const std::vector<int>& badges, BadgeLook look, float apart, bool named);
/// How far so many badges stand apart in most rows.
float badgesApart(std::size_t count);
std::string badgeShortName(int badge);
/// Its short name, where it stands below the badge; long ones take two lines.
std::shared_ptr<Label> createBadgeName(int badge);
std::vector<int> badgesOf(const KnightTitle& title);

struct KnightLine {
    std::string name, value;
};
/// Its effects, then what else it does; at most so many of each.
std::vector<KnightLine> knightLines(const KnightTitle& title, int effects = 30, int functions = 7);
/// The lines in two columns, with the same room between and beside them; anchored at its bottom left. Longer names wrap.
/// Without a width it is as wide as it must be.
std::shared_ptr<Node> createKnightLines(const std::vector<KnightLine>& lines, float nameWidth, float width = 0);
/// The name and the lines on a ground of their own. It hangs below `y`, a place in the window, in the upper half, and
/// stands above it otherwise. `holder` is in the window's middle.
std::shared_ptr<Node> showKnightBubble(Node& holder, float y, const KnightTitle& title,
                                       const std::shared_ptr<Node>& lines);

/// Two labels beside each other, with their middle at `x`.
void centreTogether(Label& first, Label& second, float x);

/// The rank and the name.
std::string knightCaption(const KnightTitle& title);
/// "Ancient", "Contract" or nothing.
std::string knightTag(KnightType type);
/// Of a running contract; empty for any other title.
std::string knightTimeLeft(const KnightTitle& title);
