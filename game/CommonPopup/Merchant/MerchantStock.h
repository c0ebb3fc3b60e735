// The travelling merchant's offers of the day, and what his newer screen asks of the server.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/CommonPopup/Merchant/MerchantOffer.h"

/// The offers have arrived, others were paid for, or one was bought: each with the reply's parameters.
constexpr Notification kMerchantInfo{"NewMerchantInfo_CB"};
constexpr Notification kMerchantRefreshed{"NewMerchantRefresh_CB"};
constexpr Notification kMerchantBought{"NewMerchantRefreshView_CB"};
/// Before each of them, and for a refusal.
constexpr Notification kMerchantAnswered{"NewMerchant_Fail_CB"};

class MerchantStock : public Controller<MerchantStock> {
public:
    using OfferPtr = std::shared_ptr<MerchantOffer>;

    /// The first answer has come.
    bool isKnown() const { return isKnown_; }

    /// Resources last, the rest in the order of the catalogue.
    const std::vector<OfferPtr>& offers() const { return offers_; }
    const std::optional<MerchantOffer>& best() const { return best_; }
    /// Gold for other goods; 0 when they are free.
    int refreshCost() const { return refreshCost_; }
    /// The hot store sorts the offers by their kinds, for as long as its event runs.
    bool isHotStoreOpen() const;
    /// Its offers stay until the next ones come.
    bool isHotStore() const { return isHotStore_; }
    double secondsOfHotStore() const;

    // Requests. What they bring is taken in here, whether or not a screen waits for it.
    void askAnew();
    /// Other goods, for gold or for nothing. The hot store has a request of its own.
    void refresh(bool isHotStore);
    /// Opens the purchase dialog, which posts `agreed` with the offer at the "yes".
    void askToBuy(const MerchantOffer& offer, Notification agreed) const;
    /// The server decides whether it still lies there.
    void buy(MerchantOffer offer) const;

    void takeList(const Dictionary& reply);
    /// What the reply to a purchase offers lies in the place of what was bought.
    void replace(const MerchantOffer& bought, const Dictionary& reply);

private:
    OfferPtr find(const MerchantOffer& offer) const;
    void takeNews(const Dictionary& reply);

    std::vector<OfferPtr> offers_;
    std::optional<MerchantOffer> best_;
    int refreshCost_ = 0;
    /// In milliseconds.
    double hotStoreEnd_ = 0;
    bool isHotStore_ = false;
    bool isKnown_ = false;
};

inline MerchantStock& merchantStock() { return MerchantStock::getInstance(); }
