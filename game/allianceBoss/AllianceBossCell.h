// A boss of one difficulty: whether the alliance can call it, and the way to it once it is on the map.
#pragma once

#include <memory>
#include <string>

#include "AllianceBossCell_ui.h"
#include "engine/ScrollView.h"

class AllianceBossCell : public TableViewCell {
public:
    void refreshCell(const std::string& bossId, int idx);
    void onAwardButtonClick();
    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float, float) override { press(false); }
    void onTouchCancelled(float, float) override { press(false); }
    void onTap(float, float) override;

    std::shared_ptr<AllianceBossCell_ui> ui;

private:
    enum class State : std::uint8_t { Fighting, Closed, Locked, TooFewItems, RankTooLow, UsedUp, CanPut };

    void press(bool isPressed) const;
    State stateOf() const;
    bool isFree() const;
    int cost() const;
    void showState();
    void showCost(State state) const;
    void showTime() const;

    std::string id_;
    bool isFirst_ = false;
    /// The definition of its rewards is on its way.
    bool isRequestingRwd_ = false;
};
