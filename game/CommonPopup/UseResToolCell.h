// One item that gives a resource: uses it, or buys it and uses it at once.
#pragma once

#include <cmath>
#include <memory>

#include "UseToolCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "game/utility/ItemRow.h"
#include "host/GameController.h"

class UseResToolCell : public TableViewCell {
public:
    struct Row {
        int resType = 0;
        int itemId = 0;
        /// Waiting is shown over it.
        Node* listNode = nullptr;
    };

    static std::shared_ptr<UseResToolCell> create();
    void refreshCell(const Row& row) { setData(row); }
    void setData(const Row& row);

    void onEnter() override;
    // A button also counts as pressed when the finger has moved the list a little.
    bool onTouchBegan(float x, float y) override { return isPointInside({x, y}); }
    void touchEnded(const Touch&) override {}
    bool isTap(const Touch& touch) const override { return std::hypot(touch.way().x, touch.way().y) < 50; }
    void onTap(float x, float y) override;
    /// Its list may go on without it.
    void onExit() override { refreshData(); }
    void onClickUseBtn();
    void onClickBuyBtn();

    std::shared_ptr<UseToolCell_lua_ui> ui;

private:
    ToolInfo tool() const { return ToolController::getToolInfoByIdForLua(row_.itemId); }
    void addWaitInterface() { waiting_.show(row_.listNode); }
    void refreshData() { waiting_.remove(); }
    // What was asked for, which the row may no longer show.
    void buyAndUse(int id, int count);
    void useHeld(int id, int count);

    Row row_;
    WaitInterface waiting_;
};
