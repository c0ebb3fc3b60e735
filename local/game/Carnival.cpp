// What the game server answers about the newcomers' carnival: tasks for each of its days, and a reward for all of them.
#include <algorithm>
#include <cmath>
#include <string>

#include "CommonLib/Tables.h"
#include "host/GameClock.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

constexpr int kDays = 7;
constexpr const char* kFinalReward =
    "goods,200203,5|goods,200101,10|goods,200111,10|goods,200400,2|goods,200510,1|goods,200380,3";

// Keeps the tasks in one list that grows as days begin; their days and rewards stay in the
// configuration and are looked up by task id. Score and final status are counted from the task
// states each time, and only the claim of the final reward has a flag of its own.
class Carnival {
public:
    explicit Carnival(LocalHost& host)
        : host_(host), end_(host.worldTime() + host.server().canned("newplayercarnival.get").number("leftTime")) {
        tasks_ = Tasks::create(host, [this](const Tasks::Task& task) {
            host_.push("push.carnival.update", Dictionary{{"updateTasks", Array{entry(task)}},
                                                          {"finalScore", score()},
                                                          {"finalStatus", finalStatus()}});
        });
        whenOver(
            host, [this] { return end_; }, [this] { end(); });
        // beginDays adds the tasks of the days up to today, and the loop below adds those of
        // earlier days again, now with a state. So the loop has to come second, and add has to
        // accept an id it already holds.
        const int today = day();
        beginDays();
        // Who has just come has done nothing yet.
        if (today == 1) return;
        for (const auto& [id, task] : rows().records()) {
            if (task.integer("day") >= today) continue;
            // Of the days before, a few tasks are still open.
            const double begun = task.number("begun", -1);
            // A row without "begun" counts as claimed. Otherwise that is the progress: with a
            // value of 5, 3 leaves the task open and 5 makes it complete but unclaimed.
            if (begun < 0) tasks_->add(std::string(id), Tasks::Claimed);
            else tasks_->add(std::string(id), begun < task.number("value") ? Tasks::Open : Tasks::Complete, begun);
        }
    }

    Dictionary data() {
        beginDays();
        Array days;
        // Each day up to the latest begun gets an array, even an empty one, so that the place in
        // the list is the day's number.
        for (int day = 0; day <= begunDays_; ++day) {
            Array tasks;
            for (const Tasks::Task& task : tasks_->all()) {
                if (Value(field(task.id, "day")).integer() == day) tasks.add(entry(task));
            }
            days.add(tasks);
        }
        return {{"dayTasks", days},
                {"finalScore", score()},
                {"finalStatus", finalStatus()},
                {"finalReward", kFinalReward},
                {"leftTime", std::max(0.0, end_ - host_.worldTime()) * 1000},
                {"regDay", day()}};
    }

    Value claim(const std::string& id) {
        if (!tasks_->claim(id)) return refusal("carnival_task_open");
        return Dictionary{{"award", give(field(id, "rewards"))}};
    }

    Value claimFinal() {
        if (finalStatus() != kReached) return refusal("601157");
        // Set before the reply is built, so that the status in it already says claimed. A second
        // request then fails the check above.
        isFinalClaimed_ = true;
        return Dictionary{{"award", give(kFinalReward)}, {"finalStatus", finalStatus()}};
    }

private:
    enum FinalState { kOpen = 1, kReached = 2, kClaimed = 3 };

    Dictionary rows() { return host_.configuration().group("carnival").dictionary(); }
    std::string field(const std::string& id, std::string_view name) { return host_.configuration().field(id, name); }
    int day() const {
        // Counted back from the end: with 6.5 days left this is 7 - 6 = 1, with half a day left 7
        // - 0 = 7. After the end the floor turns negative, and min keeps the result at 7.
        return std::min(kDays, kDays - static_cast<int>(std::floor((end_ - host_.worldTime()) / SEC_OF_DAY)));
    }

    /// A day's tasks count from its morning on.
    void beginDays() {
        for (const auto& [id, row] : rows().records()) {
            const int of = row.integer("day");
            // Takes just the days since the last call: with begunDays_ at 2 and today the 4th, the
            // rows of days 3 and 4. begunDays_ may move on only after the loop, or nothing would
            // be added.
            if (of > begunDays_ && of <= day()) tasks_->add(std::string(id));
        }
        begunDays_ = day();
    }

    Dictionary entry(const Tasks::Task& task) {
        enum { kUntouched, kBegun, kComplete, kTaken };
        const int open = task.done > 0 ? kBegun : kUntouched;
        const int status = task.state == Tasks::Claimed ? kTaken : task.state == Tasks::Complete ? kComplete : open;
        return {{"taskId", task.id},
                {"current", task.done},
                {"status", status},
                {"rewards", field(task.id, "rewards")},
                {"order", Value(field(task.id, "order")).integer()}};
    }

    /// The share of all the carnival's tasks that are done, in percent.
    int score() {
        const auto& tasks = tasks_->all();
        const auto done = std::count_if(tasks.begin(), tasks.end(),
                                        [](const Tasks::Task& task) { return task.state != Tasks::Open; });
        // Divides by all rows, also those of days not yet begun, so the final reward can't be
        // reached early. The cast cuts off: 69 of 70 gives 98. The max keeps an empty group from
        // dividing by zero.
        return static_cast<int>(100 * done / std::max<std::int64_t>(1, static_cast<std::int64_t>(rows().size())));
    }
    int finalStatus() { return isFinalClaimed_ ? kClaimed : score() >= 100 ? kReached : kOpen; }

    /// What was earned and not claimed comes by letter.
    void end() {
        Array earned;
        // Goes over a copy, because claim works on the same tasks while the loop runs. Only those
        // that claim accepts bring their rewards.
        for (const Tasks::Task& task : std::vector(tasks_->all())) {
            if (tasks_->claim(task.id)) addItems(earned, field(task.id, "rewards"));
        }
        if (finalStatus() == kReached) addItems(earned, kFinalReward);
        isFinalClaimed_ = true;
        if (!earned.empty()) giveByLetter(host_, host_.text("601150"), earned);
    }

    static void addItems(Array& items, const std::string& rewards) {
        for (const auto& parts : splitRows(rewards, "|", ",")) {
            // In goods,200203,5 the second part is the item and the third the count. An entry with
            // another number of parts is passed over.
            if (parts.size() == 3) items.add(itemReward(parts[1], Value(parts[2]).number()));
        }
    }
    Array give(const std::string& rewards) {
        Array items;
        addItems(items, rewards);
        return host_.player().give(items);
    }

    LocalHost& host_;
    std::shared_ptr<Tasks> tasks_;
    double end_;
    // Starts below 0, so that the first beginDays would also take rows of day 0.
    int begunDays_ = -1;
    bool isFinalClaimed_ = false;
};

}  // namespace

static const ServerPart<Carnival> part{{"newplayercarnival.get", &Carnival::data},
                                       {"newplayercarnival.receive", &Carnival::claim, "taskId"},
                                       {"newplayercarnival.receiveFinal", &Carnival::claimFinal}};
