// The purchases of crystal gear.
#pragma once

#include "host/Notification.h"

/// The host has a piece for the player: its equipment id as text.
constexpr Notification kCrystalBought{"msg.buy.longjing"};
/// A purchase failed. `MSG_BUY_CONFIRM_OK` tells of one that went through.
constexpr Notification kPurchaseFailed{"msg.alliance.buy.fail"};
/// The sale of a colour was answered.
constexpr Notification kCrystalSold{"equip.bag.show.des"};

/// The lord's slot for crystal gear.
constexpr int kCrystalSite = 6;

class CrystalGearController {
public:
    /// A piece can be had once. False while it is on its way.
    static bool buy(int itemId);

    /// Bought, and not looked at since.
    static bool isNew(int equipId);
    static void setNew(int equipId, bool isNew);
};
