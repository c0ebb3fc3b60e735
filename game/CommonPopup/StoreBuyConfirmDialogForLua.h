// Confirms a purchase. It buys nothing itself: whoever opened it hears of the confirmation and buys.
#pragma once

#include <string>

#include "StoreBuyConfirmDialogForLua_ui.h"
#include "game/utility/CountChoice.h"
#include "game/utility/PanelPopup.h"
#include "host/ItemId.h"
#include "host/enums.h"

class StoreBuyConfirmDialogForLua : public PanelPopup {
public:
    struct Params {
        /// An item, or a resource up to `Gold`.
        int itemId = 0;
        /// The most that can be bought, or how many a bundle holds.
        int maxNum = 0;
        /// The notification that tells of the confirmation: "count" and "shopId", or what the bundle was opened with.
        std::string messagePosted = {};
        /// The price of one, or of the whole bundle.
        double singlePoint = 0;
        /// The picture of what is paid with.
        std::string moneyIcon = {};
        /// The offer's id in its shop.
        std::string id = {};
        /// A resource below `WorldResource_Max`, or an item.
        int priceType = WorldResourceType::Gold;
        std::string index = {};
        bool isShowSelect = true;
        /// A shop, where the player chooses a count; otherwise a fixed bundle.
        bool isNeedStore = true;
    };
    static std::shared_ptr<StoreBuyConfirmDialogForLua> create(const Params& params);

    void onUseClick();
    void onSubClick() { choice_.add(-1); }
    void onAddClick() { choice_.add(1); }

    std::shared_ptr<StoreBuyConfirmDialogForLua_ui> ui;

private:
    void showGoods();
    void changeTitle(int count);
    bool canPay(double price) const;
    void refuse() const;

    Params params_;
    CountChoice choice_;
    bool isEnough_ = true;
};
