// A row of stars that fill one after the other.
#pragma once

#include <memory>

#include "engine/Node.h"

class StarBar : public Node {
public:
    static std::shared_ptr<StarBar> create(int stars, float starSize);

    /// The star in progress, from 1, and how much of it is won: 0 to 1.
    void setProgress(int star, float share);
    void setFull() { setProgress(stars_, 1); }

private:
    int stars_ = 0;
    float side_ = 0;
    /// Shows the won part of the bright stars.
    Node* won_ = nullptr;
};
