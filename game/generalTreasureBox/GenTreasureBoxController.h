// Boxes that are opened on the treasure wheel: what lies on it, how an opening is paid, and what it brings.
#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "CommonLib/Controller.h"
#include "CommonLib/LuaCommandBase.h"
#include "game/utility/PrizeWheel.h"
#include "host/Notification.h"

/// What lies on the wheel is known.
constexpr Notification kTreasureTable{"getGenTreasureBoxReward"};

enum class TreasurePayment : std::uint8_t { Key = 1, Gold = 2 };

/// One opening: what was won is the player's with the answer, whether or not the wheel is still there to show it.
class GenTreasureUseItemCmd : public LuaCommandBase {
public:
    explicit GenTreasureUseItemCmd(const std::string& itemId);

protected:
    void onReply(const Dictionary& params) override;
};

/// Each opening of the screen begins with `purge`.
class GenTreasureBoxController : public Controller<GenTreasureBoxController> {
public:
    /// `kTreasureTable` tells when it is there.
    void initReward(const std::string& itemId);
    const std::vector<WheelPrize>& getReawrdData() const { return curRewardData; }
    /// The slot that the last opening has won, counted from 1; 0 for none.
    int getCurTurnItemIndex() const { return thisRewardIndex; }
    /// Whether an opening was answered since this was last asked: items change for other reasons, too.
    bool takeAnswer() { return std::exchange(isAnswered_, false); }
    /// What the last opening has won flies in.
    void showRewardTip() const;

    /// Tells the server how the next openings are paid.
    static void setBoxType(TreasurePayment payment, std::function<void()> refused = {});

    struct Held {
        int boxes = 0, keys = 0;
        /// Empty for a box without a lock.
        std::string key;
    };
    static Held getItemCount(const std::string& itemId);
    /// There is a box, and a key if it needs one.
    static bool canLottery(const std::string& itemId);

    void takeOpening(const Dictionary& reply);
    void takeTable(const Dictionary& table);

    /// Gold for an opening without a key; 0 when the server offers none.
    int needGold = 0;
    /// The wheel wears its special dress.
    bool special = false;
    /// Openings since the last guaranteed prize.
    int baodi_num = 10;
    std::string baodi_rewardId;

private:
    int resetThisRewardId(const Dictionary& prize) const;
    void resetReward(const Dictionary& reply);

    std::vector<WheelPrize> curRewardData;
    int curRewardItemId = 0;
    int thisRewardIndex = 0;
    bool isAnswered_ = false;
    Array prizes_;
};

inline GenTreasureBoxController& generalBoxes() { return GenTreasureBoxController::getInstance(); }
