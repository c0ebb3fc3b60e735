// A badge beside gift packs: what a first purchase brings, shown as long as a finger rests on it.
#pragma once

#include <memory>
#include <string>

#include "engine/Node.h"

class Lua_GoldAdCommonFirst_ui;

class Lua_GoldAdCommonFirstView : public Layer {
public:
    /// Stays empty when its layout can't be loaded.
    static std::shared_ptr<Lua_GoldAdCommonFirstView> create();
    /// Puts one over a shop whose player has never paid; nothing for any other player.
    static Node* addTo(Node& shop, Vec2 at);

    // For a badge with another picture or text.
    void setInfoNodePos(float x, float y);
    void showOldBtnIcon(bool isShown);
    void setNewBtnBgIcon(NodePtr sprite);
    void setCustomLableInfo(std::string text);

    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { showInfo(false); }
    void onTouchCancelled(float, float) override { showInfo(false); }

    std::shared_ptr<Lua_GoldAdCommonFirst_ui> ui;

private:
    void showInfo(bool isShown);
    void setBubbleSize(Size size);
    float addRewards();

    std::string customInfoStr;
    bool showCustomInfo = false;
    Vec2 pressedAt_;
    bool hasMoved_ = false;
};
