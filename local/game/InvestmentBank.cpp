// What the game server knows of the investment bank: which investment is open, and which of its days were paid.
#include <algorithm>
#include <string>
#include <vector>

#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Runs one investment at a time from a fixed ring of offers. Investing takes the gold and sets one
// unpaid mark for each day of interest; claiming marks a day and pays it. When no mark is left
// unpaid, the ring moves on to the next offer. An empty list of marks means that nothing is
// running, and the other methods rely on that.
class InvestmentBank {
public:
    explicit InvestmentBank(LocalHost& host)
        : host_(host), offers_(host.server().canned("invest.open.ui").array("id_list")) {}

    Value tell() const {
        Array ids;
        // The list starts at the current offer and wraps around: with three offers and the second
        // current, it goes second, third, first.
        for (std::size_t i = 0; i < offers_.size(); ++i) ids.add(offers_[(current_ + i) % offers_.size()]);
        Dictionary reply = tellDays();
        reply.set("id_list", ids);
        return reply;
    }

    Value invest(const std::string& id) {
        if (isRunning() || id != offer()) return refusal("bank_offer_changed");
        if (const Value no = host_.player().spend({.gold = Value(row().text("gold")).number()})) return no;
        // Only after the payment, since these marks make the investment count as running. Interest
        // of "5;10;15" gives three.
        claimed_.assign(amounts().size(), false);
        began_ = today();
        return tellDays();
    }

    /// The last day that is claimed makes room for the next offer.
    Value claim(int day) {
        const auto place = static_cast<std::size_t>(day);
        // Days count from 0, so the first can be claimed on the day of the investment. Missed days
        // stay open. Without an investment the list is empty and every day is refused.
        if (day < 0 || place >= claimed_.size() || day > today() - began_ || claimed_[place])
            return refusal("bank_paid_out");
        claimed_[place] = true;
        host_.player().addGold(Value(amounts()[place]).number());
        if (std::ranges::find(claimed_, false) == claimed_.end()) {
            claimed_.clear();
            current_ = (current_ + 1) % offers_.size();
        }
        Dictionary reply = tellDays();
        reply.set("gold", host_.player().gold());
        return reply;
    }

private:
    std::string offer() const { return offers_[current_].text(); }
    Dictionary row() const { return host_.configuration().row(offer()); }
    std::vector<std::string> amounts() const { return split(row().text("interest"), ';'); }
    bool isRunning() const { return !claimed_.empty(); }
    int today() const { return host_.player().day(); }

    Dictionary tellDays() const {
        Dictionary reply{{"id_table", offer()}};
        if (!isRunning()) return reply;
        std::string states;
        // With the first of three days paid this gives "1;0;0".
        for (const bool isClaimed : claimed_)
            states += std::string(states.empty() ? "" : ";") + (isClaimed ? "1" : "0");
        reply.set("id_receive", states);
        reply.set("interval_day", today() - began_);
        return reply;
    }

    LocalHost& host_;
    Array offers_;
    std::size_t current_ = 0;
    std::vector<bool> claimed_;
    int began_ = 0;
};

const ServerPart<InvestmentBank> part{{"invest.open.ui", &InvestmentBank::tell},
                                      {"invest.add", &InvestmentBank::invest, "id"},
                                      {"invest.receive", &InvestmentBank::claim, "pos"}};

}  // namespace
