// What the screens of the military rank show of the player, and how they ask before his honour is spent.
#pragma once

#include <functional>
#include <string>

class Label;
class Node;
class Object;
class Sprite;

/// His head, and whose army he belongs to in the colour of his civilization.
void showPlayer(Node* head, Label* civilization);
/// The badge of a rank, as large as `size`. None for no rank.
void showBadge(Sprite* badge, int level, float size);
std::string armyName();

/// `price` answers what it costs now. Nobody pays another price than the one that held when he was asked.
void askForHonour(const Object* owner, std::function<double()> price, std::function<void()> pay);
