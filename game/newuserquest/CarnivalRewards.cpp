#include "game/newuserquest/CarnivalRewards.h"

#include "engine/Label.h"
#include "game/utility/LibaoCommonFunc.h"

void CarnivalRewards::show(const std::vector<RewardEntry>& rewards, Node* list) const {
    constexpr float kIcon = 70;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const Slot& slot = slots_[i];
        slot.slot->setVisible(i < rewards.size());
        if (i >= rewards.size()) continue;
        LibaoCommonFunc::createRewardItemTouchNode(
            rewards[i], {.iconNode = slot.icon, .iconSize = kIcon, .touchParentNode = list, .isTipInList = true});
        slot.count->setString("X" + rewards[i].count.text());
    }
}
