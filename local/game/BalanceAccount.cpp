// What the game server knows of the balance account: what it holds, and the interest that comes at each daily reset.
#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "host/GameClock.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"

namespace {

// Keeps two sums: total_ is all that can be drawn, capital_ is what was put in without interest.
// No timer pays the interest. Each request calls settle() first, which makes up for the resets
// passed since the last one.
class BalanceAccount {
public:
    explicit BalanceAccount(LocalHost& host)
        : host_(host),
          account_(host.server().canned("balance.init")),
          incomes_(host.server().canned("balance.history").array("incomes")),
          charges_(host.server().canned("balance.history").array("charges")),
          total_(account_.number("totalNum")),
          capital_(account_.number("baseNum")) {
        host.server().addToLogin([this](const Dictionary&) { begin(); });
    }

    /// Interest comes from the next reset on.
    void begin() {
        // Set once; a later login must not move it, or resets not yet settled would be skipped.
        // While it is 0, settle() pays nothing.
        if (next_ == 0) next_ = host_.object("GlobalData")->data.number("tomorrow_time");
    }

    Value tell() {
        settle();
        // News of interest is told once: this answer carries it, and the next one doesn't unless
        // another reset has paid.
        const bool hasNews = std::exchange(hasNews_, false);
        Dictionary reply = account_.copy();
        reply.set("totalNum", total_);
        reply.set("baseNum", capital_);
        reply.set("nextIncomeTime", next_);
        reply.set("effect", hasNews ? "1" : "0");
        // 2 stands for new interest, 0 for an account with gold in it and 1 for an empty one.
        reply.set("stat", hasNews ? 2 : total_ > 0 ? 0 : 1);
        return reply;
    }

    Value tellRecords() {
        settle();
        return Dictionary{{"incomes", incomes_}, {"charges", charges_}};
    }

    Value put(double gold) {
        settle();
        // The upper limit is checked against capital_, so interest takes up no room. The minimum
        // holds for each payment.
        if (!isWhole(gold) || gold < account_.number("min") || capital_ + gold > account_.number("max"))
            return refusal("bank_offer_changed");
        Player& player = host_.player();
        if (const Value no = player.lacks({.gold = gold})) return no;
        // It is still the player's: nothing that counts what he spends hears of it.
        player.take({{"gold", player.gold() - gold}});
        total_ += gold;
        capital_ += gold;
        young_ += gold;
        return changed("0", gold);
    }

    Value draw(double gold) {
        settle();
        if (!isWhole(gold) || gold > total_) return refusal("149231");
        host_.player().addGold(gold);
        total_ -= gold;
        // Drawing uses up interest first. From a total of 1100 with a capital of 1000, drawing 50
        // leaves the capital at 1000; drawing 300 leaves 800 for both.
        capital_ = std::min(capital_, total_);
        // What earns nothing yet goes first.
        young_ = std::max(0.0, young_ - gold);
        return changed("1", gold);
    }

private:
    static bool isWhole(double gold) { return gold > 0 && gold == std::floor(gold); }

    Value changed(const char* type, double gold) {
        addFirst(charges_,
                 Dictionary{
                     {"type", type}, {"num", gold}, {"currSum", total_}, {"time", host_.worldTime() * kMilliseconds}});
        return Dictionary{{"gold", host_.player().gold()}, {"totalNum", total_}, {"baseNum", capital_}};
    }

    /// Each reset that has passed pays. New gold waits for its second one.
    void settle() {
        constexpr double kDaysOfYear = 365;
        // Runs once for each reset passed, so several days away pay several times, each on a total
        // that includes the interest before it.
        for (; next_ > 0 && next_ <= host_.worldTime(); next_ += SEC_OF_DAY) {
            // At a rate of 10, a total of 36500 with nothing young pays 36500 * 10 / 36500 = 10.
            // Fractions are dropped.
            const double income = std::floor(portion(total_ - young_, account_.number("rate"), 100 * kDaysOfYear));
            // Whatever was young has now seen one reset and earns from the next, even within this
            // same loop.
            young_ = 0;
            total_ += income;
            account_.set("lastIncome", income);
            account_.set("totalIncome", account_.number("totalIncome") + income);
            addFirst(incomes_, Dictionary{{"time", next_ * kMilliseconds}, {"num", income}});
            hasNews_ = hasNews_ || income > 0;
        }
    }

    static void addFirst(Array& records, const Dictionary& record) {
        constexpr std::size_t kMost = 50;
        Array all;
        all.add(record);
        // The new record stands first and older ones follow until there are 50, so a full list
        // loses its last one.
        for (const Value& older : records) {
            if (all.size() < kMost) all.add(older);
        }
        records = all;
    }

    LocalHost& host_;
    // Must stay declared before total_ and capital_: members are initialised in this order, and
    // both read their start from account_.
    Dictionary account_;
    Array incomes_, charges_;
    double total_, capital_;
    double young_ = 0;
    double next_ = 0;
    bool hasNews_ = false;
};

const ServerPart<BalanceAccount> part{{"balance.init", &BalanceAccount::tell},
                                      {"balance.history", &BalanceAccount::tellRecords},
                                      {"balance.input", &BalanceAccount::put, "value"},
                                      {"balance.draw", &BalanceAccount::draw, "value"}};

}  // namespace
