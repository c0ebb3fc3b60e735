// The host's own road to a payment: with an item that the feature layer describes.
#pragma once

#include "host/HostObject.h"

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
    /// Features ask `LiBaoController::checkCanPayWithBind` first. "pay_return" or "pay_failed" tells the end.
    static void callPayment(const GoldExchangeItem& item) { HostRef::named("PayController").call("callPayment", item); }
};
