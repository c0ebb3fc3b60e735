// A row of the alliance's science tree: the head of a floor, which opens and closes, or one of its sciences.
#pragma once

#include <memory>

#include "AllScienceCell_lua_ui.h"
#include "engine/ScrollView.h"
#include "host/ScienceController.h"

struct ScienceRow {
    static constexpr float kFloorHeight = 90, kScienceHeight = 155;

    int floor = 0;
    /// Nothing for the head of the floor.
    int scienceId = 0;
    bool isOpen = false;
    bool isLocked = false;
    bool isLast = false;

    float height() const { return scienceId == 0 ? kFloorHeight : kScienceHeight; }
};

class AllianceScienceCell : public TableViewCell {
public:
    /// Opens its dialog, which asks for offers when there are none.
    static void openDonation(int scienceId);

    void refreshCell(const ScienceRow& row);
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { ui->m_researchBtn->setScale(1); }
    void onTouchCancelled(float, float) override { ui->m_researchBtn->setScale(1); }
    bool isTap(const Touch& touch) const override;
    void onTap(float, float) override;

    std::shared_ptr<AllScienceCell_lua_ui> ui;

private:
    void showFloor();
    void showScience();
    void showStars(const AllianceScience& science, bool hasProgress);
    void showFires();
    void showTime();
    bool isOnButton(float x, float y) const;
    void startResearch();

    ScienceRow row_;
    bool isResearching_ = false;
    /// Sciences of a closed floor open one by one, as the alliance reaches their own points.
    bool isLocked_ = false;
};
