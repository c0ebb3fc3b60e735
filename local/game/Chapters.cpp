// What the game server answers about the story chapters. Each chapter's tasks are the rows of `story_task` in its "section".
#include <string>

#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

// Holds one chapter at a time: tasks_ has its single tasks, whole_ the id of the row that stands
// for all of it. Claiming that row pays out and moves on to the next section, for which begin
// replaces both.
class Chapters {
public:
    explicit Chapters(LocalHost& host) : host_(host) {
        tasks_ = Tasks::create(host, [this](const Tasks::Task& task) {
            if (task.state != Tasks::Complete) return;
            host_.push("push.story.task.complete", Dictionary{{"id", Value(task.id).integer()}, {"state", 1}});
        });
        begin(1);
    }

    Dictionary list() {
        Array tasks;
        if (!whole_.empty()) tasks.add(Dictionary{{"id", Value(whole_).integer()}, {"type", 1}, {"state", 0}});
        for (const Tasks::Task& task : tasks_->all()) {
            tasks.add(
                Dictionary{{"id", Value(task.id).integer()}, {"type", 0}, {"state", static_cast<int>(task.state)}});
        }
        return {{"section", section_}, {"storyTaskList", tasks}};
    }

    Value claim(const std::string& id) {
        if (id != whole_ && !tasks_->claim(id)) return refusal("chapter_task_open");
        if (id != whole_) return Dictionary{{"award", host_.player().give(host_.configuration().field(id, "reward"))}};
        // Looks through the tasks before anything is given, so a refused claim leaves the chapter
        // as it was.
        for (const Tasks::Task& task : tasks_->all()) {
            if (task.state == Tasks::Open) return refusal("chapter_task_open");
        }
        // What was not claimed by itself comes with the whole.
        Array award;
        const auto give = [&](const std::string& reward) {
            for (const Value& entry : host_.player().give(reward)) award.add(entry);
        };
        for (const Tasks::Task& task : tasks_->all()) {
            // Claimed tasks have been paid already, so only complete ones add their reward here.
            if (task.state == Tasks::Complete) give(host_.configuration().field(task.id, "reward"));
        }
        give(chapter(section_).text("rewards"));
        // Comes after the rewards, since begin empties tasks_ and changes section_, by which they
        // are found. The reply is then the list of the new chapter, with the award of the old one.
        begin(section_ + 1);
        Dictionary next = list();
        next.set("award", award);
        return next;
    }

private:
    Dictionary chapter(int section) { return host_.configuration().find("story_group_setting", {{"group", section}}); }

    void begin(int section) {
        section_ = section;
        whole_.clear();
        tasks_->clear();
        // A section without rows leaves both tasks_ and whole_ empty. That is the state after the
        // last chapter, and list then answers with no tasks.
        for (const auto& [id, task] : host_.configuration().rows("story_task")) {
            if (task.integer("section") != section) continue;
            if (task.integer("type") == 1) whole_ = id;
            else tasks_->add(std::string(id));
        }
    }

    LocalHost& host_;
    std::shared_ptr<Tasks> tasks_;
    int section_ = 1;
    /// The task that stands for the chapter as a whole; none after the last one.
    std::string whole_;
};

}  // namespace

static const ServerPart<Chapters> part{{"story.task.info", &Chapters::list},
                                       {"story.task.reward", &Chapters::claim, "id"}};
