/*
 * Fills a fixed row of five slots from a reward list and hides the slots that have no reward.
 */
#include "game/newuserquest/CarnivalRewards.h"

#include "engine/Label.h"
#include "game/utility/ItemTip.h"
#include "host/CommonNodes.h"

void CarnivalRewards::show(const std::vector<RewardEntry>& rewards) const {
    constexpr float kIcon = 70;
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const Slot& slot = slots_[i];
        slot.slot->setVisible(i < rewards.size());
        if (i >= rewards.size()) continue;
        // Rows are filled again for other tasks; without this the new icon would be added on top
        // of the old one.
        slot.icon->removeAllChildren();
        CCCommonUtilsForLua::createGoodsIcon(rewards[i].id, slot.icon, {kIcon, kIcon});
        setItemTip(*slot.slot, goodsTip(rewards[i].id));
        slot.count->setString("X" + rewards[i].count.text());
    }
}
