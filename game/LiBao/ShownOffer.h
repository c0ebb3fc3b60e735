// The gift pack beside a buy button: nobody pays for one that changed under his finger, or that is off sale.
#pragma once

#include "game/controller/GiftPack.h"
#include "game/utility/SaleStays.h"

class ShownOffer {
public:
    /// Notes when the pack that stands there has changed. Another pack in its place is no change.
    void show(const GiftPackPtr& pack);
    bool isOnSale() const;
    /// For the look of the button. What is being paid for already can't be bought meanwhile.
    bool canBeBought() const;
    /// Before a purchase: if there can be none, the player hears why. The screen then shows the pack as it is by now.
    bool confirm() const;

    /// A list has changed by itself: what stands under a finger now, its player has not seen.
    static void packsMoved();
    /// For the moment that it takes to see it.
    static bool haveJustMoved();

private:
    GiftPackPtr pack_;
    /// Some screens fetch packs of their own, which the catalogue never had.
    bool isListed_ = false;
    double changedAt_ = -1;

    /// As the catalogue has it by now.
    GiftPackPtr current() const;
};

/// The same packs in the same order, at the same prices.
bool areSameOffers(const GiftPacks& one, const GiftPacks& other);
