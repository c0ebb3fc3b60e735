// `DailyActiveController`: the day's tasks are rows of the configuration group `daily_active`, the player's deeds move them
// on, and the boxes of `daily_active_box` open at so many points.
#include "host/DailyActiveController.h"

#include <algorithm>
#include <set>
#include <utility>

#include "engine/Sprite.h"
#include "host/DayEnd.h"
#include "host/KeyValueStore.h"
#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

// Keeps the day's tasks and their reward boxes, and shows them to the game as the properties in
// data. A deed moves a task, moved() calls refresh(), and this rebuilds the task records, their
// order and the points, from which refreshBoxes() derives the state of each box. What cannot be
// derived again is kept in members: the boxes taken, the ends not yet shown and the points last
// seen. Each new day begin() sends out unopened boxes and starts over. Calls and property reads
// pass through look(), which takes over earlier progress once.
class DailyActive : public LocalObject {
public:
    explicit DailyActive(LocalHost& host) : LocalObject("DailyActiveController"), host_(host) {
        for (const char* look : {"getActivePoints", "getTotalPoint", "getHaveGetBoxNum"}) data.set(look, 0);
        data.set("getSortItemArr", Array());
        data.set("m_itemInfo", Dictionary());
        data.set("m_boxInfo", Dictionary());
        data.set("canGetReward", false);
        data.set("getHasInit", host.hasSampleData());
        offer("getPreActPoint", [this] { return seen_; });
        order("setPreActPoint", [this](int points) { seen_ = points; });
        order("getDataFormServer", [this] { later([this] { tellAll(); }); });
        // By then the new day has begun, whoever looks.
        order("resetAllData", [this] { later([this] { tellAll(); }); });
        offer("getTomorrowTime", &GlobalData::endOfDay);
        order("getBoxReward", &DailyActive::openBox);
        order("goActTarget", [this](const std::string& id) {
            host_.fireEvent("jumpToTarget", Dictionary{{"goType", field(id, "gotype")}, {"goItemId", field(id, "go")}});
        });
        // Without sample data tasks_ stays null. The operations above still exist then, but
        // refresh() returns at once and the empty defaults remain.
        if (!host.hasSampleData()) return;
        host.player().eachDay([this] { begin(); });
        tasks_ = Tasks::create(host, [this](const Tasks::Task& task) { moved(task); });
        addTasks();
    }

    /// First asked when the player's data is there.
    Value call(std::string_view operation, std::span<const Value> arguments) override {
        look();
        return LocalObject::call(operation, arguments);
    }
    Value getProperty(std::string_view name) override {
        look();
        return LocalObject::getProperty(name);
    }

private:
    void look() {
        // The flag is set before the work, so progress is taken over once, and a call that comes
        // back here during refresh() goes straight through.
        if (std::exchange(isKnown_, true) || !tasks_) return;
        for (const auto& [id, done] : data.dictionary("doneBefore")) {
            // Only amounts are kept in doneBefore, so the state is worked out anew: 3 of 3 is
            // complete, 2 of 3 is open.
            const bool isDone = done.number() >= Value(field(id, "target")).number();
            tasks_->add(id, isDone ? Tasks::Complete : Tasks::Open, done.number());
        }
        refresh();
    }
    std::string field(const std::string& id, std::string_view name) const {
        return host_.configuration().field(id, name);
    }
    Dictionary rows() const { return host_.configuration().group("daily_active").dictionary(); }

    void later(std::function<void()> answer) { host_.answerLater(std::move(answer)); }

    void addTasks() {
        tasks_->clear();
        for (const auto& [id, row] : rows()) tasks_->add(id);
    }

    /// Nobody loses a chest that he has earned.
    void sendUnopened() {
        Array rewards;
        for (const auto& [number, box] : data.dictionary("m_boxInfo").records()) {
            if (box.integer("state") != BOX_COMPLETE) continue;
            for (const Value& reward : box.array("reward")) rewards.add(reward);
        }
        // All boxes go into one letter, and a day without earned boxes sends none.
        if (!rewards.empty()) giveByLetter(host_, host_.text("host_daily_box_letter"), rewards);
    }

    void begin() {
        // Must come first, since it reads the box states of the day that ended and tellAll()
        // overwrites them. The sets are emptied before tellAll() too, or yesterday's boxes would
        // still show as taken. The deed is told last, so that it counts for the new tasks.
        sendUnopened();
        if (tasks_) addTasks();
        taken_.clear();
        finished_.clear();
        seen_ = 0;
        tellAll();
        // Whoever plays is in the city.
        host_.deeds().tell({Did::CameHome});
    }

    void moved(const Tasks::Task& task) {
        // Noted before refresh(), which uses the entry up to mark the task as new.
        if (task.state == Tasks::Complete) finished_.insert(task.id);
        // Copied because refresh() recounts openable_; the hint appears only when the number has
        // grown, not at each step of a task.
        const auto openable = openable_;
        refresh();
        if (openable_ > openable && KeyValueStore::boolean("ISetting_DailyActiveBoxTip", true))
            host_.hint(host_.text("host_daily_box_tip"));
        host_.postNotification(DAILYQEUST_INIT);
        host_.postNotification(DAILYQEUST_BOX_INIT);
    }

    void tellAll() {
        data.set("getHasInit", true);
        refresh();
        host_.postNotification(DAILYQEUST_INIT);
        host_.postNotification(DAILYQEUST_BOX_INIT);
    }

    void refresh() {
        if (!tasks_) return;
        int points = 0;
        std::vector<std::pair<int, std::string>> order;
        const int castle = HostRef::named("FunBuildController").call<int>("getMainCityLv");
        for (const Tasks::Task& task : tasks_->all()) {
            const Dictionary row = host_.configuration().row(task.id);
            const int unlockLevel = row.integer("unlockLevel"), point = row.integer("point");
            const bool isLocked = castle < unlockLevel, isDone = task.state != Tasks::Open;
            Dictionary info = data.dictionary("m_itemInfo").dictionary(task.id);
            // Despite its name, "unlock" is true while the task is locked. The old value is read
            // before the loop below replaces it, so that the animation is asked for only when the
            // lock falls away.
            const bool wasLocked = info.boolean("unlock");
            const int times = static_cast<int>(task.done);
            for (const auto& [name, value] :
                 std::initializer_list<std::pair<const char*, Value>>{{"name", host_.text(row.text("name"))},
                                                                      {"desc", row["desc"]},
                                                                      {"target", row["goal"]},
                                                                      {"desc2", row["desc2"]},
                                                                      {"totalTimes", static_cast<int>(task.target)},
                                                                      {"totalNum", row["totalNum"]},
                                                                      {"times", times},
                                                                      {"point", point},
                                                                      {"icon", row["icon"]},
                                                                      {"unlock", isLocked},
                                                                      {"unlockLevel", unlockLevel},
                                                                      {"hasComplete", isDone}}) {
                info.set(name, value);
            }
            if (wasLocked && !isLocked) info.set("playAni", true);
            // Taking the id out of the set means that one completion raises the mark once, however
            // often refresh() runs.
            if (finished_.erase(task.id) > 0) info.set("isNew", true);
            data.dictionary("m_itemInfo").set(task.id, info);
            // Each repetition pays, not only the finished task: 2 of 3 times at 10 points already
            // give 20.
            points += times * point;
            // Open tasks come first, then locked ones, then finished ones. The stable sort keeps
            // the order of the tasks within each group.
            order.emplace_back(isDone ? 2 : isLocked ? 1 : 0, task.id);
        }
        std::stable_sort(order.begin(), order.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
        Array sorted;
        for (const auto& [rank, id] : order) sorted.add(id);
        data.set("getSortItemArr", sorted);
        data.set("getActivePoints", points);
        refreshBoxes(points);
    }

    void refreshBoxes(int points) {
        Dictionary boxes;
        int full = 0;
        openable_ = 0;
        for (const auto& [id, row] : host_.configuration().rows("daily_active_box")) {
            const std::string number = row.text("box");
            const int needed = row.integer("point");
            // A taken box stays taken whatever the points say. With 60 points, an untaken box at
            // 40 is complete and one at 80 is not.
            const BoxState state = taken_.contains(number) ? BOX_GET_REWARD
                                   : points >= needed      ? BOX_COMPLETE
                                                           : BOX_UN_COMPLETE;
            boxes.set(number, Dictionary{{"state", state},
                                         {"point", needed},
                                         {"reward", host_.player().rewardsOf(row.text("reward"))}});
            // The total is the highest threshold of a box, not the sum of what the tasks can
            // bring.
            full = std::max(full, needed);
            openable_ += state == BOX_COMPLETE;
        }
        data.set("m_boxInfo", boxes);
        data.set("getTotalPoint", full);
        data.set("getHaveGetBoxNum", static_cast<int>(taken_.size()));
        data.set("canGetReward", openable_ > 0);
    }

    void openBox(const std::string& number) {
        const Dictionary box = data.dictionary("m_boxInfo").dictionary(number);
        Array award;
        // The box is recorded as taken only if it is complete. Its shown state changes only with
        // the later refresh(), so a second request before then still finds it complete; the
        // insertion fails then and nothing is given twice.
        if (box.integer("state") == BOX_COMPLETE && taken_.insert(number).second)
            award = host_.player().give(box.array("reward"));
        later([this, award] {
            if (!award.empty()) host_.hint(HostRef::named("RewardController").call<std::string>("retReward", award));
            refresh();
            host_.postNotification(DAILYQEUST_BOX_INIT);
        });
    }

    LocalHost& host_;
    std::shared_ptr<Tasks> tasks_;
    /// Numbers of the boxes that were opened today, and tasks whose end nobody has seen.
    std::set<std::string> taken_, finished_;
    // The points that the display last reported through setPreActPoint; a new day sets them back
    // to zero.
    int seen_ = 0;
    int openable_ = 0;
    bool isKnown_ = false;
};

}  // namespace

static void addDailyActive(LocalHost& host) {
    host.add(std::make_shared<DailyActive>(host));

    auto locks = std::make_shared<LocalObject>("ZKDailyActiveNode");
    locks->offer("create", [] { return Sprite::create("icon_lock.png"); });
    locks->offer(
        "setSpineState", [](const NodePtr& lock, const Value&, const Value&, const Value&, const Value& ended) {
            constexpr float kSeconds = 0.8f;
            // The lock waits 0.4 seconds, then grows and fades together for 0.8, so the callback
            // comes after 1.2 seconds. It is captured by value because the animation outlasts this
            // call.
            lock->runAction(
                actions::sequence({actions::delay(kSeconds / 2),
                                   actions::spawn({actions::scaleTo(kSeconds, 1.8f), actions::fadeOut(kSeconds)}),
                                   actions::call([ended] { ended(); })}));
        });
    host.add(locks);
}

static const LocalPart part(addDailyActive);
