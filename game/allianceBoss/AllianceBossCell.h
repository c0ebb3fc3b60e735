// A boss of one difficulty: whether the alliance can call it, and the way to it once it is on the map.
#pragma once

#include <memory>
#include <string>

#include "AllianceBossCell_ui.h"
#include "engine/ScrollView.h"

class AllianceBossCell : public TableViewCell {
public:
    static std::shared_ptr<AllianceBossCell> create(int);

    void refreshCell(const std::string& bossId, int idx);
    void onAwardButtonClick();
    /// What a tap on the row does.
    void onSelected();
    void onEnter() override;

    std::shared_ptr<AllianceBossCell_ui> ui;

private:
    enum class State : std::uint8_t { Fighting, Closed, Locked, TooFewItems, RankTooLow, UsedUp, CanPut };

    State stateOf() const;
    int cost() const;
    void showState();
    void showTime() const;

    std::string id_;
    bool isFirst_ = false;
};
