// Chooses one of the options that a gift pack offers. What is chosen here is what a later purchase brings.
#pragma once

#include <memory>
#include <vector>

#include "game/controller/GiftPack.h"
#include "game/utility/PanelPopup.h"
#include "lua_LibaoGroupMoreListView_ui.h"

class Button;

class LibaoGroupMoreListView : public PanelPopup {
public:
    static std::shared_ptr<LibaoGroupMoreListView> create(GiftPackPtr pack);

    /// Counted from 1.
    void touchSelectGroup(int index);
    void onClickCostBtn();
    void onEnter() override;
    void onCleanup() override;

    std::shared_ptr<lua_LibaoGroupMoreListView_ui> ui;

private:
    struct Option {
        Button* button;
        Node* frame;
    };
    void build();
    NodePtr createOption(const std::vector<struct ItemData>& items, int index, float width);

    GiftPackPtr pack_;
    std::vector<Option> options_;
    int initial_ = 1;
    int selected_ = 0;
};
