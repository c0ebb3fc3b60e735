// The host's dialog that lists missing resources and offers to buy them with gold.
#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "host/OpenQuestions.h"
#include "host/PopupViewController.h"

struct MissingResources {
    std::int64_t food = 0, wood = 0, iron = 0, stone = 0, silver = 0;

    bool isEmpty() const { return food + wood + iron + stone + silver == 0; }
};

class ConfirmDialogView {
public:
    /// A dialog that may outlive the screen that asked: tie its action to the screen.
    static void show(const MissingResources& missing, int gold, std::function<void()> yes, std::string_view text,
                     std::string_view button) {
        const bool isPlain = text.empty() && button.empty();
        PopupViewController::addPopupView(HostRef::named("ConfirmDialogView")
                                              .call<NodePtr>("createForLua", missing.food, missing.wood, missing.iron,
                                                             missing.stone, missing.silver, gold,
                                                             callback(agreed(std::move(yes))),
                                                             isPlain ? Value() : text, isPlain ? Value() : button));
    }
};
