// The statuses that the player's city can have, each with the time that it still runs. A tap leads to its items.
#pragma once

#include <string>
#include <vector>

#include "ItemStatusView02_lua_ui.h"
#include "host/PopupBaseView.h"

class ItemStatusView : public PopupBaseView {
public:
    /// With an "entrance" of 1 only the statuses that matter to marches are listed.
    static std::shared_ptr<ItemStatusView> create(const Dictionary& dict);

    void tableCellTouched(TableView* table, TableViewCell* cell);
    void onEnter() override;

    std::shared_ptr<ItemStatusView02_lua_ui> ui;

private:
    bool marchOnly_ = false;
    std::vector<std::string> statusIds_;
};
