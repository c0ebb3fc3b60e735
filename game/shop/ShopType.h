// The game's shops, by the numbers that the server and the configuration have for them.
#pragma once

enum class ShopType : int {
    Bag = 10,
    Kingdom,
    Alliance,
    Svip,
    MilitaryRank,
    Skins,
    ItemExchange,
    Miracle,
    Dragon,
    GroupPurchase,
    Prestige,
    Event,
};
