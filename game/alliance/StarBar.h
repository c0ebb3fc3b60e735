// A row of stars that fill one after the other.
#pragma once

#include <memory>

#include "engine/Node.h"

class StarBar : public Node {
public:
    /// `step` is the way from one star to the next; without it they touch.
    static std::shared_ptr<StarBar> create(int stars, float starSize, float step = 0);

    /// The star in progress, from 1, and how much of it is won: 0 to 1.
    void setProgress(int star, float share);
    void setFull() { setProgress(stars_, 1); }

private:
    int stars_ = 0;
    float side_ = 0;
    float step_ = 0;
    /// Shows the won part of the bright stars.
    Node* won_ = nullptr;
};
