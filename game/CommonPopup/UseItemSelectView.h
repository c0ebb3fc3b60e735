// Asks how many of an item to use at once. Whoever asked uses them.
#pragma once

#include <string>

#include "UseItemSelectView_ui.h"
#include "game/utility/CountChoice.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"

class UseItemSelectView : public PanelPopup {
public:
    struct Params {
        ItemId itemId;
        int maxNum = 0;
        /// The notification that answers, with "id" (text) and "num".
        std::string messagePosted = {};
        /// Text ids.
        std::string useTitle = {};
        std::string useButtonName = {};
    };
    static std::shared_ptr<UseItemSelectView> create(const Params& params);

    void onUseClick();
    void onSubClick() { choice_.add(-1); }
    void onAddClick() { choice_.add(1); }

    std::shared_ptr<UseItemSelectView_ui> ui;

private:
    std::string itemId_;
    std::string messagePosted_;
    CountChoice choice_;
};
