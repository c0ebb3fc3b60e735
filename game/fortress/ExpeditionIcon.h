// The expedition's entry on the main screen: it shows from the first battle on, unless the neutral land takes its place.
#pragma once

#include "game/utility/HudIcon.h"

class Label;

class ExpeditionIcon : public HudIcon {
public:
    ExpeditionIcon() { setVisible(false); }

    void updateEvent() override;
    void onSceneChanged(int sceneId) override;
    void touchEvent() override;

    /// The expedition has an entry now.
    static bool check_17_WK_State();
    /// Draws it anew, as its rewards may have been claimed.
    void reset_17_WK_Node();

private:
    bool isMade_ = false;
    NodePtr time_;
    std::shared_ptr<Label> timeLabel_;
};
