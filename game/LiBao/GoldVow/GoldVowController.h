// The fountain in which new players invest gold, and get more of it back.
#pragma once

#include <optional>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

/// A wish was granted.
constexpr Notification kGoldVowWished{"GoldVowController.getWishKey"};

class GoldVowController : public Controller<GoldVowController> {
public:
    struct Vow {
        /// The gold to invest, by the number of the wish.
        std::vector<int> confArr;
        int remain = 0;
        int wished = 0;
        /// In seconds.
        double endTime = 0;
        /// What the last wish brought; nothing before the first one since the login.
        std::optional<int> addGold;

        /// What the next wish costs; nothing after the last one.
        std::optional<int> nextCost() const;
    };

    void initData(const Dictionary& login);
    static bool getSwitchKey();
    /// The player has the fountain.
    bool checkEnableState() const { return data_ && getSwitchKey(); }
    /// Nothing before the login data.
    const std::optional<Vow>& getDataInfo() const { return data_; }

    /// Makes the next wish.
    bool getWishData();

    /// The welfare center and its icon count the wishes again.
    static void pushUpdateTipCountMsg();

    /// What each wish of this player has brought, as this device remembers it.
    static std::vector<int> getRecord();

private:
    friend class getGoldVowWishCmd;
    void getWishDataCallBack(const Dictionary& reply);

    std::optional<Vow> data_;
};

inline GoldVowController& goldVow() { return GoldVowController::getInstance(); }
