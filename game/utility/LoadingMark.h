// The turning mark over a list that has been asked for.
#pragma once

#include <memory>
#include <string_view>

#include "engine/Node.h"

class LoadingMark {
public:
    /// In the middle of `list`, in place of an earlier one, until it is hidden or `command` has its answer.
    void show(const Node& list, std::string_view command = {});
    void hide();
    bool isShown() const { return !spinner_.expired(); }

private:
    std::weak_ptr<Node> spinner_;
};
