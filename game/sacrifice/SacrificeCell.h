// A row of the wishing pool with up to two resources, and one resource: its amount, its price and the prayer for it.
#pragma once

#include <cmath>
#include <memory>

#include "SacrificeCell_Lua_ui.h"
#include "SacrificeRow_ui.h"
#include "engine/ScrollView.h"

struct Wish;

class SacrificeOneCell : public Layer {
public:
    /// Nothing for a resource that can't be prayed for.
    static std::shared_ptr<SacrificeOneCell> create(int resource);

    void buyPray();

    void onEnter() override { setTouchEnabled(true); }
    void onExit() override { setTouchEnabled(false); }
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { rest(); }
    void onTouchCancelled(float, float) override { rest(); }
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) <= 10; }
    void onTap(float x, float y) override;

    std::shared_ptr<SacrificeCell_Lua_ui> ui;

private:
    void setData();
    void showPrice();
    void highlight();
    void playScaleAction();
    void askToPay();
    void rest();

    const Wish* wish_ = nullptr;
};

class SacrificeCell : public TableViewCell {
public:
    /// Tags of its resources.
    static constexpr int kLeft = 99;
    static constexpr int kRight = 100;

    void refreshCell(int row) { setData(row); }
    void setData(int row);
    Node* resourceCell(int tag) const { return ui->m_cellNode->getChildByTag(tag); }

    std::shared_ptr<SacrificeRow_ui> ui;
};
