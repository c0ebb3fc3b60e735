// The newcomers' carnival on the main screen: its entry counts down and says how many rewards wait.
#pragma once

#include "game/utility/HudIcon.h"

class Label;

class CarnivalIcon : public HudIcon {
public:
    CarnivalIcon() { setVisible(false); }

    void onEnter() override;
    void updateEvent() override;
    void touchEvent() override;

    void showCarnivalNode(bool visible);

private:
    void resetCarnivalNode();
    void refreshCarnivalTip();

    bool isMade_ = false;
    std::shared_ptr<Label> time_, tip_;
    NodePtr tipNode_;
};
