// A box that opens at a score of the golden eggs' event.
#pragma once

#include <memory>

#include "engine/Node.h"

class EggRhexisBoxCell_ui;

class EggRhexisBoxCell : public Layer {
public:
    static std::shared_ptr<EggRhexisBoxCell> create(int index);

    void onEnter() override;
    void onBoxClick();

    std::shared_ptr<EggRhexisBoxCell_ui> ui;

private:
    void setBoxStatus();

    int m_index = 0;
};
