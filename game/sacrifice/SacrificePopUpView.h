// The wishing pool: the player prays for a resource and gets it once, twice, five or ten times.
#pragma once

#include <memory>
#include <string_view>

#include "SacrificeCCB_Lua_ui.h"
#include "host/PopupBaseView.h"

class Label;

class SacrificePopUpView : public PopupBaseView {
public:
    static std::shared_ptr<SacrificePopUpView> create();

    void refresh();
    /// Celebrates a prayer: its amount, multiplier and resource.
    void refreashData(const Dictionary& result);
    void getData();
    void onTipBtnClick();
    /// The resource that the player has less of.
    Node* getGuideNode(std::string_view key) override;

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<SacrificeCCB_Lua_ui> ui;

private:
    void addGround();
    void showFirstTip();
    void showRows();
    void showDescription();
    void reportSteel(int amount, int multiplier);

    // --- Effects.
    void addCommonAnim();
    void addRewardPoolAnim();
    void addDropAnim(int resource, int multiplier);
    void showAmount(int amount);
    void showMultiplier(int multiplier);
    void burst(int multiplier);
    void addShakeAnim();

    bool m_isInit = true;
    bool hasRows_ = false;
    std::shared_ptr<Label> m_HintSpr;
};
