// A marked position in the list: its picture, name and place.
#pragma once

#include "CommonLib/Format.h"
#include "Lua_FavoriteCell_ui.h"
#include "game/WorldMapView/FavoriteListController.h"

/// A touch in a list that may still be a tap: the finger has hardly moved.
class StillTouch {
public:
    void begin(float x, float y) {
        start_ = {x, y};
        still_ = true;
    }
    void follow(float x, float y) {
        constexpr float kSquaredDistance = 150;
        still_ = still_ && ccpSquareDistance(start_, {x, y}) <= kSquaredDistance;
    }
    explicit operator bool() const { return still_; }

private:
    Vec2 start_;
    bool still_ = false;
};

class FavoriteCell : public Layer {
public:
    static std::shared_ptr<FavoriteCell> create(std::shared_ptr<FavoriteItem> item, bool isChecking);

    /// While the list is edited, a tick takes the place of the way to the position.
    void setChecking(bool isChecking);

    void onEditClick();
    void onUnSelectClick() { select(true); }
    void onSelectClick() { select(false); }
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override { touch_.follow(x, y); }
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float, float) override {}

    std::shared_ptr<Lua_FavoriteCell_ui> ui;

private:
    void show();
    void select(bool selected);
    void gotoTile();

    std::shared_ptr<FavoriteItem> item_;
    StillTouch touch_;
    bool isChecking_ = false;
};
