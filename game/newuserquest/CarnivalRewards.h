// The row of items that a task of the carnival, or its final reward, brings.
#pragma once

#include <array>
#include <vector>

#include "game/utility/RewardEntry.h"

class Label;
class Node;

/// The members of the sub-layout `CarnivalRewards`: `CarnivalRewards(*ui).show(rewards);`
class CarnivalRewards {
public:
    static constexpr int kSlots = 5;

    template <class Ui>
    explicit CarnivalRewards(const Ui& ui)
        : slots_{{{ui.m_pNode1, ui.m_iconNode1, ui.m_countLabel1},
                  {ui.m_pNode2, ui.m_iconNode2, ui.m_countLabel2},
                  {ui.m_pNode3, ui.m_iconNode3, ui.m_countLabel3},
                  {ui.m_pNode4, ui.m_iconNode4, ui.m_countLabel4},
                  {ui.m_pNode5, ui.m_iconNode5, ui.m_countLabel5}}} {}

    /// A finger on an item shows what it is. What has no room is left out.
    void show(const std::vector<RewardEntry>& rewards) const;

private:
    struct Slot {
        Node *slot, *icon;
        Label* count;
    };
    std::array<Slot, kSlots> slots_;
};
