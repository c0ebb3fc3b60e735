// What the game server answers about the targets of several days: the rows of the group `target_task`, one a day. A day
// pays the reward "target_DAY" of its row once, and once more for each card that doubled it.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

constexpr const char* kMakeUpCard = "211581";
constexpr const char* kDoubleCard = "211582";

// tasks_ holds at most one task, today's, and look() copies its progress into days_, from which
// the answers are built. turnDay() closes one day and begin() opens the next.
class TargetDays {
public:
    explicit TargetDays(LocalHost& host) : host_(host), opened_(host.player().day()), tasks_(Tasks::create(host)) {
        const Dictionary begun = host.server().canned("target.task.ui");
        for (const auto& [id, row] : host.configuration().group("target_task").dictionary()) {
            // days_.size() is the index of the row about to be added, so row and prepared target
            // are matched by position.
            const Dictionary day = begun.array("targetList")[days_.size()].dictionary();
            days_.push_back({std::string(id), day.boolean("state"), day.number("num"), day.integer("rewardDouble")});
        }
        today_ = startDay_ = begun.integer("day_now");
        begin();
        host.player().eachDay([this] { turnDay(); });
    }

    Value tell() {
        look();
        Array list;
        for (int day = 0; day < sum(); ++day) {
            const Day& each = days_[day];
            list.add(Dictionary{{"taskid", each.quest},
                                {"state", each.isDone},
                                {"num", each.count},
                                {"day_type", day},
                                {"reward", rewardOf(each)},
                                {"rewardDouble", each.doubled}});
        }
        return Dictionary{{"receive_mode", isClaimed_}, {"day_sum", sum()}, {"day_now", today_}, {"targetList", list}};
    }

    Value useCard(const Dictionary& params) {
        enum Kind { kDouble = 1, kMakeUp = 2 };
        look();
        // A missing index becomes -1, which the next check refuses.
        const int day = params.integer("index", -1), kind = params.integer("type");
        if (isClaimed_ || day < 0 || day >= sum() || day > today_) return refusal("target_no_card");
        Day& chosen = days_[day];
        // Days count from 0. On day 3, a doubling card fits a finished day up to 3, a make-up card
        // an unfinished one from 0 to 2; today's target can still be met by playing.
        const bool fits = kind == kDouble ? chosen.isDone : kind == kMakeUp && !chosen.isDone && day < today_;
        if (!fits) return refusal("target_no_card");
        // The card is taken last, once nothing else can refuse.
        if (const Value no = host_.player().spend({.items = {{kind == kDouble ? kDoubleCard : kMakeUpCard, 1}}}))
            return no;
        chosen.isDone = true;
        if (kind == kDouble) ++chosen.doubled;
        return Dictionary{{"state", true}, {"rewardDouble", chosen.doubled}};
    }

    Value claim() {
        if (isClaimed_) return refusal("recall_taken");
        // With seven targets, today_ runs from 0 to 6 while they last, and the rewards open at 7.
        if (today_ < sum()) return refusal("152417");
        // Set before anything is paid, so a second request finds it taken.
        isClaimed_ = true;
        Array list;
        for (const Day& day : days_) {
            if (!day.isDone) continue;
            Array rewards;
            for (const Dictionary& each : rewardOf(day).records()) {
                const Dictionary item = each.dictionary("value");
                // A reward of 50 on a day doubled twice pays 150.
                rewards.add(itemReward(item.text("id"), item.number("num") * (day.doubled + 1)));
            }
            list.add(Dictionary{{"reward", host_.player().give(rewards)}});
        }
        return Dictionary{{"rewardlist", list}, {"receive_mode", true}};
    }

private:
    struct Day {
        std::string quest;
        bool isDone = false;
        double count = 0;
        int doubled = 0;
    };

    int sum() const { return static_cast<int>(days_.size()); }
    Array rewardOf(const Day& day) const {
        return host_.player().rewardsOf(host_.configuration().field(day.quest, "rewards"));
    }

    /// Only today's target counts what the player does.
    void begin() {
        // The task of the day before has to go, or look() would write its progress into the new
        // day. After the last target the list stays empty, and that is what keeps look() from
        // indexing days_ beyond its end.
        tasks_->clear();
        if (today_ >= sum()) return;
        const Day& day = days_[today_];
        // A finished day goes in as Complete, so further deeds don't move it.
        tasks_->add(day.quest, day.isDone ? Tasks::Complete : Tasks::Open, day.count);
    }
    void look() {
        for (const Tasks::Task& task : tasks_->all()) {
            Day& day = days_[today_];
            day.count = task.done;
            day.isDone = task.state != Tasks::Open;
        }
    }
    // look() must come first, while today_ still names the day that the progress belongs to. A
    // player who started at target 2 on his day 10 is at 2 + 13 - 10 = 5 on day 13; with seven
    // targets it stops at 8.
    void turnDay() {
        look();
        // The day after that of the rewards is the last one that counts.
        today_ = std::min(startDay_ + host_.player().day() - opened_, sum() + 1);
        begin();
    }

    LocalHost& host_;
    std::vector<Day> days_;
    int today_ = 0;
    int startDay_ = 0;
    int opened_;
    bool isClaimed_ = false;
    std::shared_ptr<Tasks> tasks_;
};

const ServerPart<TargetDays> part{{"target.task.ui", &TargetDays::tell},
                                  {"target.task.item", &TargetDays::useCard},
                                  {"target.task.receive", &TargetDays::claim}};

}  // namespace
