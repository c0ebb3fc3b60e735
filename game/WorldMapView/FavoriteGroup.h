// One kind of marked positions in their list: a head that opens and closes it, and a row for each of them.
#pragma once

#include "Lua_FavoriteGroup_ui.h"
#include "engine/ScrollView.h"
#include "game/WorldMapView/FavoriteCell.h"
#include "game/WorldMapView/FavoriteListView.h"

class FavoriteGroup : public TableViewCell {
public:
    static std::shared_ptr<FavoriteGroup> create(FavoriteListView& list);
    static Size sizeOf(const FavoriteListView::Group& group);

    void refresh(const FavoriteListView::Group& group);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(12.247F); }
    void onTap(float x, float y) override;

    std::shared_ptr<Lua_FavoriteGroup_ui> ui;

private:
    void showRows(const FavoriteListView::Group& group);

    FavoriteListView* list_ = nullptr;
    std::vector<FavoriteCell*> rows_;
    int index_ = 0;
};
