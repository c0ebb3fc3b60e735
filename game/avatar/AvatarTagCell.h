// The tab of a skin type.
#pragma once

#include "AvatarBtnCell_ui.h"
#include "engine/ScrollView.h"
#include "game/avatar/AvatarView.h"

class AvatarTagCell : public TableViewCell {
public:
    static std::shared_ptr<AvatarTagCell> create(AvatarView* view);
    void setData(int type);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTap(float x, float y) override;

    std::shared_ptr<AvatarBtnCell_ui> ui;

private:
    void showSelected(bool selected);

    // Not owned; the view must outlive its tabs.
    AvatarView* view_ = nullptr;
    // Also the number in the names of its pictures and the value posted when it is tapped.
    int type_ = 0;
};
