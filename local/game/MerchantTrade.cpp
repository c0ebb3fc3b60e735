// The travelling merchant's trade, one each day: the host keeps the offer, the server makes it and carries it out. The
// trades stand in `trades` of `MerchantExchangeController`.
#include <memory>

#include "host/MerchantExchangeController.h"
#include "host/RewardController.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

/// The members of an offer, in the order in which its text has them.
constexpr const char* kMembers[] = {"m_haveToolId", "m_haveToolNum", "m_exchangeId", "m_exchangeNum", "m_superValue"};

// The server's side of the trade. `offer_` is filled by `tell()` and emptied by `beginDay()` and
// `end()`, so an empty one means that nothing can be agreed to now. `isOver_` tells the two
// reasons apart: the day's trade was made or declined, or it hasn't been told yet.
class Trades {
public:
    explicit Trades(LocalHost& host) : host_(host) {
        host.player().eachDay([this] { beginDay(); });
    }

    void beginDay() {
        // The count picks the trade in `tell()`. It moves on only here, so asking twice on one day
        // tells the same trade.
        ++day_;
        isOver_ = false;
        offer_ = {};
    }

    /// A new day's trade is made when the player first asks: nobody agrees to one that he wasn't told.
    Value tell() {
        const Array trades = host_.object("MerchantExchangeController")->data.array("trades");
        if (isOver_ || trades.empty()) return refusal("merchant_no_trade");
        // The trades come round in turn: with 7 of them, day 9 takes the one at index 2. The check
        // for an empty list must stay before this, or the remainder would divide by zero.
        offer_ = trades[day_ % trades.size()].dictionary();
        return Dictionary{{"info", offer_.text("info")}};
    }

    Value carryOut() {
        // An offer "100;2;200;1;50" takes two of item 100 and gives one of item 200. The fifth
        // part has to be there, though nothing here reads it.
        const auto parts = split(offer_.text("info"), ';');
        // He agreed to yesterday's.
        if (parts.size() != std::size(kMembers)) return refusal(isOver_ ? "merchant_no_trade" : "merchant_gone");
        // If the player can't pay, the offer still stands and he can try again the same day. Only
        // after the payment does `end()` close the trade.
        if (const Value no = host_.player().spend({.items = {{parts[0], Value(parts[1]).number()}}})) return no;
        end();
        return Dictionary{{"reward", host_.player().give({itemReward(parts[2], Value(parts[3]).number())})}};
    }

    Value end() {
        isOver_ = true;
        offer_ = {};
        return Dictionary();
    }

private:
    LocalHost& host_;
    std::size_t day_ = 0;
    bool isOver_ = false;
    Dictionary offer_;
};

std::shared_ptr<LocalObject> makeController(LocalHost& host) {
    auto controller = std::make_shared<LocalObject>("MerchantExchangeController");
    // The actions are kept by the object itself, so they hold a plain pointer: a shared one would
    // keep the object alive for good.
    LocalObject* const own = controller.get();
    // Only the text is emptied. The five members keep their numbers until `read` next writes them.
    const auto forget = [own] { own->data.set("m_strInfo", ""); };
    const auto read = [own] {
        const auto parts = split(own->data.text("m_strInfo"), ';');
        for (std::size_t i = 0; i < std::size(kMembers) && i < parts.size(); ++i)
            own->data.set(kMembers[i], Value(parts[i]).integer());
    };
    forget();
    for (const char* member : kMembers) own->data.set(member, 0);
    host.player().eachDay(forget);
    host.server().afterLogin(forget);

    own->order("startGetExchangeInfo", [&host] { host.ask("MerchantExchangeCommand"); });
    own->order("startExchangeOperInfoYES", [&host] { host.ask("ExchangeOperateYESCommand"); });
    own->order("startExchangeOperInfoNO", [&host] { host.ask("ExchangeOperateNOCommand"); });
    own->order("endGetExchangeInfo", [&host, own, read](const Dictionary& reply) {
        const bool hasNone = host.tellRefusal(reply);
        // The text must be stored first, since `read` takes the members from `m_strInfo` and not
        // from the reply.
        if (!hasNone) own->data.set("m_strInfo", reply.text("info")), read();
        host.postNotification(hasNone ? MSG_METCHANT_EXCHANGE_YESNO : MSG_MERCHANT_EXCHANGE_GET);
    });
    own->order("endExchangeOperInfoYES", [&host, forget](const Dictionary& reply) {
        // A refused agreement drops the offer too, while a refused cancellation below keeps it.
        forget();
        if (!host.tellRefusal(reply)) {
            host.hint(host.text("merchant_traded", RewardController::retReward(reply["reward"])));
        }
        host.postNotification(MSG_METCHANT_EXCHANGE_YESNO);
    });
    own->order("endExchangeOperInfoNO", [&host, forget](const Dictionary& reply) {
        if (!host.tellRefusal(reply)) forget();
    });
    own->order("praseStrInfo", read);
    own->offer("isToolCanExchange", [&host, own] {
        return host.player().items(own->data.text("m_haveToolId")) >= own->data.number("m_haveToolNum");
    });
    return controller;
}

}  // namespace

static void addMerchantTrade(LocalHost& host) { host.add(makeController(host)); }

static const LocalPart objects(addMerchantTrade);
static const ServerPart<Trades> part{
    {"trade.info", &Trades::tell}, {"trade.exchange", &Trades::carryOut}, {"trade.cancel", &Trades::end}};
