// Asks before a hero breaks through to higher levels, and tells what it costs.
#pragma once

#include <memory>
#include <string>

#include "HeroTupoConfirmView_ui.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"

class HeroTupoConfirmView : public PanelPopup {
public:
    /// Nothing for a hero whom the player doesn't own, or who has no breakthrough ahead.
    static std::shared_ptr<HeroTupoConfirmView> create(const ItemId& heroId);

    void onOkClick();
    void onAddClick();

    std::shared_ptr<HeroTupoConfirmView_ui> ui;

private:
    std::string heroId_;
};
