// The dots below pages that are turned, with a marker on the page that is shown.
#pragma once

#include <memory>

#include "engine/Node.h"

class PageDots : public Node {
public:
    static std::shared_ptr<PageDots> create() { return std::make_shared<PageDots>(); }

    /// There is always one.
    void setCount(int pages);
    void show(int page);

private:
    float placeOf(int page) const;

    Node* marker_ = nullptr;
    int count_ = 0;
};
