// The material workshop. A material of the shown colour is dragged onto the anvil, or to those that wait for it.
#pragma once

#include <memory>
#include <vector>

#include "ToolCreateView_ui.h"
#include "game/equipment/ToolCreateViewCell.h"
#include "game/utility/PanelPopup.h"
#include "host/AsksBeforeBack.h"
#include "host/GameController.h"

class ScrollView;

class ToolCreateView : public PanelPopup, public AsksBeforeBack {
public:
    /// Nothing while the city has no workshop.
    static std::shared_ptr<ToolCreateView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override;
    bool takesBack() override {
        leave();
        return true;
    }

    void OnTipBtnClick();
    void onBoxBtnClick();
    void onBuyBtnClick();
    void cancelWaiting(int cell);
    void tapCell(int cell);

    /// Two hammers swing over the anvil.
    void showHammers();
    /// The workshop closes, and what the player came from or goes to opens.
    void onFadedOut();

    std::shared_ptr<ToolCreateView_ui> ui;

private:
    void touchedOutside() override {
        if (!staysOpen_) leave();
    }
    static constexpr int kNone = -1, kDropped = -2;

    void addCells();
    void showColor();
    void showQueue();
    void askToHurry();
    void showCells();
    void tick();
    /// What the present material's end costs now.
    int price() const;

    // Dragging (ToolCreateDragging.cpp).
    const std::vector<Node*>& slots() const;
    void beginDrag(int slot);
    void endDrag();
    void cancelDrag();
    /// The place under the finger, or `kNone`.
    int cellAt(float x, float y) const;
    void preview(float x, float y);
    void withdraw();
    void drop(int material, int cell);

    // Places that are still locked, and a material that another screen needs (ToolCreateOffers.cpp).
    void openCell();
    void need(int material, int forEquip, bool isForge);
    void leave();

    int buildId_ = 0;
    int color_ = 0;
    std::vector<int> materials_;
    std::vector<std::shared_ptr<ToolCreateViewCell>> cells_;
    mutable std::vector<Node*> slots_;
    ScrollView* row_ = nullptr;
    int qid_ = 0;
    int making_ = 0;
    int dragged_ = kNone;
    /// The last touch moved a material, or began or ended on the row of those that wait.
    bool staysOpen_ = false;
    /// What the preview shows: nothing, the anvil, or a place.
    enum class Shown { Nothing, Anvil, Cell } previewed_ = Shown::Nothing;
    int previewedCell_ = kNone;
    /// For the first material.
    WaitInterface waiting_;
    bool goesToBag_ = false;

    enum class From { Nowhere, Materials, Forge } from_ = From::Nowhere;
    int needed_ = 0, neededFor_ = 0, neededPrice_ = 0;
};
