// Chooses one of the options that a gift pack offers. What is chosen here is what a later purchase brings.
#pragma once

#include <memory>

#include "game/controller/GiftPack.h"
#include "game/utility/PanelPopup.h"
#include "lua_LibaoGroupMoreListView_ui.h"

class OptionList;

class LibaoGroupMoreListView : public PanelPopup {
public:
    static std::shared_ptr<LibaoGroupMoreListView> create(GiftPackPtr pack);

    void onEnter() override;
    void onClickCostBtn();

    std::shared_ptr<lua_LibaoGroupMoreListView_ui> ui;

private:
    void build();

    GiftPackPtr pack_;
    OptionList* options_ = nullptr;
    int initial_ = 1;
};
