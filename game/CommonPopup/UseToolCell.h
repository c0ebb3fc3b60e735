// One item of the list of tools for a purpose: uses it, or buys it and uses it at once.
#pragma once

#include <memory>
#include <string_view>

#include "UseToolCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/ItemRow.h"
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

    static std::shared_ptr<UseToolCell> create(int);
    void refreshCell(const Row& row, int) { setData(row); }
    void setData(const Row& row);

    void onClickUseBtn();
    void onClickBuyBtn();

    std::shared_ptr<UseToolCell_lua_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoByIdForLua(row_.itemId); }
    void showWish() const;
    void showShopItem();

    void onUseTool();
    void useOne();
    /// One at once, several through the host's picker.
    void useHeld(std::string_view opFrom = "0");
    void wish();

    /// The price changed since the row was filled: nobody pays what he has not seen.
    bool hasNewPrice() const { return !shopId_ && tool().price() != price_; }
    void askGold();
    void askCount();
    int mostVipItems(const ToolInfo& tool) const;
    void onYes();
    void onYes1(int count);
    void onUseTool1(int count);
    /// Runs `step` after a purchase, unless this row shows another item by then.
    template <class Step>
    std::function<void()> afterwards(Step step);

    Row row_;
    int shopId_ = 0;
    double price_ = 0;
    std::shared_ptr<const SellItemInfo> offer_;
    Waiting waiting_;
};
