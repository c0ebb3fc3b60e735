// The activity pages' entry: it turns from one open page to the next, with the time left of each.
#pragma once

#include <vector>

#include "game/activity/ActivityPage/ActivityPageController.h"
#include "game/utility/HudIcon.h"

class Label;

class ActivityPageListIcon : public HudIcon {
public:
    static std::shared_ptr<ActivityPageListIcon> create(Size nodeSize);

    void onEnter() override;
    void touchEvent() override;

private:
    void getDataInfo();
    void showIcon(std::size_t index);
    void changeAniIcon();
    void update();
    void refreshGameTickStr();

    std::vector<ActivityPageInfo> m_pageList;
    std::size_t curAniIdx = 0;
    int timeCount = 0;
    /// The part that turns.
    NodePtr m_ani, m_aniNode;
    std::shared_ptr<Label> timeLabel;
};
