// How long a status of the city, or the effect of an item, still lasts; and the bar that shows it.
#pragma once

#include "engine/Node.h"

class Label;
class ProgressBar;

/// In seconds. Nothing is left of what does not run.
struct RunningTime {
    double left = 0;
    double total = 0;
    /// When a status ends, on the world clock.
    double end = 0;

    static RunningTime ofStatus(int statusType);
    static RunningTime ofItems(int itemType);
    /// Of the whole, how much still lies ahead: 0 to 1.
    double share() const;
};

/// The members that the sub-layout `TimeBar` gives to a screen.
class TimeBar {
public:
    TimeBar() = default;
    TimeBar(ProgressBar* fill, Node* right, Label* text, Label* shadow);

    void show(const RunningTime& time) const;

private:
    ProgressBar* fill_ = nullptr;
    Node* right_ = nullptr;
    Label* text_ = nullptr;
    Label* shadow_ = nullptr;
    /// Glows where the bar ends.
    Node* head_ = nullptr;
};
