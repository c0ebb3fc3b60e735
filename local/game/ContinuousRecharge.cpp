// What the game server answers about buying gold every day: what each day has reached, and the chests of claimed days.
// What nobody claims in time comes by letter.
#include <cmath>
#include <map>
#include <string>

#include "host/ActivityController.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

// Follows what the player spends on each day of an event and hands out the rewards. Rows are of
// two kinds: days, which open once enough was spent on them, and chests, which open once enough
// days are claimed. The methods behind requests, purchases and day changes first call begin(),
// which fills the table they share. Purchases raise the amount of today's row, statusOf() derives
// the state from it, and a reward leaves either through take() or by letter, with isClaimed set
// first so that it goes out once.
constexpr char kEvent[] = "57188";

class ContinuousRecharge {
public:
    explicit ContinuousRecharge(LocalHost& host) : host_(host) {
        host.server().afterLogin([this] { begin(); });
        host.player().eachDay([this] { sendUnclaimed(); });
        whenOver(host, kEvent, [this] { sendUnclaimed(); });
    }

    Value tell() {
        begin();
        Array rows;
        for (const auto& [id, row] : rows_) {
            rows.add(Dictionary{{"productId", id},
                                {"goldCount", row.dollars},
                                {"status", statusOf(row)},
                                {"isToday", row.isDay && row.num == today() && !isOver() ? 1 : 0}});
        }
        return Dictionary{{"continuePays", rows}};
    }

    Value take(const std::string& id) {
        begin();
        auto* row = findIn(rows_, id);
        if (!row || statusOf(*row) != kClaimable) return refusal();
        row->isClaimed = true;
        return Dictionary{{"reward", host_.player().give(row->reward)}};
    }

    void bought(const Dictionary& pack) {
        begin();
        if (isOver()) return;
        for (auto& [id, row] : rows_) {
            // Each purchase is rounded up by itself, so a pack at 4.99 counts as 5.
            if (row.isDay && row.num == today()) row.dollars += std::ceil(pack.number("dollar"));
        }
    }

    /// Of the days that are over; at the end of the event of all.
    void sendUnclaimed() {
        begin();
        // Days go before chests, because each day claimed in the first pass raises claimedDays()
        // and may open a chest for the second.
        for (const bool days : {true, false}) {
            for (auto& [id, row] : rows_) {
                const bool isDue = isOver() || (row.isDay && row.num < today());
                if (row.isDay != days || !isDue || statusOf(row) != kClaimable) continue;
                row.isClaimed = true;
                giveByLetter(host_, host_.text("recharge_letter"), host_.player().rewardsOf(row.reward));
            }
        }
    }

    /// The days before the game began were claimed; those that pass from then on must be earned. After the end nothing is
    /// left.
    void begin() {
        // Filled on first use and then kept, since reading the rows again would lose what was
        // spent and claimed.
        if (!rows_.empty()) return;
        for (const auto& [id, row] : host_.configuration().rows("everyday_recharge")) {
            Row entry{row.text("type") == "1", row.integer("num"), row.number("gold_count"), row.text("reward")};
            const bool isPast = entry.isDay && entry.num < today();
            // Past days count as claimed and so help to open chests: whoever begins on day 4 has
            // three days behind him, and a chest that needs three is claimable at once.
            if (isPast) entry.dollars = entry.needed;
            entry.isClaimed = isPast || isOver();
            rows_.emplace(id, std::move(entry));
        }
    }

private:
    static constexpr int kClosed = 0, kClaimable = 1, kClaimed = 2;
    struct Row {
        bool isDay;
        int num;
        double needed;
        std::string reward;
        double dollars = 0;
        bool isClaimed = false;
    };

    int statusOf(const Row& row) const {
        if (row.isClaimed) return kClaimed;
        // For a day num is its place in the event; for a chest it is the number of claimed days
        // needed.
        return (row.isDay ? row.dollars >= row.needed : claimedDays() >= row.num) ? kClaimable : kClosed;
    }
    int claimedDays() const {
        int days = 0;
        for (const auto& [id, row] : rows_) days += row.isDay && row.isClaimed ? 1 : 0;
        return days;
    }
    bool isOver() const { return event().endTime() <= host_.worldTime(); }
    /// From 1.
    int today() const { return host_.player().day() - host_.player().dayOf(event().startTime()) + 1; }
    static ActivityObj event() { return host::ActivityController::getActObj(kEvent); }

    LocalHost& host_;
    std::map<std::string, Row> rows_;
};

const ServerPart<ContinuousRecharge> part{{"continuePay.info", &ContinuousRecharge::tell},
                                          {"continuePay.receive", &ContinuousRecharge::take, "productId"},
                                          {Did::BoughtPack, &ContinuousRecharge::bought, &Deed::pack}};

}  // namespace
