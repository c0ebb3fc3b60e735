// What a member wears, as several screens show it: slots, and the attributes of the piece in the chosen one.
#pragma once

#include "host/EquipmentController.h"

class Label;
class Node;
class Scale9Sprite;

/// The members that the sub-layout `HeroEquipSlot` gives.
struct EquipSlot {
    Node *icon, *closed, *mark;
    Label* level;
    Node* levelGround;
    Node* frame;

    /// An empty record for an empty slot.
    void show(const EquipInfo& worn) const;
};

/// The slot whose members end in that number: `EQUIP_SLOT(*ui, 1)`.
#define EQUIP_SLOT(ui, n)                                                                                      \
    EquipSlot {                                                                                                \
        (ui).m_equipNode##n, (ui).m_equipClose##n, (ui).m_equipMark##n, (ui).m_equipLabel##n, (ui).m_eLvBg##n, \
            (ui).m_selectBg##n                                                                                 \
    }

/// The members of the panel with a piece's attributes.
struct EquipLines {
    Node* panel;
    Node* rows;
    Label* title;
    Scale9Sprite* ground;

    void show(const EquipInfo& worn) const;
};
