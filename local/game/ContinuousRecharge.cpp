// What the game server answers about buying gold every day: what each day has reached, and the chests of claimed days.
// What nobody claims in time comes by letter.
#include <cmath>
#include <map>
#include <memory>
#include <string>

#include "host/ActivityController.h"
#include "local/Deeds.h"
#include "local/Events.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

namespace {

constexpr char kEvent[] = "57188";

class ContinuousRecharge {
public:
    explicit ContinuousRecharge(LocalHost& host) : host_(host) {}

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
        const auto row = rows_.find(id);
        if (row == rows_.end() || statusOf(row->second) != kClaimable) return refusal();
        row->second.isClaimed = true;
        return Dictionary{{"reward", host_.player().give(row->second.reward)}};
    }

    void bought(const Dictionary& pack) {
        begin();
        if (isOver()) return;
        for (auto& [id, row] : rows_) {
            if (row.isDay && row.num == today()) row.dollars += std::ceil(pack.number("dollar"));
        }
    }

    /// Of the days that are over; at the end of the event of all.
    void sendUnclaimed() {
        begin();
        for (const bool days : {true, false}) {
            for (auto& [id, row] : rows_) {
                const bool isDue = isOver() || (row.isDay && row.num < today());
                if (row.isDay != days || !isDue || statusOf(row) != kClaimable) continue;
                row.isClaimed = true;
                giveByLetter(host_, host_.text("recharge_letter"), host_.player().rewardsOf(row.reward));
            }
        }
    }

    /// The days before the game began were claimed; those that pass from then on must be earned.
    void begin() {
        if (!rows_.empty()) return;
        for (const auto& [id, value] : host_.configuration().group("everyday_recharge").dictionary()) {
            const Dictionary row = value.dictionary();
            Row entry{row.text("type") == "1", row.integer("num"), row.number("gold_count"), row.text("reward")};
            if (entry.isDay && entry.num < today()) {
                entry.dollars = entry.needed;
                entry.isClaimed = true;
            }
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

void addContinuousRecharge(LocalHost& host) {
    if (!host.hasSampleData()) return;
    const auto event = std::make_shared<ContinuousRecharge>(host);
    host.server().handle("continuePay.info", [event](const Dictionary&) { return event->tell(); });
    host.server().handle("continuePay.receive",
                         [event](const Dictionary& params) { return event->take(params.text("productId")); });
    host.deeds().listen([event](const Deed& deed) {
        if (deed.did == Did::BoughtPack) event->bought(deed.pack);
    });
    host.server().afterLogin([event] { event->begin(); });
    host.player().eachDay([event] { event->sendUnclaimed(); });
    whenOver(host, kEvent, [event] { event->sendUnclaimed(); });
}
const LocalPart part(&addContinuousRecharge);

}  // namespace
