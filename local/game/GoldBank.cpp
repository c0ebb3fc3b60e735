// What the game server knows of the gold bank: its offers, and the gold that the player has left there.
#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "CommonLib/Format.h"
#include "host/GameClock.h"
#include "local/ServerPart.h"

namespace {

// Copies go out, so whoever gets an answer can't change the bank's own records.
Array listOf(const std::vector<Dictionary>& records) {
    Array list;
    for (const Dictionary& record : records) list.add(record.copy());
    return list;
}

// Copies again: deposits come and go here without touching the canned replies.
std::vector<Dictionary> recordsOf(const Array& list) {
    std::vector<Dictionary> records;
    for (const Dictionary& record : list.records()) records.push_back(record.copy());
    return records;
}

// The canned replies are only the starting point. From then on store() and withdraw() change these
// lists, and the answers are told from them.
class GoldBank {
public:
    explicit GoldBank(LocalHost& host)
        : host_(host),
          products_(recordsOf(host.server().canned("bank.enter").array("product"))),
          deposits_(recordsOf(host.server().canned("bank.enter").array("deposit"))),
          records_(recordsOf(host.server().canned("bank.history").array("records"))) {}

    Value tellAll() const { return Dictionary{{"product", listOf(products_)}, {"deposit", listOf(deposits_)}}; }
    Value tellDeposits() const { return Dictionary{{"deposit", listOf(deposits_)}}; }
    Value tellRecords() const { return Dictionary{{"records", listOf(records_)}}; }

    Value store(const Dictionary& params) {
        const double gold = params.number("num");
        // The offer is looked up anew by its type, so limits and rates come from the bank and not
        // from the request.
        const auto product = std::ranges::find_if(
            products_, [&](const Dictionary& each) { return each.integer("type") == params.integer("type"); });
        // The end of the list is checked first, since the product can't be read there. Only whole
        // amounts pass, and both limits are allowed.
        if (product == products_.end() || gold != std::floor(gold) || gold < product->number("min") ||
            gold > product->number("max"))
            return refusal("bank_offer_changed");
        Player& player = host_.player();
        if (const Value no = player.lacks({.gold = gold})) return no;
        // It is still the player's: nothing that counts what he spends hears of it.
        player.take({{"gold", player.gold() - gold}});
        // The deposit is a copy of the offer, so it carries the rates that payout() needs later.
        Dictionary deposit = product->copy();
        deposit.set("key", "deposit_" + std::to_string(++made_));
        deposit.set("num", gold);
        // World time and the length of the offer are in seconds, the stored end in milliseconds.
        deposit.set("endTime", (host_.worldTime() + product->number("time")) * kMilliseconds);
        deposits_.push_back(deposit);
        note(1, deposit, gold);
        return Dictionary{{"gold", player.gold()}};
    }

    Value withdraw(const std::string& key) {
        const auto found =
            std::ranges::find_if(deposits_, [&](const Dictionary& each) { return each.text("key") == key; });
        if (found == deposits_.end()) return refusal("bank_paid_out");
        // Taken out before erase(), which makes the iterator invalid.
        const Dictionary deposit = *found;
        deposits_.erase(found);
        // Before the end the player gets back just what he put in; from the very millisecond of
        // the end on, the interest too.
        const bool isOver = deposit.number("endTime") <= host_.worldTime() * kMilliseconds;
        const double gold = isOver ? payout(deposit) : deposit.number("num");
        host_.player().addGold(gold);
        note(2, deposit, gold);
        return Dictionary{{"gold", host_.player().gold()}};
    }

private:
    // The extra rate is reckoned on the sum that already includes the first one. Rounding down
    // comes last, so whole gold is paid.
    static double payout(const Dictionary& deposit) {
        return std::floor(
            portion(portion(deposit.number("num"), 100 + deposit.number("rate")), 100 + deposit.number("extraRate")));
    }

    /// The latest stands first.
    void note(int operation, const Dictionary& deposit, double gold) {
        // "operate" is 1 for gold put in and 2 for gold taken out, where the amount includes any
        // interest.
        records_.insert(records_.begin(), Dictionary{{"operate", operation},
                                                     {"type", deposit["type"]},
                                                     {"num", gold},
                                                     {"startTime", host_.worldTime() * kMilliseconds}});
    }

    LocalHost& host_;
    std::vector<Dictionary> products_, deposits_, records_;
    // Raised before use, so the first key made here is "deposit_1", and no number comes twice.
    int made_ = 0;
};

// withdraw() takes a text instead of the parameters: the one under the name given here.
const ServerPart<GoldBank> part{{"bank.enter", &GoldBank::tellAll},
                                {"bank.getDeposit", &GoldBank::tellDeposits},
                                {"bank.history", &GoldBank::tellRecords},
                                {"bank.store", &GoldBank::store},
                                {"bank.withDraw", &GoldBank::withdraw, "key"}};

}  // namespace
