// Somebody of the city speaks: a portrait and a bubble, one line after the other.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "Lua_NpcTalkView_ui.h"
#include "game/utility/LuaNpcTalkType.h"
#include "host/PopupBaseView.h"

class LuaNpcTalkView : public PopupBaseView {
public:
    /// Nothing without a line to say.
    static std::shared_ptr<LuaNpcTalkView> create(std::vector<std::string> dialogs,
                                                  LuaNpcTalkType npctype = LuaNpcTalkType::Default);

    /// Called once the popup has closed. The caller shows and titles `ui->m_btn`.
    void setButtonCallBack(std::function<void()> callBack) { btnCallBack_ = std::move(callBack); }

    void onClickBtn();
    bool onTouchBegan(float, float) override { return true; }
    bool isTap(const Touch&) const override { return true; }
    void onTap(float, float) override { next(); }
    void onEnter() override;

    std::shared_ptr<Lua_NpcTalkView_ui> ui;

private:
    void showPortrait(LuaNpcTalkType npctype);
    void showLine();
    void next();

    std::vector<std::string> dialogs_;
    std::size_t shown_ = 0;
    std::function<void()> btnCallBack_;
    bool ready_ = true;
    bool entered_ = false;
    Size bubbleSize_;
    float markerY_ = 0;
};
