// The question how many of something the player wants to pay for.
#pragma once

#include <functional>

#include "game/utility/ItemRow.h"
#include "host/StoreBuyConfirmDialog.h"

/// What is asked. Its functions keep ids by value, as a row may show something else by the "yes".
struct CountQuestion {
    ItemId item;
    /// Asked again at the "yes": nobody pays more than he was shown.
    std::function<UnitPrice()> price;
    /// Gets the number that the player agrees to, and what one of them costs.
    std::function<void(int count, int price)> buy;
    StorePack pack = {};
    /// The dialog goes at the "yes", without waiting for the purchase.
    bool goesAtOnce = false;
    /// The item's unless another one is named; -1 for none.
    std::optional<int> color = {};
    /// Where bought items start to fly, in the picture's node.
    Vec2 from = {-55, -55};
};

/// Shows the host's purchase dialog for up to `most`. Bought items fly from `picNode`.
void askForCount(const Node* picNode, int most, CountQuestion question);
