// What the game server answers about calling friends back: whoever has a code of six letters and digits returns, and the
// player finds "recall_friend" in his bag. For who returned himself there is a reward for each day ("recall_login1" and
// on), and the tasks of the group `new_recall_quest`, whose items come by letter as soon as they are done.
#include <algorithm>
#include <cctype>
#include <memory>
#include <set>
#include <string>

#include "host/GameClock.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

constexpr const char* kOwnCode = "HW7K2M";
constexpr const char* kOver = "105801";
constexpr int kMostFriends = 5, kLoginDays = 7;

struct Named {
    const char* name;
    const char* alliance;
};
// Friends are given out by position: the first code in the list's count stands for the first
// entry, whatever its letters are. The array must therefore have as many entries as codes can be
// accepted.
constexpr Named kFriends[kMostFriends] = {
    {"Sigrun", "NTH"}, {"Oswin", ""}, {"Grimwald", "HRT"}, {"Ysolde", ""}, {"Bram", "NTH"}};

// Answers the four commands bound in `part` from a small state: the codes used, the day and
// whether its reward is taken. Progress in the tasks leads to `pay`, and so does asking for their
// list. The callbacks made in the constructor hold `this`, so the object must stay at its address
// while they can run.
class FriendRecall {
public:
    explicit FriendRecall(LocalHost& host) : host_(host) {
        const Dictionary info = host.server().beginning().dictionary("newRecallInfo");
        end_ = secondsOf(info["endTime"]);
        tasks_ = Tasks::create(host, [this](const Tasks::Task&) { pay(); });
        // User type "0" is a player who returned himself. For others the task list stays empty, so
        // `pay` finds nothing to send.
        const bool hasReturned = info.text("userType") == "0";
        for (const auto& [id, row] : host.configuration().group("new_recall_quest").dictionary()) {
            if (hasReturned) tasks_->add(std::string(id));
        }
        host.player().eachDay([this] {
            // The day stops at 8, one past the last reward, which `takeToday` reads as nothing
            // left. Without the cap it would go on counting for good.
            day_ = std::min(day_ + 1, kLoginDays + 1);
            isTaken_ = false;
        });
        host.server().addToLogin([this](Dictionary login) {
            // One of the player's accounts has stayed all the time, and calls his friends.
            if (host_.account() == "700000003") login.dictionary("newRecallInfo").set("userType", "1");
        });
    }

    Value tell() const {
        Array days, friends;
        for (int day = 1; day <= kLoginDays; ++day)
            days.add(Dictionary{{"reward", host_.player().rewardsOf(nameOf(day))}});
        for (std::size_t i = 0; i < codes_.size(); ++i) friends.add(record(i));
        return Dictionary{{"code", kOwnCode},       {"curDay", day_},       {"todayGet", isTaken_ ? 1 : 0},
                          {"loginRewardArr", days}, {"inviteArr", friends}, {"maxCount", kMostFriends}};
    }

    // The code is taken by value because it is changed here: "abc123" and "ABC123" must count as
    // the same one.
    Value call(std::string code) {
        if (isOver()) return refusal(kOver);
        const auto upper = [](unsigned char letter) { return static_cast<char>(std::toupper(letter)); };
        std::transform(code.begin(), code.end(), code.begin(), upper);
        constexpr std::size_t kLength = 6;
        // The letters pass as `unsigned char`, since the C character functions are undefined for
        // negative values, which bytes beyond ASCII can have.
        const bool isCode = code.size() == kLength && std::all_of(code.begin(), code.end(), [](unsigned char letter) {
                                return std::isalnum(letter) != 0;
                            });
        if (!isCode || code == kOwnCode) return refusal("recall_no_code");
        // The size is tested first, so a full set is not changed. A failed `insert` means that the
        // code was used before; both cases get the same refusal.
        if (codes_.size() == kMostFriends || !codes_.insert(code).second) return refusal("recall_known_code");
        host_.player().give("recall_friend");
        // The new friend is the one at the old count: the second code makes the size 2 and yields
        // entry 1.
        return record(codes_.size() - 1);
    }

    Value tasks() {
        // Finished tasks are paid before the list is written, so the states told are those after
        // the claim.
        pay();
        Array list;
        for (const Tasks::Task& task : tasks_->all())
            list.add(Dictionary{{"taskId", task.id}, {"state", task.state == Tasks::Open ? 0 : 1}});
        return Dictionary{{"tasks", list}};
    }

    Value takeToday() {
        if (isOver()) return refusal(kOver);
        if (isTaken_ || day_ > kLoginDays) return refusal("recall_taken");
        isTaken_ = true;
        return Dictionary{{"reward", host_.player().give(nameOf(day_))}};
    }

private:
    // The moment of the end itself still belongs to the event.
    bool isOver() const { return host_.worldTime() > end_; }
    static std::string nameOf(int day) { return "recall_login" + std::to_string(day); }
    static Dictionary record(std::size_t i) {
        return {{"name", kFriends[i].name}, {"allianceName", kFriends[i].alliance}};
    }

    void pay() {
        if (isOver()) return;
        // The ids are gathered first, because claiming changes the tasks that the loop would still
        // be walking through.
        std::vector<std::string> done;
        Array rewards;
        for (const Tasks::Task& task : tasks_->all()) {
            if (task.state == Tasks::Complete) done.push_back(task.id);
        }
        for (const std::string& id : done) {
            tasks_->claim(id);
            const auto items = split(host_.configuration().field(id, "item"), ';'),
                       counts = split(host_.configuration().field(id, "num"), ';');
            // Items and counts are paired by position, and the shorter list decides: "a;b" with
            // "2;3;4" gives two of a and three of b.
            for (std::size_t i = 0; i < std::min(items.size(), counts.size()); ++i)
                rewards.add(itemReward(items[i], Value(counts[i]).number()));
        }
        // All tasks paid in one go share one letter; with no rewards none is sent.
        if (!rewards.empty()) giveByLetter(host_, host_.text("9401323"), rewards);
    }

    LocalHost& host_;
    double end_ = 0;
    std::shared_ptr<Tasks> tasks_;
    // One friend is there from the start, so four more codes can be accepted before the limit of
    // five.
    std::set<std::string> codes_{"OLDOAK"};
    int day_ = 3;
    bool isTaken_ = false;
};

const ServerPart<FriendRecall> part{{"newrecall.info", &FriendRecall::tell},
                                    {"newrecall.input.code", &FriendRecall::call, "code"},
                                    {"newrecall.get.tasks", &FriendRecall::tasks},
                                    {"newrecall.login.reward", &FriendRecall::takeToday}};

}  // namespace
