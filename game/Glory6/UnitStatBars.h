// Attack, defence and life of a kind of soldier, beside the best of its barracks.
#pragma once

#include <array>
#include <string>
#include <vector>

class Node;
struct productionNewSoilderView_ui;

class UnitStatBars {
public:
    /// Full bars stand for the best of these kinds.
    void initShortInfo(const productionNewSoilderView_ui& ui, const std::vector<std::string>& armyIds);
    void setCurBarProgress(const std::string& armyId);
    /// The bars glide there from what they show.
    void glideTo(const std::string& armyId) { armyId_ = armyId; }
    /// A glide that runs takes its whole time once more.
    void restart() { passed_ = 0; }
    /// Every frame.
    void tick(float seconds);

private:
    enum { kAttack, kDefence, kLife, kStats };
    using Stats = std::array<double, kStats>;
    static Stats statsOf(const std::string& armyId);
    void draw(const Stats& values);

    struct Bar {
        Node* front;
        Node* back;
    };
    std::array<Bar, kStats> bars_{};
    float width_ = 0, height_ = 0;
    Stats most_{};
    std::string armyId_, begArmyId_;
    float passed_ = 0;
    bool isPlaying_ = false;
};
