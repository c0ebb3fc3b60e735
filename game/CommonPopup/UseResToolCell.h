// One item that gives a resource: uses it, or buys it and uses it at once.
#pragma once

#include <memory>

#include "UseToolCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/ItemRow.h"

class UseResToolCell : public TableViewCell {
public:
    struct Row {
        int resType = 0;
        int itemId = 0;
        /// Waiting is shown over it.
        Node* listNode = nullptr;
    };

    static std::shared_ptr<UseResToolCell> create(int);
    void refreshCell(const Row& row, int) { setData(row); }
    void setData(const Row& row);

    void onEnter() override;
    void onClickUseBtn();
    void onClickBuyBtn();

    std::shared_ptr<UseToolCell_lua_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoByIdForLua(row_.itemId); }
    void addWaitInterface() { waiting_.start(row_.listNode); }
    void refreshData() { waiting_.stop(); }
    void onUseTool();
    /// Uses what the player holds: one at once, several through the host's picker.
    void useHeld(int count);
    void onYes1(int count);
    void onUseTool1();

    Row row_;
    int itemBuyCount_ = 0;
    Waiting waiting_;
};
