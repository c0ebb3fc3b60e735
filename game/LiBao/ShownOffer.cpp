/*
 * Compares the pack a screen shows with what the catalogue holds now, and stops a purchase when
 * the two differ. A screen calls show for each pack it displays, uses canBeBought for its button
 * and confirm right before paying. Changes count as fresh for half a second, measured on the
 * director's clock.
 */
#include "game/LiBao/ShownOffer.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "engine/Director.h"
#include "game/controller/LiBaoController.h"
#include "host/LuaController.h"

namespace {

double packsMovedAt = -1;

bool isJustNow(double time) {
    constexpr double kTimeToSee = 0.5;
    const double now = Director::getInstance().now();
    // A change at 10.0 is fresh until just before 10.5. The negative start value means that
    // nothing has changed yet.
    return time >= 0 && now >= time && now < time + kTimeToSee;
}

}  // namespace

void ShownOffer::packsMoved() { packsMovedAt = Director::getInstance().now(); }

bool ShownOffer::haveJustMoved() { return isJustNow(packsMovedAt); }

void ShownOffer::show(const GiftPackPtr& pack) {
    if (pack == pack_) return;
    const bool isSamePack = pack && pack_ && pack->id == pack_->id;
    changedAt_ = isSamePack && !pack->isSameOffer(*pack_) ? Director::getInstance().now() : -1;
    isListed_ = pack && LiBaoController::getInstance().getGoldExchangeItemById(pack->id);
    pack_ = pack;
}

GiftPackPtr ShownOffer::current() const {
    return pack_ ? LiBaoController::getInstance().getGoldExchangeItemById(pack_->id) : nullptr;
}

bool ShownOffer::isOnSale() const {
    const GiftPackPtr now = current();
    // A pack that was in the catalogue and has left it is off sale. One that was never there is
    // judged by its own bought flag.
    return now ? !now->bought : pack_ && !isListed_ && !pack_->bought;
}

// isOnSale is false without a pack, so pack_ can be read after it.
bool ShownOffer::canBeBought() const { return isOnSale() && !LiBaoController::getInstance().isBeingPaid(pack_->id); }

bool ShownOffer::confirm() const {
    const GiftPackPtr now = current();
    const bool isNew = isJustNow(changedAt_) || haveJustMoved() || (now && !now->isSameOffer(*pack_));
    if (!isNew && canBeBought()) return true;
    const bool isOnItsWay = pack_ && LiBaoController::getInstance().isBeingPaid(pack_->id);
    // A change is named before a running payment, and the last text covers the remaining cases.
    LuaController::flyHint("", "", getLang(isNew ? "pack_changed" : isOnItsWay ? "pack_being_paid" : "E100020"));
    return false;
}

bool areSameOffers(const GiftPacks& one, const GiftPacks& other) {
    return std::equal(one.begin(), one.end(), other.begin(), other.end(),
                      [](const GiftPackPtr& a, const GiftPackPtr& b) { return a->isSameOffer(*b); });
}
