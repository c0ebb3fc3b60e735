// The purchases of crystal gear: answered also when the screen that bought has closed.
#pragma once

#include <memory>

#include "CommonLib/Controller.h"
#include "engine/Object.h"
#include "host/Notification.h"
#include "host/Value.h"

/// The host has a piece for the player: its equipment id as text.
constexpr Notification kCrystalBought{"msg.buy.longjing"};
/// A purchase failed. `MSG_BUY_CONFIRM_OK` tells of one that went through.
constexpr Notification kPurchaseFailed{"msg.alliance.buy.fail"};
/// The sale of a colour was answered.
constexpr Notification kCrystalSold{"equip.bag.show.des"};

/// The lord's slot for crystal gear.
constexpr int kCrystalSite = 6;

class CrystalGearController : public Controller<CrystalGearController> {
public:
    /// Hears of each purchase, whoever asked for it.
    CrystalGearController();

    /// Nothing happens while the same piece is being bought.
    void buy(int itemId);

    /// Bought, and not looked at since.
    static bool isNew(int equipId);
    static void setNew(int equipId, bool isNew);

private:
    std::shared_ptr<Object> observer_;
};
