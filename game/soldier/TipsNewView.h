// Explains one attribute of a kind of soldier, and tells its next level in a grown city.
#pragma once

#include <memory>
#include <string>

#include "TipsNewView02_lua_ui.h"
#include "engine/Label.h"
#include "host/PopupBaseView.h"

class TipsNewView : public PopupBaseView {
public:
    /// Font sizes of 0 keep the layout's.
    static std::shared_ptr<TipsNewView> create(const std::string& title, const std::string& msg, int buildId = 0,
                                               const std::string& nextlv = {}, HAlign align = HAlign::Center,
                                               float titleFontSize = 0, float infoFontSize = 0);

    /// A tap beside the panel closes it.
    bool onTouchBegan(float x, float y) override;

    std::shared_ptr<TipsNewView02_lua_ui> ui;

private:
    void place();
};
