/*
 * Writes won amounts with an "X" in front, and shortens them where a tile lacks the room.
 */
#include "game/utility/WonAmount.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "engine/Label.h"

std::string wonAmount(const Value& amount) {
    // NaN is the fallback for what is no number, so it fails the test, as infinity does.
    return std::isfinite(amount.number(std::nan(""))) ? "X" + CC_CMDITOA(amount) : std::string();
}

void showTileAmount(Label& label, const Value& amount, float room) {
    std::string text = wonAmount(amount);
    // A throwaway label in the same font size measures the text.
    if (!text.empty() && Label::create(text, label.getFontSize())->getContentSize().width > room) {
        text = "X" + CC_ITOA_K(amount.number());
        // "50.0K" tells no more than "50K".
        if (const auto zero = text.find(".0"); zero != std::string::npos) text.erase(zero, 2);
    }
    label.setString(text);
}
