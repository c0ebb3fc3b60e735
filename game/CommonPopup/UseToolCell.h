// One item of the list of tools for a purpose: uses it, or buys it and uses it at once.
#pragma once

#include <memory>
#include <string_view>

#include "UseToolCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/ItemRow.h"
#include "host/GameController.h"
#include "host/SellItemInfo.h"

/// What a list of tools is for. The names that open it stand in game/utility/gameConst.h.
enum class ToolUse {
    Unknown,
    CityMove,
    MarchCancel,
    MarchCancelRally,
    ChangeName,
    MateBox,
    ChangePic,
    VipPic,
    VipActivity,
    Lottery1,
    Lottery2,
    AllianceDailySend,
    AllianceDailyRefresh,
    Stamina,
    Wish,
};

class UseToolCell : public TableViewCell {
public:
    struct Row {
        int itemId = 0;
        ToolUse type = ToolUse::Unknown;
        /// What the opener knows of the use: "marchId", "nickName" or "pic".
        Dictionary dict;
        Node* listNode = nullptr;
    };

    void refreshCell(const Row& row) { setData(row); }
    void setData(const Row& row);

    void onEnter() override;
    /// Its list may go on without it.
    void onExit() override { waiting_.remove(); }
    void onClickUseBtn();
    void onClickBuyBtn();

    std::shared_ptr<UseToolCell_lua_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoByIdForLua(row_.itemId); }
    void showWish() const;
    void showShopItem();

    void use(const Row& row);
    void useAndWait(const Row& row);
    /// One at once, several through the host's picker.
    void useHeld(const Row& row, std::string_view opFrom = "0");
    void wish();

    /// The price rose since the row was filled: nobody pays what he has not seen.
    bool costsMore() const;
    void askGold();
    void askCount();
    int mostVipItems(const ToolInfo& tool) const;
    // They buy what was asked for, which the row may no longer show, and use it at once.
    void buy(const Row& row);
    void buySeveral(const Row& row, int count);

    Row row_;
    int shopId_ = 0;
    double price_ = 0;
    std::shared_ptr<const SellItemInfo> offer_;
    WaitInterface waiting_;
};
