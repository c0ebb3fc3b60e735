// A stage on the idle battle screen.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include "IdleStageCell_ui.h"
#include "engine/Node.h"

class IdleStageCell : public Layer {
public:
    // The values index the table of looks in show, so a new state or another order needs the same
    // change there.
    enum class State { Open, Cleared, Idling };

    static std::shared_ptr<IdleStageCell> create(Size size, std::function<void()> clicked);
    void show(const std::string& stage, State state);
    // create supplies the callback; calling an empty one would throw.
    void onClick() { clicked_(); }

    std::shared_ptr<IdleStageCell_ui> ui;

private:
    std::function<void()> clicked_;
};
