/*
 * Moves tasks on as deeds are reported, and keeps their state. create() registers a listener that
 * hands each deed to count(), which finds the kind of every open task in its configuration row and
 * either adds the deed's count or takes over its level. Tasks about levels are also compared with
 * the player's buildings whenever they are read or claimed. An open task becomes complete at its
 * target, and claim() then marks it as claimed; progress is made in the open state alone.
 */
#include "local/game/Tasks.h"

#include <algorithm>
#include <string_view>

#include "local/Deeds.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Tables.h"

namespace {

/// How configuration names what is to be done.
struct Kind {
    std::string_view name;
    Did did;
    /// Counts the level reached, not how often.
    const char* level = nullptr;
};
// One deed may serve two kinds: "raise" counts how often a building was raised, "level" looks at
// how high.
constexpr Kind kKinds[] = {
    {"buy", Did::BoughtItem},
    {"use", Did::UsedItem},
    {"buyPack", Did::BoughtPack},
    {"spendGold", Did::SpentGold},
    {"spendEnergy", Did::SpentEnergy},
    {"raise", Did::RaisedBuilding},
    {"level", Did::RaisedBuilding, "level"},
    {"stars", Did::GainedStar, "starNum"},
    {"train", Did::Trained},
    {"cure", Did::Cured},
    {"research", Did::Researched},
    {"make", Did::MadeItem},
    {"pray", Did::Prayed},
    {"gather", Did::Gathered},
    {"hunt", Did::Hunted},
    {"login", Did::CameHome},
};

// An unknown name gives null, and such a task stays where it is.
const Kind* kindOf(LocalHost& host, const std::string& task) {
    const std::string name = host.configuration().field(task, "deed");
    const auto found =
        std::find_if(std::begin(kKinds), std::end(kKinds), [&](const Kind& kind) { return kind.name == name; });
    return found == std::end(kKinds) ? nullptr : found;
}

/// The highest level, or the most stars, that a building of this type has.
double reached(LocalHost& host, const std::string& type, const char* field) {
    // A building's id divided by this gives its type: 400012 belongs to type 400.
    constexpr int kBuildingsOfType = 1000;
    double highest = 0;
    for (const auto& [id, building] : host.object("GlobalData")->data.dictionary("imperialInfo").records()) {
        if (std::to_string(Value(id).integer() / kBuildingsOfType) == type)
            highest = std::max(highest, building.number(field));
    }
    return highest;
}

/// Each kind of task has its own name for it.
double targetOf(LocalHost& host, const std::string& task) {
    for (const char* name : {"target", "maxNum", "value"}) {
        const double target = Value(host.configuration().field(task, name)).number();
        if (target > 0) return target;
    }
    // A row without a positive number asks for one.
    return 1;
}

void moveTo(Tasks::Task& task, double done) {
    // Progress neither falls back nor passes the target: from 3 of 5, a 2 leaves 3, and a 9 gives
    // 5 and completes the task.
    task.done = std::min(std::max(task.done, done), task.target);
    if (task.done >= task.target) task.state = Tasks::Complete;
}

}  // namespace

std::shared_ptr<Tasks> Tasks::create(LocalHost& host, Moved moved) {
    auto tasks = std::make_shared<Tasks>(host);
    tasks->moved_ = std::move(moved);
    // A shared pointer here would keep the tasks alive for as long as the listener exists. The one
    // locked below holds them until count() is done, even if a callback lets go of the last other
    // owner.
    host.deeds().listen([held = std::weak_ptr(tasks)](const Deed& deed) {
        if (const auto tasks = held.lock()) tasks->count(deed);
    });
    return tasks;
}

void Tasks::add(const std::string& id, State state, double done) {
    // Adding a task again starts it over instead of keeping two with one id.
    remove(id);
    Task task{id, done, targetOf(host_, id), state};
    if (state != Open) task.done = task.target;
    tasks_.push_back(std::move(task));
}

void Tasks::lookAtLevels() {
    for (Task& task : tasks_) {
        const Kind* kind = task.state == Open ? kindOf(host_, task.id) : nullptr;
        // This way doesn't call moved_; the change shows in what the caller reads next.
        if (kind && kind->level)
            moveTo(task, reached(host_, host_.configuration().field(task.id, "deedId"), kind->level));
    }
}

const std::vector<Tasks::Task>& Tasks::all() {
    lookAtLevels();
    return tasks_;
}

void Tasks::remove(const std::string& id) {
    std::erase_if(tasks_, [&](const Task& task) { return task.id == id; });
}

const Tasks::Task* Tasks::find(const std::string& id) {
    lookAtLevels();
    const auto found = std::find_if(tasks_.begin(), tasks_.end(), [&](const Task& task) { return task.id == id; });
    // The pointer leads into tasks_ and holds until tasks are added or removed.
    return found == tasks_.end() ? nullptr : &*found;
}

bool Tasks::claim(const std::string& id) {
    // Lets a level that was reached without a deed be claimed at once.
    lookAtLevels();
    const auto found = std::find_if(tasks_.begin(), tasks_.end(), [&](const Task& task) { return task.id == id; });
    if (found == tasks_.end() || found->state != Complete) return false;
    found->state = Claimed;
    return true;
}

void Tasks::count(const Deed& deed) {
    std::vector<Task> moved;
    for (Task& task : tasks_) {
        const Kind* kind = task.state == Open ? kindOf(host_, task.id) : nullptr;
        if (!kind || kind->did != deed.did) continue;
        const std::string id = host_.configuration().field(task.id, "deedId");
        if (!id.empty() && id != deed.id) continue;
        // Worked out before moveTo() cuts done down to the target: 4 done and 3 more, of 5, leave
        // 2 over.
        if (!kind->level) task.over = std::max(0.0, task.done + deed.count - task.target);
        moveTo(task, kind->level ? deed.level : task.done + deed.count);
        moved.push_back(task);
    }
    // A listener may add and remove tasks.
    for (const Task& task : moved) {
        if (moved_) moved_(task);
    }
}
