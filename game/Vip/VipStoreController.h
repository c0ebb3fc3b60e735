// The SVIP store: its opening, its level, which rises with all that is bought there, and what purchases take.
#pragma once

#include <map>

#include "host/Notification.h"
#include "host/SellItemInfo.h"

/// Posted after each purchase; with true when the store has risen.
constexpr Notification MSG_VIP_STORE_CHANGE{"msg.vip.store.change"};

class VipStoreController {
public:
    /// The shop of these goods.
    static constexpr char kSaleType[] = "13";

    /// What a level spans, and the experience in all from which the next one begins.
    struct Level {
        int exp = 0;
        int nextExp = 0;
    };
    static std::map<int, Level> getShopData();

    /// SVIP points above those of the highest SVIP level.
    static int storePoints();
    static int activationCost();
    /// Opens the store for good. The goods are told with `ToolController::RetGetSellItemMsg` then, and a refusal with the
    /// same and false.
    static void activeSvipShip();

    /// 0 before it was opened.
    static int getSvipStoreLevel();
    struct Progress {
        int gained = 0;
        int goal = 0;
    };
    /// Within the present level.
    static Progress getSvipStoreExp();
    /// True when the store rises by it.
    static bool setSvipStoreExp(int addExp);

    /// Takes the points for what was bought, and counts its experience. True when the store has risen.
    static Value takePurchase(const SellItemInfo& good, double count);
};
