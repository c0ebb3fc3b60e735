// `AchievementController`: chains of achievements that the player's deeds move on, and a medal for each. The steps are the
// rows of the configuration group "achievement", the medals those of "medal".
#include <map>

#include "CommonLib/Format.h"
#include "host/AchievementController.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

/// Its progress is the player's place in the military ranking: the smaller, the better.
constexpr int kRankSeries = 37;

// One chain as the screens see it: the step that is current, with its progress, state and texts,
// all in `data`. Achievements fills it in start() and refresh(), or replaces `data` as a whole in
// tell().
class Chain : public LocalObject {
public:
    Chain() : LocalObject("AchievementInfo") {
        offer("getOpen", [this] { return data.boolean("open"); });
        offer("setOpen", [this](bool isOpen) { data.set("open", isOpen); });
    }
};

// Keeps two views of the same chains: `tasks_` counts the deeds for the current steps, and
// `chains_` holds what is shown. refresh() carries progress and state from the first to the
// second, and the readers call it before they answer. claim() moves a chain on to its next step.
// Once a session has told the chains, `tasks_` is gone and the told records stand as they are.
class Achievements : public LocalObject {
public:
    explicit Achievements(LocalHost& host) : LocalObject("AchievementController"), host_(host) {
        data.set("isDataBack", false);
        offer("getSortedAchievement", &Achievements::sorted);
        order("getDataFromServer", [this] {
            // The flag and the notification come with the later answer, so a caller sees
            // `isDataBack` as false until then.
            host_.answerLater([this] {
                data.set("isDataBack", true);
                host_.postNotification(AchievementController::kVisibleChanged);
            });
        });
        order("getReward", &Achievements::claim);
        offer("getMyMedalInfo", [this] { return idsOf("m_myMedalInfos"); });
        offer("getOtherMedalInfo", [this] { return idsOf("m_otherMedalInfos"); });
        order("changePlayerMedalId", [] {});
        order("doOpenGooglePlay", [] {});
        // Without sample data `tasks_` stays null. refresh() then does nothing, and chains come
        // through tell() alone.
        if (!host.hasSampleData()) return;
        // Just announces the completed step. Its new state reaches the chain at the next
        // refresh().
        tasks_ = Tasks::create(host, [this](const Tasks::Task& task) {
            if (task.state == Tasks::Complete) host_.postNotification(AchievementController::kStateChanged);
        });
    }

    Value getProperty(std::string_view name) override {
        // The first reading builds the chains, so this has to come before the check whether there
        // are any. If there are still none, the plain property is answered.
        if (name == "m_infos") refresh();
        if (name == "m_infos" && !chains_.empty()) {
            Dictionary infos;
            for (const auto& [group, chain] : chains_) infos.set(group, chain);
            return infos;
        }
        // Medals that `data` holds come first; they are worked out here if it has none.
        if (name == "m_myMedalInfos" && !data.has(name)) return medals(true);
        if (name == "m_otherMedalInfos" && !data.has(name)) return medals(false);
        return LocalObject::getProperty(name);
    }

    /// A session tells the chains as plain records.
    void tell(std::string_view path, const Value& value) override {
        if (path != "m_infos") return LocalObject::tell(path, value);
        chains_.clear();
        // Ends the counting, since refresh() would otherwise write over the told states.
        tasks_.reset();
        for (const auto& [group, record] : value.dictionary().records()) {
            // Each chain gets a copy of its record, so that setting `open` on it does not change
            // what was told.
            chains_[std::string(group)] = std::make_shared<Chain>();
            chains_[std::string(group)]->data = record.copy();
        }
    }

    // May be called at any time and as often as needed: it begins the chains once and afterwards
    // brings them up to date.
    void refresh() {
        if (!tasks_) return;
        if (chains_.empty()) begin();
        for (const auto& [group, chain] : chains_) {
            const Tasks::Task* task = tasks_->find(chain->data.text("currentItemId"));
            // A step whose time ran out has lost its task. Its chain stays, with the values it had
            // last.
            if (!task) continue;
            // Just an open step can run out. One that is completed keeps its reward claimable
            // after the end.
            if (task->state == Tasks::Open && isOver(*chain)) {
                tasks_->remove(task->id);
                continue;
            }
            const bool isRank = chain->data.integer("series") == kRankSeries;
            const int place =
                isRank ? host_.object("ArmedRankController")->data.dictionary("server").integer("lastRanking") : 0;
            // A place of 0 means none yet. With a target of 10, place 12 leaves the step open and
            // place 7 completes it.
            if (place > 0 && place <= task->target && task->state == Tasks::Open) {
                // It stays reached, whatever the next week brings.
                const std::string id = task->id;
                // The task is removed and added anew with the place as its progress. The id is
                // copied before and the pointer looked up again afterwards, because both belong to
                // the removed task.
                tasks_->remove(id);
                tasks_->add(id, Tasks::Complete, place);
                task = tasks_->find(id);
            }
            const bool isOpenRank = isRank && task->state == Tasks::Open;
            // An open ranking step shows the present place; a completed one shows the place that
            // was good enough.
            chain->data.set("currentNum", isOpenRank ? place : task->done);
            // The number is compared with AchievementState in sorted() and claim(), so the values
            // of both enumerations have to match.
            chain->data.set("state", static_cast<int>(task->state));
        }
    }

private:
    Dictionary row(const std::string& step) const { return host_.configuration().row("achievement", step); }

    /// The steps of each chain that are behind the player, and the one that is current.
    void begin() {
        const Dictionary claimed = data.dictionary("claimed");
        // Overwritten by each row of the group, so it ends with the group's last step.
        std::map<std::string, std::string> last;
        std::map<std::string, double> reached;
        for (const auto& [id, step] : host_.configuration().rows("achievement")) {
            const std::string group = step.text("group");
            last[group] = id;
            // Takes the rows of a group to be in the order of its steps. With targets 10, 20 and
            // 30 and the first step claimed, the chain starts at the second with a progress of 10,
            // not 0.
            if (claimed.has(id)) {
                earned_[group] = step.integer("order");
                reached[group] = step.number("target");
            } else if (!chains_.contains(group)) {
                start(group, std::string(id), reached[group]);
            }
        }
        for (const auto& [group, id] : last) {
            if (chains_.contains(group)) continue;
            // Every step of this group is claimed, so none was started. The last one is shown, and
            // its task is entered as claimed after start() has opened it.
            start(group, id);
            tasks_->add(id, Tasks::Claimed);
        }
    }

    // Makes `id` the current step of its group. A chain that exists is filled anew, not replaced,
    // so whoever holds it sees the next step and its `open` flag is kept.
    void start(const std::string& group, const std::string& id, double done = 0) {
        auto& chain = chains_[group];
        if (!chain) chain = std::make_shared<Chain>();
        const Dictionary step = row(id);
        const std::string target = CC_CMDITOA(step.number("target"));
        chain->data.set("groupId", group);
        chain->data.set("currentItemId", id);
        chain->data.set("series", step.integer("series"));
        chain->data.set("showOrder", step.integer("order"));
        chain->data.set("name", host_.text(step.text("name")));
        chain->data.set("description", host_.text(step.text("description"), target));
        chain->data.set("medalId", step["medal"]);
        chain->data.set("reward", host_.player().rewardsOf(step.text("reward")));
        chain->data.set("totalNum", step.number("target"));
        // A step without an end gets kNoEnd, which isOver() compares like any other time.
        chain->data.set("end", step.number("end", AchievementInfo::kNoEnd));
        tasks_->add(id, Tasks::Open, done);
    }

    bool isOver(const Chain& chain) const { return chain.data.number("end") <= host_.worldTime(); }

    /// What can be claimed comes first, what is completed last.
    Array sorted() {
        refresh();
        Array ids;
        for (const AchievementState state :
             {AchievementState::Claimable, AchievementState::InProgress, AchievementState::Completed}) {
            // Within a state the groups follow the order of the map, which compares them as text:
            // "10" comes before "2".
            for (const auto& [group, chain] : chains_) {
                // An open step that has run out still has its chain, and is left out here.
                const bool isLost = state == AchievementState::InProgress && isOver(*chain);
                if (chain->data.integer("state") == static_cast<int>(state) && !isLost) ids.add(group);
            }
        }
        return ids;
    }

    void claim(const std::string& id) {
        // The check is made when the answer is due, not at the tap. A second tap on the same
        // reward then finds another step current, or the state claimed, and gets the hint.
        host_.answerLater([this, id] {
            refresh();
            const std::string group = row(id).text("group");
            // Asks before indexing, since the index alone would add an empty chain to the map.
            const auto chain = chains_.contains(group) ? chains_[group] : nullptr;
            const bool isCurrent = tasks_ && chain && chain->data.text("currentItemId") == id;
            if (!isCurrent || chain->data.integer("state") != static_cast<int>(AchievementState::Claimable)) {
                host_.hint(host_.text("military_no_award"));
                return host_.postNotification(AchievementController::kStateChanged);
            }
            // A copy, because the task is removed before its progress is passed on.
            const Tasks::Task task = *tasks_->find(id);
            const HostRef receipt = HostRef::named("RewardController");
            host_.hint(receipt.call<std::string>("retReward", host_.player().give(row(id).text("reward"))));
            earned_[group] = row(id).integer("order");
            tasks_->remove(id);
            // The next step has the next number: after "1203" comes "1204", if that row is of the
            // same group. Otherwise the chain is finished and its last step stays as claimed.
            // Progress goes along to the new step.
            const std::string next = std::to_string(Value(id).integer() + 1);
            if (row(next).text("group") == group) start(group, next, task.done);
            else tasks_->add(id, Tasks::Claimed);
            host_.postNotification(AchievementController::kStateChanged);
        });
    }

    Array idsOf(std::string_view medals) {
        Array ids;
        // Goes through getProperty(), so that the ids match the medals that are shown, told or
        // worked out.
        for (const auto& [id, medal] : getProperty(medals).dictionary()) ids.add(id);
        return ids;
    }

    /// The player's own have a star for each step that he has claimed.
    Dictionary medals(bool isOwn) {
        // The claimed steps are counted into `earned_` when the chains begin, so this has to come
        // first.
        refresh();
        Dictionary medals;
        for (const auto& [id, medal] : host_.configuration().rows("medal")) {
            // The own level is the order of the last claimed step in the medal's group, and 0 if
            // there is none. Another player's follows from the medal's id: 7 gives level 3, while
            // 8 gives 0 and counts as not won.
            const int level =
                isOwn ? earned_[row(medal.text("achievement")).text("group")] : Value(std::string(id)).integer() % 4;
            medals.set(id, Dictionary{{"medalId", Value(std::string(id)).integer()},
                                      {"icon_main", medal.text("icon_main") + ".png"},
                                      {"icon_color", medal.integer("icon_color")},
                                      {"name", host_.text(medal.text("name"))},
                                      {"hasGet", level > 0},
                                      {"level", level},
                                      {"achievement", medal["achievement"]}});
        }
        return medals;
    }

    LocalHost& host_;
    std::map<std::string, std::shared_ptr<Chain>> chains_;
    // By group, the order of the last step claimed; set by begin() and claim().
    std::map<std::string, int> earned_;
    // Null without sample data and after tell(), so it is checked before use.
    std::shared_ptr<Tasks> tasks_;
};

}  // namespace

static void addAchievements(LocalHost& host) {
    const auto achievements = std::make_shared<Achievements>(host);
    host.add(achievements);
    // Deeds count before the player has looked at his achievements.
    if (!host.hasSampleData()) return;
    host.server().afterLogin([achievements] { achievements->refresh(); });
    // Each deed also brings expiry and the military ranking up to date, which no task counts.
    host.deeds().listen([achievements](const Deed&) { achievements->refresh(); });
}

static const LocalPart part(addAchievements);
