// What the game server knows of the anniversary feast: one week opens after the other, each with the tasks of the group
// `3th_anniversary` that name it. Their steps count what the player does while their week goes on, and bring the points
// that open the week's boxes.
#include <algorithm>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "host/GameClock.h"
#include "local/Events.h"
#include "local/GivenRewards.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

// Runs a feast of several weeks, of which the last one opened is the present one. Tasks counts
// what the player does, look copies that progress into the present week, and score turns finished
// steps into the points that open boxes. When a week is due to end, endWeek sends its unopened
// rewards before openWeek clears the counters for the next. Progress must therefore be copied
// before it is shown, judged or cleared.
constexpr const char* kEvent = "57192";
// Fixes how many marks tell sends for each week, whatever the configuration lists.
constexpr int kBoxes = 5;
/// The feast is in its second week.
constexpr double kWeek = 7 * SEC_OF_DAY, kRunning = 8 * SEC_OF_DAY;

class AnniversaryFeast {
public:
    explicit AnniversaryFeast(LocalHost& host)
        : host_(host),
          start_(host.worldTime() - kRunning),
          begun_(host.server().canned("third.anniversary")),
          tasks_(Tasks::create(host)) {
        for (const auto& [id, row] : host.configuration().group("anniversary_week").dictionary()) ids_.emplace_back(id);
        openWeek();
        // Marked before turnWeek closes the first week, or endWeek would send the rewards of these
        // boxes again. It needs the week that openWeek has just added.
        for (const Value& box : begun_.array("opened")) weeks_.back().opened.insert(box.integer());
        turnWeek();
        host.player().eachDay([this] { turnWeek(); });
        whenOver(host, kEvent, [this] { endWeek(); });
    }

    Value tell() {
        look();
        Array weeks;
        for (const Week& week : weeks_) {
            Array taken, tasks;
            // Boxes count from 1: with 1 and 3 opened the list reads 1, 0, 1, 0, 0.
            for (int box = 1; box <= kBoxes; ++box) taken.add(week.opened.contains(box) ? 1 : 0);
            for (const Main& main : week.tasks) {
                Array steps;
                for (const Tasks::Task& step : main.steps)
                    steps.add(
                        Dictionary{{"task_id", step.id}, {"task_score", step.done}, {"task_score_max", step.target}});
                tasks.add(Dictionary{{"master_task_id", main.id}, {"task_array", steps}});
            }
            weeks.add(Dictionary{
                {"week_id", week.id}, {"box_score", score(week)}, {"box_already_taken", taken}, {"task_data", tasks}});
        }
        return Dictionary{{"cake_already_taken", isCakeTaken_ ? 1 : 0}, {"anniversary_array", weeks}};
    }

    Value takeCake(const std::string& item) {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        if (isCakeTaken_) return refusal("feast_cake_taken");
        for (Main& main : weeks_.back().tasks) {
            for (Tasks::Task& step : main.steps) {
                // The step that asks for this item is the one whose param names it; an item that
                // no step of the present week names is refused.
                if (host_.configuration().field(step.id, "param") != item) continue;
                isCakeTaken_ = true;
                // Set in the week's own copy and not in the counters. It lasts, because look only
                // ever raises a step.
                step.done = step.target;
                tellGiven(host_, host_.player().give({itemReward(item, 1)}));
                return Dictionary{{"itemId", item}};
            }
        }
        return refusal();
    }

    Value openBox(int number) {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        // Brings in the latest progress, which may have just earned the box.
        look();
        Week& week = weeks_.back();
        for (const Box& box : reached(week)) {
            if (box.number != number) continue;
            // Marked before the reward is given, so that asking again finds the box no longer
            // among the reached ones.
            week.opened.insert(box.number);
            tellGiven(host_, host_.player().give(box.reward));
            return Dictionary{{"success", 1}};
        }
        return refusal("feast_box_closed");
    }

    /// What was earned and not opened comes by letter.
    void endWeek() {
        look();
        if (weeks_.empty()) return;
        Array rewards;
        for (const Box& box : reached(weeks_.back())) {
            // Marked here too: the end of the feast and the turn of a week both come through here,
            // and a box must not be paid twice.
            weeks_.back().opened.insert(box.number);
            // Only looks up what the box holds; the letter gives it.
            for (const Value& reward : host_.player().rewardsOf(box.reward)) rewards.add(reward);
        }
        if (!rewards.empty()) giveByLetter(host_, host_.text("event_anniversary"), rewards);
    }

private:
    struct Main {
        std::string id;
        // Copies of the counted tasks, so a past week keeps its progress after the counters are
        // cleared.
        std::vector<Tasks::Task> steps;
    };
    struct Week {
        std::string id;
        std::vector<Main> tasks;
        // Numbers of the boxes already paid, by hand or by letter.
        std::set<int> opened = {};
    };
    struct Box {
        int number;
        std::string reward;
    };

    /// The boxes that can be opened now.
    std::vector<Box> reached(const Week& week) const {
        std::vector<Box> boxes;
        double needed = 0;
        int number = 0;
        for (const std::string& entry : split(host_.configuration().field(week.id, "score_reward"), '|')) {
            const auto fields = split(entry, ';');
            if (fields.size() != 2) break;
            // Each entry adds to the ones before it: for "10;a|20;b|30;c" the boxes need 10, 30
            // and 60 points, so a score of 35 reaches the first two. An entry without exactly two
            // fields ends the list.
            needed += Value(fields[0]).number();
            ++number;
            if (score(week) >= needed && !week.opened.contains(number)) boxes.push_back({number, fields[1]});
        }
        return boxes;
    }

    double score(const Week& week) const {
        double score = 0;
        for (const Main& main : week.tasks) {
            for (const Tasks::Task& step : main.steps) {
                // A step brings its points only when it is complete; half of it brings none.
                if (step.done >= step.target) score += Value(host_.configuration().field(step.id, "points")).number();
            }
        }
        return score;
    }

    /// Only the present week counts what the player does.
    void look() {
        if (weeks_.empty()) return;
        for (Main& main : weeks_.back().tasks) {
            for (Tasks::Task& step : main.steps) {
                // Takes over a count only if it is higher, which keeps the step that takeCake
                // finished.
                if (const Tasks::Task* counted = tasks_->find(step.id); counted && counted->done > step.done)
                    step.done = counted->done;
            }
        }
    }

    void turnWeek() {
        // The fraction is cut off: 8 days over 7 give 1, plus 1 makes two weeks due, and the third
        // is due on day 14.
        const auto due = static_cast<std::size_t>((host_.worldTime() - start_) / kWeek) + 1;
        // Catches up when several weeks have passed, and stops at the last configured one, which
        // then stays open.
        while (weeks_.size() < std::min(due, ids_.size())) {
            endWeek();
            openWeek();
        }
    }

    void openWeek() {
        // Saves the old week's progress while the counters still hold it; they are cleared a few
        // lines below.
        look();
        // The number of weeks opened so far is the index of the next, so there must be an id left.
        Week week{ids_[weeks_.size()], {}};
        tasks_->clear();
        const Dictionary rows = host_.configuration().group("3th_anniversary").dictionary();
        for (const auto& [id, value] : rows.records()) {
            if (value.text("week") == week.id) week.tasks.push_back({std::string(id), {}});
        }
        for (Main& main : week.tasks) {
            // A second pass over the same rows, as steps name their main task and the main tasks
            // must be known first.
            for (const auto& [id, value] : rows.records()) {
                if (value.text("main") != main.id) continue;
                tasks_->add(std::string(id), Tasks::Open, begun_.dictionary("steps").number(id));
                // Copied after it was added, so that it starts with the target and progress that
                // Tasks gave it.
                main.steps.push_back(*tasks_->find(std::string(id)));
            }
        }
        weeks_.push_back(std::move(week));
    }

    LocalHost& host_;
    double start_;
    /// What the player had done before the game began.
    Dictionary begun_;
    std::vector<std::string> ids_;
    std::vector<Week> weeks_;
    std::shared_ptr<Tasks> tasks_;
    // Belongs to the whole feast and not to a week: there is one cake.
    bool isCakeTaken_ = false;
};

const ServerPart<AnniversaryFeast> part{{"third.anniversary", &AnniversaryFeast::tell},
                                        {"item.askFor", &AnniversaryFeast::takeCake, "itemId"},
                                        {"third.anniversary.reward", &AnniversaryFeast::openBox, "boxIdx"}};

}  // namespace
