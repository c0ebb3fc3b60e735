/*
 * Keeps the VIP wheel as the server last told it. The request that initReward sends ends in
 * takeWheel, which replaces the wheel and the list of winners, while the reply to a draw ends in
 * takeDraw, which only changes them in place. Both copy the free flag to GlobalData and post their
 * notification last, so that observers read finished state.
 */
#include "game/generalTreasureBox/VipTreasureBoxController.h"

#include <algorithm>

#include "CommonLib/Tables.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameSettings.h"
#include "host/PortActController.h"
#include "host/WheelRewards.h"

namespace {

class VipTreasureBoxCmd : public LuaCommandBase {
public:
    explicit VipTreasureBoxCmd(int vip) : LuaCommandBase("vip.box.turntable.ui") { putParam("vip", vip); }

protected:
    void onReply(const Dictionary& params) override { vipWheels().takeWheel(params); }
};

VipRecord recordOf(const Dictionary& entry) {
    return {entry.text("name"), entry.text("itemid"), entry.text("itemnum")};
}

}  // namespace

int VipWheel::won() const { return static_cast<int>(std::ranges::count(slots, true, &VipSlot::hasGot)); }

// The number of prizes won is the index of the next price: with costs of 0, 5 and 10 and one slot
// won it gives 5. Past the end of the list it gives 0.
int VipWheel::nextCost() const {
    const auto draw = static_cast<std::size_t>(won());
    return draw < costs.size() ? costs[draw] : 0;
}

void VipTreasureBoxController::initReward(int vip) { std::make_shared<VipTreasureBoxCmd>(vip)->send(); }

void VipTreasureBoxController::takeWheel(const Dictionary& reply) {
    const Array wheels = reply.array("box_vip_list");
    const Dictionary told = wheels.empty() ? Dictionary() : wheels[0].dictionary(),
                     table = told.dictionary("table_info");
    // A reply without prizes leaves the old wheel in place and posts nothing.
    if (table.text("item").empty()) return;
    const auto items = splitString(table.text("item"), ";"), counts = splitString(table.text("item_num"), ";");
    VipWheel wheel;
    for (std::size_t k = 0; k < std::min(items.size(), kVipSlots); ++k)
        wheel.slots.push_back({items[k], pieceAt(counts, k)});
    // The first draw costs nothing.
    wheel.costs.push_back(0);
    for (const std::string& cost : splitString(table.text("deplete_num"), ";"))
        wheel.costs.push_back(Value(cost).integer());
    for (const std::string& slot : splitString(told.text("itemidlist"), ",")) {
        const int won = Value(slot).integer(-1);
        if (won < 0) break;
        // Numbers count from 0 here. One past the last slot is skipped, whereas a negative one has
        // ended the loop above.
        if (static_cast<std::size_t>(won) < wheel.slots.size()) wheel.slots[won].hasGot = true;
    }
    wheel.ticket = table.text("deplete");
    // The flag reads the other way round: "0" means free.
    wheel.isFree = told.text("free") == "0";
    wheel.isDaily = reply.has("addingTime");
    wheel.vip = table.integer("vip");
    wheel.playersVip = reply.integer("vip_now_level");
    box_vip_list = std::move(wheel);
    rewardRecordList.clear();
    for (const Dictionary& entry : reply.array("show_list").records()) rewardRecordList.push_back(recordOf(entry));
    GlobalData::setVipBoxFree(box_vip_list->isFree);
    CCSafeNotificationCenter::postNotification(kVipWheelTold);
}

void VipTreasureBoxController::takeDraw(const Dictionary& reply) {
    // An index of 4 is kept as 5. A reply without one gives 0, which stands for no slot.
    thisRewardIndex = reply.integer("index", -1) + 1;
    if (const Dictionary record = reply.dictionary("show_list"); !record.text("itemid").empty())
        rewardRecordList.push_back(recordOf(record));
    if (box_vip_list) {
        // For 0 the subtraction gives -1, which becomes a huge unsigned number and fails the
        // bounds check below.
        const auto slot = static_cast<std::size_t>(thisRewardIndex - 1);
        if (slot < box_vip_list->slots.size()) box_vip_list->slots[slot].hasGot = true;
        box_vip_list->isDaily = reply.has("addingTime");
        box_vip_list->isFree = false;
    }
    GlobalData::setVipBoxFree(false);
    // Emptied first, or showRewardTip would fly in an earlier prize when this reply brings none.
    prize_ = {};
    if (!reply.text("item").empty() && !reply.text("num").empty()) {
        prize_.add(
            Dictionary{{"type", "7"}, {"value", Dictionary{{"id", reply.text("item")}, {"num", reply.text("num")}}}});
        takeWheelRewards(Dictionary{{"1", prize_}});
    }
    CCSafeNotificationCenter::postNotification(kVipWheelDrawn);
}

void VipTreasureBoxController::showRewardTip() const {
    if (!prize_.empty()) PortActController::flyReward(prize_, false);
}
