// The tab of a skin type.
#pragma once

#include "AvatarBtnCell_ui.h"
#include "engine/ScrollView.h"
#include "game/avatar/AvatarView.h"

class AvatarTagCell : public TableViewCell {
public:
    static std::shared_ptr<AvatarTagCell> create(int type, AvatarView* view);
    void setData(int type);

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    /// The list scrolls: nothing is chosen.
    void onTouchCancelled(float, float) override {}

    std::shared_ptr<AvatarBtnCell_ui> ui;

private:
    void showSelected(bool selected);

    AvatarView* view_ = nullptr;
    int type_ = 0;
    Vec2 startTouchPt_;
};

/// How far a finger may move in a tap on the skin screen.
float avatarTapDistance();
