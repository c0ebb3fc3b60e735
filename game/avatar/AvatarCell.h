// One skin in the store or in the wardrobe.
#pragma once

#include "AvatarCellNew_ui.h"
#include "engine/ScrollView.h"
#include "game/avatar/AvatarView.h"

class AvatarCell : public TableViewCell {
public:
    static std::shared_ptr<AvatarCell> create(AvatarView* view);
    void setData(int position);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<AvatarCellNew_ui> ui;

private:
    void showStoreItem(int itemId, const AvatarInfo& skin);
    void showWardrobeEntry(const AvatarViewWardrobeShowInfo& entry, const AvatarInfo& skin);
    void showPermanent();
    void showTimeLeft();

    // Not owned; the view must outlive its cells.
    AvatarView* view_ = nullptr;
    // Null until a skin without end is shown for the first time, then kept and hidden or shown.
    NodePtr permanent_;
    // Counted from 1; 0 matches no entry.
    int position_ = 0;
};
