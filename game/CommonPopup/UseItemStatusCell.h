// One item for a status: uses it, or buys it and uses it at once. Or the offer to take the city's skin off.
#pragma once

#include "UseItemStatusCell_lua_ui.h"
#include "game/utility/ItemRow.h"
#include "host/ToolController.h"

class UseItemStatusCell : public Layer {
public:
    /// Stands for the skin in the place of an item id.
    static constexpr int kSkin = 0;
    static constexpr float kHeight = 145;

    static std::shared_ptr<UseItemStatusCell> create(int itemId);

    void onClickUseBtn();
    void onClickBuyBtn();
    void onEnter() override;

    std::shared_ptr<UseItemStatusCell_lua_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoByIdForLua(itemId_); }
    void showSkin();
    void showItem();
    void offerItem();
    void onEnterFrame();
    void checkCDShow();
    void use();
    /// `isAsked`: the host itself asked whether the purchase shall replace a status that runs.
    void buy(bool isAsked);
    void askForGold(bool isAsked);

    int itemId_ = 0;
    Node* cooldown_ = nullptr;
    Label* cooldownLabel_ = nullptr;
    LayerColor* cooldownShade_ = nullptr;
};
