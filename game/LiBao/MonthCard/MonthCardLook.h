// How a monthly card looks wherever it is listed.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/LiBao/MonthCard/MonthCardInfo.h"
#include "game/utility/LibaoCommonFunc.h"

class Label;
class Node;

namespace monthCardLook {

/// The picture and the amount that stand for the daily reward: of a card with options, for the one that is chosen.
void showDailyGift(const MonthCardEntry& card, Node& icon, Label& amount);
/// The card's own picture, or that of all cards.
std::string background(const GiftPack& pack, std::string_view prefix);
/// A list of rewards as rows show them.
std::vector<ItemData> itemsOf(const Array& rewards);
/// Opens the list of what the card pays each day.
void showRewards(const MonthCardEntry& card);

}  // namespace monthCardLook
