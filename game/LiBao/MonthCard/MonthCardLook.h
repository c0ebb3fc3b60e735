// How a monthly card looks wherever it is listed.
#pragma once

#include <string_view>

#include "game/LiBao/MonthCard/MonthCardInfo.h"

class Label;
class Node;
class Sprite;

namespace monthCardLook {

/// The picture and the amount that stand for the daily reward: of a card with options, for the one that is chosen.
void showDailyGift(const MonthCardEntry& card, Node& icon, Label& amount);
/// The picture called `own`, that of the card or that of all cards, over all of its place. What stands out on it keeps
/// clear of the texts.
void showBackground(Sprite& picture, const GiftPack& pack, std::string_view prefix, const std::string& own);
/// Opens the list of what the card pays each day.
void showRewards(const MonthCardEntry& card);

}  // namespace monthCardLook
