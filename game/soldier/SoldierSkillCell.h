// One special attribute of a kind of soldier, in the soldier details. A tap explains it.
#pragma once

#include <cmath>
#include <memory>
#include <string>

#include "SoldierSkillCell_lua_ui.h"
#include "engine/Node.h"
#include "host/ArmyInfo.h"

class SoldierMoreInfoView;

class SoldierSkillCell : public Layer {
public:
    /// The attribute that the stars of the soldiers' building open.
    static constexpr int kStarAttribute = 3;
    /// How far from its place a row starts to slide in.
    static constexpr float kBeside = 640;

    static std::shared_ptr<SoldierSkillCell> create(const std::string& ind, int buildingId, int index,
                                                    SoldierMoreInfoView* parView);
    /// Slides in from beside the list, the later the higher `time`; 0 leaves the row where it is.
    void playAnimation(int time, bool Toright);
    void onInfoDetailClick();

    void onEnter() override { setTouchEnabled(true); }
    void onExit() override { setTouchEnabled(false); }
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    bool isTap(const Touch& touch) const override { return std::fabs(touch.way().y) < 30; }
    void onTap(float x, float y) override;

    std::shared_ptr<SoldierSkillCell_lua_ui> ui;

private:
    void showAttribute();
    void infoShow() const;
    ArmyInfo kind() const { return ArmyInfo::byId(m_ind); }
    std::string title() const;
    bool isLocked() const;

    std::string m_ind;
    int m_buildingId = 0;
    int m_index = 0;
    SoldierMoreInfoView* parView_ = nullptr;
};
