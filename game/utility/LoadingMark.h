// The turning mark over a list that has been asked for.
#pragma once

#include <memory>

#include "engine/Node.h"

class LoadingMark {
public:
    /// In the middle of `list`, in place of an earlier one. It goes by itself after a while.
    void show(const Node& list);
    void hide();
    bool isShown() const { return !spinner_.expired(); }

private:
    std::weak_ptr<Node> spinner_;
};
