// Asks for a whole number from 1 up, and hands it to whoever asked.
#pragma once

#include <functional>
#include <string>

#include "SelectLuaView_ui.h"
#include "game/utility/CountChoice.h"
#include "host/PopupBaseView.h"

class SelectLuaView : public PopupBaseView {
public:
    using CallBack = std::function<void(int count)>;

    /// Nothing when there is nothing to choose from. `tipStr` is a text, not its id.
    static std::shared_ptr<SelectLuaView> create(int maxNum, CallBack callBack, const std::string& tipStr = {});

    void onUseClick();
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<SelectLuaView_ui> ui;

private:
    CallBack callBack_;
    CountChoice choice_;
};
