// What the game server answers about the daily tasks: each day brings them anew, and another one is recommended.
#include <algorithm>
#include <string>
#include <vector>

#include "CommonLib/Tables.h"
#include "host/HostObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

// Keeps one day's tasks, points and boxes, and answers the requests for the list, for a task's
// reward and for a box. The constructor fills the day through beginDay, which runs again at each
// new day. Claiming a task earns a point, and claimBox measures those points against the
// thresholds of the boxes. The recommended task and the day's own box follow from the day number,
// so both hold until the next day begins.
class DailyTasks {
public:
    explicit DailyTasks(LocalHost& host) : host_(host) {
        tasks_ = Tasks::create(host, [this](const Tasks::Task& task) {
            if (task.state == Tasks::Complete)
                host_.push("push.daily.task.complete", Dictionary{{"id", Value(task.id).integer()}});
        });
        // The tasks must exist by now, because beginDay clears and fills them.
        beginDay();
        host.player().eachDay([this] { beginDay(); });
    }

    Dictionary list() {
        Array tasks;
        for (const Tasks::Task& task : tasks_->all()) {
            tasks.add(Dictionary{{"id", Value(task.id).integer()},
                                 {"state", static_cast<int>(task.state)},
                                 {"num", task.done},
                                 {"type", task.id == recommended_}});
        }
        return {{"dailyTaskList", tasks},
                {"allianceTaskNum", points_},
                {"newDailyTaskBoxRewardId", box_},
                {"newDailyTaskBoxRewardState", boxState_}};
    }

    Value claim(const std::string& id) {
        // A refused claim leaves before the point is counted, so points grow only with claims that
        // went through.
        if (!tasks_->claim(id)) return refusal("daily_task_open");
        ++points_;
        // The recommended task's reward is used as it stands, while a normal one is a list from
        // which forLevel picks.
        const std::string reward =
            id == recommended_ ? field(id, "special_reward") : forLevel(field(id, "normal_reward"));
        return Dictionary{{"award", host_.player().give(reward)}};
    }

    /// The boxes of the points in their order, and the day's own when all tasks are done. It uses the points up.
    Value claimBox() {
        for (const auto& [id, row] : host_.configuration().rows("daily_task_reward")) {
            const int points = row.integer("point");
            // boxState_ holds the highest threshold already paid, so repeated calls climb. With
            // thresholds 3 and 6 and 7 points, the first call pays 3, the second 6, and the third
            // falls through to the day's own box.
            if (points <= boxState_) continue;
            if (points > points_) break;
            boxState_ = points;
            return Dictionary{{"award", host_.player().give(forLevel(row.text("reward")))},
                              {"newDailyTaskBoxRewardState", points}};
        }
        const auto& tasks = tasks_->all();
        // The recommended task may stay unclaimed without holding back the day's box.
        const bool isDone = std::all_of(tasks.begin(), tasks.end(), [&](const Tasks::Task& task) {
            return task.state == Tasks::Claimed || task.id == recommended_;
        });
        if (!isDone || boxState_ == kAllClaimed) return refusal("daily_task_open");
        boxState_ = kAllClaimed;
        points_ = 0;
        return Dictionary{{"award", host_.player().give(field(box_, "reward"))}};
    }

private:
    static constexpr int kAllClaimed = 1;

    std::string field(const std::string& id, std::string_view name) { return host_.configuration().field(id, name); }

    void beginDay() {
        points_ = boxState_ = 0;
        tasks_->clear();
        for (const auto& [id, row] : host_.configuration().group("daily_task_client").dictionary())
            tasks_->add(std::string(id));
        std::vector<std::string> boxes;
        for (const auto& [id, row] : host_.configuration().group("daily_task_box").dictionary()) boxes.emplace_back(id);
        // The day number walks through the choices in turn: of 4 boxes, day 10 takes index 2 and
        // day 11 index 3. Count must not be zero, hence the checks for emptiness before both uses.
        const auto turn = [day = host_.player().day()](std::size_t count) {
            return static_cast<std::size_t>(day) % count;
        };
        if (!tasks_->all().empty()) recommended_ = tasks_->all()[turn(tasks_->all().size())].id;
        if (!boxes.empty()) box_ = boxes[turn(boxes.size())];
    }

    /// Of pairs such as "10;8401|20;8402" the one for the main city's level, else the last.
    static std::string forLevel(const std::string& rewards) {
        const std::string level = HostRef::named("FunBuildController").call<std::string>("getMainCityLv");
        std::string last;
        for (const auto& pair : splitRows(rewards, "|", ";")) {
            // The pair is remembered before its level is compared, so a match returns its own
            // reward. In the example above, level 10 stops at 8401, while level 15 matches nothing
            // and ends with 8402.
            if (pair.size() == 2) last = pair[1];
            if (pair.size() == 2 && pair[0] == level) break;
        }
        return last;
    }

    LocalHost& host_;
    std::shared_ptr<Tasks> tasks_;
    int points_ = 0;
    int boxState_ = 0;
    std::string recommended_, box_;
};

}  // namespace

static const ServerPart<DailyTasks> part{{"daily.task.info", &DailyTasks::list},
                                         {"daily.task.reward", &DailyTasks::claim, "id"},
                                         {"daily.task.box.reward", &DailyTasks::claimBox}};
