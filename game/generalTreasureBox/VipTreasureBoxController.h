// The treasure wheel of a VIP level: twelve prizes, each of which can be won once a day. The server keeps it.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"
#include "host/Notification.h"

/// The wheel has arrived.
constexpr Notification kVipWheelTold{"getVipTreasureBoxInfo"};
/// A prize was drawn.
constexpr Notification kVipWheelDrawn{"getVipTreasureBoxReward"};

struct VipSlot {
    std::string id, num;
    bool hasGot = false;
};
constexpr std::size_t kVipSlots = 12;

struct VipWheel {
    std::vector<VipSlot> slots;
    /// What each draw costs, by its number.
    std::vector<int> costs;
    /// The item that draws are paid with.
    std::string ticket;
    /// The first draw of the day still waits.
    bool isFree = false;
    /// It begins anew with the day.
    bool isDaily = false;
    /// The level that it belongs to, and the player's as the server sees it.
    int vip = 0, playersVip = 0;

    int won() const;
    int nextCost() const;
};

/// Somebody who won something there lately.
struct VipRecord {
    std::string name, itemId, count;
};

class VipTreasureBoxController : public Controller<VipTreasureBoxController> {
public:
    /// `vip`: 1 to 10, from 11 on SVIP levels.
    static void initReward(int vip);
    /// Nothing before the first answer.
    const std::optional<VipWheel>& getReawrdData() const { return box_vip_list; }
    const std::vector<VipRecord>& getRewardRecordList() const { return rewardRecordList; }

    /// The slot that the last draw has won, counted from 1.
    int getCurTurnItemIndex() const { return thisRewardIndex; }
    /// What it has won flies in.
    void showRewardTip() const;

    void takeWheel(const Dictionary& reply);
    void takeDraw(const Dictionary& reply);

private:
    std::optional<VipWheel> box_vip_list;
    std::vector<VipRecord> rewardRecordList;
    int thisRewardIndex = 0;
    Array prize_;
};

inline VipTreasureBoxController& vipWheels() { return VipTreasureBoxController::getInstance(); }

/// One draw: the prize is the player's with the answer, whether or not the wheel is still there to show it.
class VipTreasureUseItemCmd : public StrictCommand {
public:
    VipTreasureUseItemCmd() : StrictCommand("vip.box.turntable.reward") {}

protected:
    void onReply(const Dictionary& params) override { vipWheels().takeDraw(params); }
    /// The light that waits for it in vain says so.
    void errorCallBack(const Dictionary&) override {}
};
