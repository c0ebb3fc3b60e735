// Tasks that move on when the player does what they ask for. Quests, chapters, daily tasks and carnivals are made of them.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

class LocalHost;
struct Deed;

/// What a task asks for stands in its configuration row: "deed" says what is to be done (see Tasks.cpp), "deedId" with
/// which item, building or soldier (any, when empty), and "target" ("maxNum", "value") how often, or up to which level.
class Tasks {
public:
    enum State : int { Open = 0, Complete = 1, Claimed = 2 };
    struct Task {
        std::string id;
        double done = 0;
        double target = 1;
        State state = Open;
        /// What the deed that completed it did beyond the target, for tasks that begin anew.
        double over = 0;
    };
    /// Hears of each task that has moved on by a deed.
    using Moved = std::function<void(const Task& task)>;

    /// Counts for as long as somebody holds it.
    static std::shared_ptr<Tasks> create(LocalHost& host, Moved moved = {});
    explicit Tasks(LocalHost& host) : host_(host) {}

    /// Counts from now on; a level that the player has already reached counts too.
    void add(const std::string& id, State state = Open, double done = 0);
    void remove(const std::string& id);
    void clear() { tasks_.clear(); }
    const Task* find(const std::string& id);
    const std::vector<Task>& all();
    /// True for a complete task whose reward was not claimed before: the caller pays it out.
    bool claim(const std::string& id);

private:
    /// Levels may have been reached before the task, or without a deed.
    void lookAtLevels();
    void count(const Deed& deed);

    LocalHost& host_;
    Moved moved_;
    std::vector<Task> tasks_;
};
