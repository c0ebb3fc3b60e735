// A title and a text that scrolls when it is long.
#pragma once

#include <string>

#include "TipsLongPopupView_ui.h"
#include "game/utility/PanelPopup.h"

/// Any release beside its panel closes it, also after the text was scrolled.
class TipsLongPopupView : public PanelPopup {
public:
    static std::shared_ptr<TipsLongPopupView> create(const std::string& title, const std::string& content);

    std::shared_ptr<TipsLongPopupView_ui> ui;

private:
    void setContent(const std::string& content);
};
