// The question before gold is spent.
#pragma once

#include <functional>
#include <string>

#include "engine/Object.h"

/// What is asked. Its functions keep what they need by value (`[id = row_.itemId]`): a list may be filled anew meanwhile.
struct Payment {
    std::string text;
    /// What the "yes" is called.
    std::string button;
    /// In gold. Asked again at the "yes": nobody pays another price than he was shown.
    std::function<int()> price;
    /// Whether what was asked can still be done; left out when nothing can come between.
    std::function<bool()> holds = {};
    std::function<void(int price)> pay;
};

/// Pays at the "yes" if all is as it was asked. The player is asked again when the price has changed, and told when his
/// gold is not enough. `owner` lives as long as the question.
void askToPay(const Object* owner, Payment payment);
