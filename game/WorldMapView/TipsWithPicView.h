// Explains a kind of tile of the world map in words and pictures.
#pragma once

#include <string>
#include <string_view>

#include "TipsWithPicView_lua_ui.h"
#include "game/utility/PanelPopup.h"

class TipsWithPicView : public PanelPopup {
public:
    /// One of `WorldGuideType`.
    static std::shared_ptr<TipsWithPicView> create(int type);
    /// A tile with the button that its menu offers, and a mark of what stands on it. Either may be left out.
    static NodePtr addPic(std::string_view resourceIcon, std::string_view icon1, std::string_view icon2);

    void onCloseBtnClick() { closeSelf(); }

    std::shared_ptr<TipsWithPicView_lua_ui> ui;

private:
    int showGuide(int type);
    void layOut(int sections);
};
