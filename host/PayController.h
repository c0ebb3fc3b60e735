// The host's own road to a payment: with an item that the feature layer describes.
#pragma once

#include "host/HostObject.h"
#include "host/Notification.h"

/// A stage of the seven days' offers was paid for: it comes after "pay_return".
constexpr Notification SEVEN_DAY_PAY_FINISH{"SevenDayPayFinish"};

/// What the host's store sells: the fields of a gift pack, by name.
class GoldExchangeItem : public HostRef {
public:
    using HostRef::HostRef;
    static GoldExchangeItem create1(const Dictionary& fields) {
        return named("GoldExchangeItem").call<GoldExchangeItem>("create1", fields);
    }
};

class PayController {
public:
    /// Features ask `LiBaoController::beginPayment` first. "pay_return" or "pay_failed" tells the end.
    static void callPayment(const GoldExchangeItem& item) { HostRef::named("PayController").call("callPayment", item); }
    /// A price in the player's own currency.
    static std::string getDollarText(std::string_view dollar, std::string_view productId) {
        return HostRef::named("PayController").call<std::string>("getDollarText", dollar, productId);
    }
    /// Has the device's store deliver again what this account has bought there.
    static void restoreIOSCompletedTransactions() {
        HostRef::named("PayController").call("restoreIOSCompletedTransactions");
    }
};
