// A marked position in the list: its picture, name and place.
#pragma once

#include "Lua_FavoriteCell_ui.h"
#include "game/WorldMapView/FavoriteListController.h"

class FavoriteCell : public Layer {
public:
    static std::shared_ptr<FavoriteCell> create(std::shared_ptr<FavoriteItem> item, bool isChecking);

    /// While the list is edited, a tick takes the place of the way to the position.
    void setChecking(bool isChecking);

    void onEditClick();
    void onUnSelectClick() { select(true); }
    void onSelectClick() { select(false); }
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(12.247F); }
    void onTap(float x, float y) override;

    std::shared_ptr<Lua_FavoriteCell_ui> ui;

private:
    void show();
    void select(bool selected);
    void gotoTile();

    std::shared_ptr<FavoriteItem> item_;
    bool isChecking_ = false;
};
