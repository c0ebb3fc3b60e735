// The trade that the travelling merchant offers: one item for another.
#pragma once

#include <string>

#include "host/HostObject.h"
#include "host/Notification.h"

/// The offer has arrived.
constexpr Notification MSG_MERCHANT_EXCHANGE_GET{"msg.merchant.exchange.get"};
/// The trade is done, or there is none: its popup closes.
constexpr Notification MSG_METCHANT_EXCHANGE_YESNO{"msg.merchant.exchange.yesno"};
/// Heard by the host: the player has decided, and the popup is gone.
constexpr Notification TRADE_NO_STATE{"trade.no.state"};
constexpr Notification TRADE_OK_RESUME{"trade.ok.resume"};

class MerchantExchangeController {
public:
    /// The offer as it was told; empty while the host has none. `praseStrInfo` makes the members below of it.
    static std::string strInfo() { return host().get<std::string>("m_strInfo"); }
    static void praseStrInfo() { host().call("praseStrInfo"); }
    static int haveToolId() { return host().get<int>("m_haveToolId"); }
    static int haveToolNum() { return host().get<int>("m_haveToolNum"); }
    static int exchangeId() { return host().get<int>("m_exchangeId"); }
    static int exchangeNum() { return host().get<int>("m_exchangeNum"); }
    static bool isSuperValue() { return host().get<int>("m_superValue") == 1; }
    static bool isToolCanExchange() { return host().call<bool>("isToolCanExchange"); }

    // The host has the feature layer send these requests, and gets their answers whole, refusals too.
    static void startGetExchangeInfo() { host().call("startGetExchangeInfo"); }
    static void startExchangeOperInfoYES() { host().call("startExchangeOperInfoYES"); }
    static void startExchangeOperInfoNO() { host().call("startExchangeOperInfoNO"); }
    static void endGetExchangeInfo(const Dictionary& reply) { host().call("endGetExchangeInfo", reply); }
    static void endExchangeOperInfoYES(const Dictionary& reply) { host().call("endExchangeOperInfoYES", reply); }
    static void endExchangeOperInfoNO(const Dictionary& reply) { host().call("endExchangeOperInfoNO", reply); }

private:
    static HostRef host() { return HostRef::named("MerchantExchangeController"); }
};
