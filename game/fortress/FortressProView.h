// The milestones of the expedition's points in a row, with a box for each.
#pragma once

#include <memory>
#include <vector>

#include "engine/Node.h"
#include "game/fortress/FortressData.h"

class FortressProView_ui;

class FortressProView : public Node {
public:
    /// Nothing without milestones.
    static std::shared_ptr<FortressProView> create(std::vector<FortressMilestone> milestones);

    /// Makes the boxes anew and scrolls to the first that is worth a look.
    void refreshPro();

    std::shared_ptr<FortressProView_ui> ui;

private:
    std::vector<FortressMilestone> milestones_;
};
