// One of the six colours that a piece can be forged in, with its chance.
#pragma once

#include <memory>

#include "NewEquipMentCreateColorCell_ui.h"
#include "engine/Node.h"

/// The colours of the forge.
enum class ForgeColor : int { WHITE = 1, GREEN, BLUE, PURPLE, ORANGE, GOLDEN };

class NewEquipMentCreateColorCell : public Node {
public:
    static std::shared_ptr<NewEquipMentCreateColorCell> create(ForgeColor color);

    void setChance(double percent);
    bool isTouchIn(float x, float y) const { return ui->m_touchNode->isPointInside({x, y}); }
    void setSelected(bool selected);

    std::shared_ptr<NewEquipMentCreateColorCell_ui> ui;
};
