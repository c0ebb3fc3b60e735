// What the game server answers about the event for players who return: seven daily rewards ("return_day1" and on), and the
// tasks of the group `recall_task` with a bonus ("return_bonus") once enough of them are claimed.
#include <memory>
#include <string>

#include "host/GameClock.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

// Answers four requests about a returning player's event: one daily reward per day up to the
// seventh, and tasks whose claims together bring one bonus. The constructor takes the starting
// point from the login data and the canned replies; after that the progress is kept in this
// object. Once end_ has passed both claims are refused, and end sends what was completed but not
// claimed in a single letter. claimTask and end count through the same isEnoughNow, so the bonus
// comes once, however the claims are divided between them.
constexpr int kRewards = 7;
constexpr const char* kActivity = "57150";
constexpr const char* kOver = "105801";

class Returning {
public:
    // Members are initialised in the order of their declaration, and lastClaim_ is worked out from
    // opened_, so opened_ must stay declared before it.
    explicit Returning(LocalHost& host)
        : host_(host),
          opened_(host.worldTime()),
          end_(secondsOf(host.server().beginning()["RegRec_endTime"])),
          lastClaim_(opened_ - 1.1 * SEC_OF_DAY),
          claimed_(host.server().canned("region.recall.open.ui").integer("receive_num")),
          tasks_(Tasks::create(host)) {
        const Dictionary begun = host.server().canned("recall.task.ui").dictionary("begun");
        for (const auto& [id, row] : host.configuration().rows("recall_task")) {
            const std::string task(id);
            const double done = begun.number(id);
            // A task that already reached its value starts as complete: with a value of 5,
            // progress of 4 is open and 5 can be claimed.
            tasks_->add(task, done < row.number("value") ? Tasks::Open : Tasks::Complete, done);
        }
        // The function reads lastClaim_ at each login, so a claim made in between is told
        // correctly, in milliseconds.
        host.server().addToLogin([this](Dictionary login) { login.set("RegRec_lastReceiveTime", lastClaim_ * 1000); });
        whenOver(host, kActivity, [this] { end(); });
    }

    Value days() const {
        Array rewards;
        for (int day = 1; day <= kRewards; ++day) rewards.add(host_.player().rewardsOf(nameOf(day)));
        return Dictionary{{"reward", rewards}, {"receive_num", claimed_}};
    }

    Value claimDay() {
        if (isOver()) return refusal(kOver);
        const Player& player = host_.player();
        // Refuses a second claim on the same day of the player's calendar, and any claim after the
        // seventh. Nothing has been changed at this point.
        if (claimed_ == kRewards || player.dayOf(lastClaim_) == player.day()) return refusal("recall_taken");
        lastClaim_ = host_.worldTime();
        // The count goes up before the name is made: after two claims this gives "return_day3".
        return Dictionary{{"reward", host_.player().give(nameOf(++claimed_))}};
    }

    Value tasks() const {
        Array list;
        for (const Tasks::Task& task : tasks_->all()) {
            list.add(Dictionary{{"taskid", task.id},
                                {"num", task.done},
                                {"target_num", task.target},
                                {"receive", task.state == Tasks::Claimed ? 1 : 0},
                                {"reward", host_.player().rewardsOf(rewardOf(task.id))}});
        }
        return Dictionary{{"opentime", opened_ * 1000}, {"targetList", list}};
    }

    Value claimTask(const std::string& id) {
        if (isOver()) return refusal(kOver);
        // The claim comes first, since it is what keeps a task from being paid twice; if it fails,
        // nothing is given or counted.
        if (!tasks_->claim(id)) return refusal("carnival_task_open");
        Dictionary reply{{"id", id}, {"reward", host_.player().give(rewardOf(id))}};
        if (isEnoughNow()) reply.set("receive_reward", host_.player().give("return_bonus"));
        return reply;
    }

    /// What was earned and not claimed comes by letter.
    void end() {
        Array rewards;
        const auto add = [&](const std::string& name) {
            for (const Value& reward : host_.player().rewardsOf(name)) rewards.add(reward);
        };
        // The list is copied because claim works on the same tasks while the loop runs. Tasks that
        // cannot be claimed are passed over, and with none left to pay no letter is written.
        for (const Tasks::Task& task : std::vector(tasks_->all())) {
            if (!tasks_->claim(task.id)) continue;
            add(rewardOf(task.id));
            if (isEnoughNow()) add("return_bonus");
        }
        if (!rewards.empty()) giveByLetter(host_, host_.text("event_return"), rewards);
    }

private:
    static std::string nameOf(int day) { return "return_day" + std::to_string(day); }
    std::string rewardOf(const std::string& task) const { return host_.configuration().field(task, "rewards"); }
    bool isOver() const { return host_.worldTime() >= end_; }
    /// Another task was claimed: the one that brings the bonus.
    bool isEnoughNow() { return ++claimedTasks_ == Value(host_.configuration().field(kActivity, "gear1")).integer(); }

    LocalHost& host_;
    double opened_;
    double end_;
    // Starts 1.1 days before the opening, which is an earlier day at whatever hour the game
    // begins, so the first reward can be claimed at once. An opening at 10:00 gives 7:36 on the
    // day before.
    double lastClaim_;
    /// Days that the player took before the game began.
    int claimed_;
    // Raised by isEnoughNow, which must therefore be called exactly once for each successful
    // claim. The bonus needs an exact match: with a gear1 of 3 the third claim brings it and the
    // fourth does not.
    int claimedTasks_ = 0;
    std::shared_ptr<Tasks> tasks_;
};

const ServerPart<Returning> part{{"region.recall.open.ui", &Returning::days},
                                 {"region.recall.receive", &Returning::claimDay},
                                 {"recall.task.ui", &Returning::tasks},
                                 {"recall.task.receive", &Returning::claimTask, "id"}};

}  // namespace
