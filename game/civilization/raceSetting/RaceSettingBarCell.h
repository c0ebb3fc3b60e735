// A heading on a civilization's card. A tap opens what belongs to it.
#pragma once

#include <memory>
#include <string>

#include "RaceSettingBarCell_ui.h"
#include "engine/Node.h"
#include "host/Notification.h"

/// A heading was tapped: "barIndex", counted from 1, and "civilType".
constexpr Notification kRaceBarClicked{"raceSetting_Bar_Clicked"};

class RaceSettingBarCell : public Layer {
public:
    static std::shared_ptr<RaceSettingBarCell> create(int barIndex, int type, const std::string& title);
    /// In degrees; 90 lights the heading up.
    void setArrorRotate(float angle) const;
    void onButtonChick() const;

    std::shared_ptr<RaceSettingBarCell_ui> ui;

private:
    int barIndex_ = 0;
    int type_ = 0;
};
