/*
 * Runs the monthly cards and subscriptions: starts them, pays their rewards and tells the host and
 * the feature layer about them. The server's cards in `GlobalData` are what counts; the host's
 * records are made from them at login and when a card starts. Each new day clears the `accepted`
 * marks and pays the running subscriptions, while a monthly card waits for its claim, which counts
 * its days until it ends.
 */
#include "local/game/MonthlyCards.h"

#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

constexpr char kMonthly[] = "5";
constexpr char kSubscription[] = "300";
constexpr char kOn[] = "1";
constexpr char kOff[] = "0";

/// The server's cards by the ids of their packs. All values are texts, as it sends them.
Dictionary cards(LocalHost& host) { return host.object("GlobalData")->data.dictionary("serverMonthCards"); }

bool isOn(const Dictionary& card, const char* field) { return card.text(field) == kOn; }

/// The host's own record of a card counts the days beside the feature layer's.
class HostCard : public RecordObject {
public:
    // The server's texts become a truth value and numbers here, so later changes to the server's
    // card don't reach this record.
    explicit HostCard(const Dictionary& card)
        : RecordObject({{"itemId", card["itemId"]},
                        {"getBuy", isOn(card, "available")},
                        {"times", card.integer("times")},
                        {"count", card.integer("count")}}) {}

    Value call(std::string_view operation, std::span<const Value> arguments) override {
        if (operation != "addTime") return RecordObject::call(operation, arguments);
        const int times = data.integer("times") + 1;
        // The same rule as in `claim()`, and the two must stay in step. With a count of 30, the
        // call at 29 makes 30, so the days go back to 0 and the card is no longer bought.
        const bool isOver = times >= data.integer("count");
        data.set("times", isOver ? 0 : times);
        if (isOver) data.set("getBuy", false);
        return {};
    }
};

void tellHost(LocalHost& host, const Dictionary& card) {
    host.object("GlobalData")
        ->data.dictionary("monthCardInfoList")
        .set(card.text("itemId"), std::make_shared<HostCard>(card));
}

/// A subscription has nothing to collect: it pays by itself.
bool isSubscription(const Dictionary& card) { return card.integer("count") == 0; }

void tellFeatures(LocalHost& host) {
    Array monthly, subscriptions;
    for (const auto& [id, card] : cards(host).records())
        (isSubscription(card) ? subscriptions : monthly).add(card.copy());
    host.fireEvent("monthCardOrders",
                   Dictionary{{"tomorrow", host.object("GlobalData")->data["tomorrow_time"]},
                              {"monthLyCards", monthly},
                              {"subscriptions", subscriptions}},
                   "initMonthLyCards");
}

Array dailyReward(const Dictionary& card) {
    if (!card.has("options")) return card.array("reward");
    // A card with options holds one reward list for each, and `index` is the one picked in
    // `start()`.
    return card.array("options")[card.integer("index")].array();
}

Value claim(LocalHost& host, const std::string& id) {
    Dictionary card = cards(host).dictionary(id);
    // Refused for a card that isn't running, one already claimed today and a subscription, which
    // `beginDay()` pays.
    if (!isOn(card, "available") || isOn(card, "accepted") || isSubscription(card))
        return refusal("month_card_claimed");
    const Array award = host.player().give(dailyReward(card));
    const int times = card.integer("times") + 1;
    const bool isOver = times >= card.integer("count");
    card.set("times", std::to_string(isOver ? 0 : times));
    // On the last day both marks go off and the days return to 0, so `isRunning()` says no and the
    // pack can be started afresh.
    card.set("accepted", isOver ? kOff : kOn);
    if (isOver) card.set("available", kOff);
    return Dictionary{{"reward", award}};
}

void beginDay(LocalHost& host) {
    for (auto [id, card] : cards(host).records()) {
        // `card` is a copy of the handle, but shares its contents with the stored card, so the
        // mark is really cleared. This happens for cards that aren't running too.
        card.set("accepted", kOff);
        if (!isSubscription(card) || !isOn(card, "available")) continue;
        const Value names =
            HostRef::named("RewardController").call("retReward", host.player().give(card.array("reward")));
        host.hint(host.text("subscription_paid", names));
    }
}

void addMonthlyCards(LocalHost& host) {
    if (!host.hasSampleData()) return;
    // Without the sample data none of these is set up. The host's records are made as part of the
    // login, and the feature layer is told after it.
    host.server().addToLogin([&host](const Dictionary&) {
        for (const auto& [id, card] : cards(host).records()) tellHost(host, card);
    });
    host.server().afterLogin([&host] { tellFeatures(host); });
    host.player().eachDay([&host] { beginDay(host); });
}

const LocalPart part(addMonthlyCards);
const ServerPart answers{{"mCard.reward", &claim, "itemId"}};

}  // namespace

bool monthlyCards::isCard(const std::string& packType) { return packType == kMonthly || packType == kSubscription; }

bool monthlyCards::isRunning(LocalHost& host, const std::string& packId) {
    return isOn(cards(host).dictionary(packId), "available");
}

void monthlyCards::start(LocalHost& host, const std::string& packId, int option) {
    Dictionary card = cards(host).dictionary(packId);
    // An unknown pack has no card, and nothing is started.
    if (card.empty()) return;
    card.set("available", kOn);
    // Cleared so that the first day's reward can be claimed at once.
    card.set("accepted", kOff);
    card.set("times", "0");
    if (card.has("options")) card.set("index", std::to_string(option));
    // Comes last, because the host's record reads the card only when it is made.
    tellHost(host, card);
}
