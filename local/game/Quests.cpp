// `QuestController`: the player's quests are rows of the configuration group `quest`, and his deeds move them on.
#include <map>
#include <set>
#include <string>

#include "host/QuestController.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Tasks.h"

namespace {

// Keeps the player's quests and pays for the finished ones. Progress lives in the tasks, while a
// record for each quest stands both in a map by id and in the arrays that screens read; reading a
// property first brings the records up to date with the tasks. Claiming a quest pays its reward,
// removes it from all of these places, adds the quests that follow it and raises the count that
// opens stage chests. Requests are answered later, through notifications. Without sample data
// there are no tasks, and the quest arrays stay empty.
constexpr const char* kCategories[] = {"speAchArray", "castleAchArray", "worldAchArray", "monsterAchArray",
                                       "otherAchArray"};
constexpr const char* kFirstStage = "2901001";

class Quests : public LocalObject {
public:
    explicit Quests(LocalHost& host) : LocalObject("QuestController"), host_(host) {
        data.set("currentAchList", Array());
        // The arrays must exist before the first quest is added, because `add` recognizes a known
        // category by its presence in `data`.
        for (const char* category : kCategories) data.set(category, Array());
        data.set("isGettingReward", false);
        data.set("m_stageRdId", host.hasSampleData() ? kFirstStage : "");
        data.set("m_stageNum", 0);
        offer("getRecommendQuest", &Quests::recommended);
        order("getReward", &Quests::getReward);
        order("goToQuestTarget", &Quests::goToTarget);
        // True only once `startGetRewardById` has been answered for this id; the rewards
        // themselves can be read at any time through `getStageRDById`.
        offer("isStageRDExist", [this](const std::string& id) { return knownChests_.contains(id); });
        offer("getStageRDById", [this](const std::string& id) { return host_.player().rewardsOf(id); });
        order("startGetRewardById", [this](const std::string& id) {
            host_.answerLater([this, id] {
                knownChests_.insert(id);
                host_.postNotification(QuestController::kStageRewardKnown);
            });
        });
        order("startGetStageRd", [this] { host_.answerLater([this] { openChest(); }); });
        // Past this point the tasks exist. `refresh` and `getReward` test for them, since both can
        // be reached without sample data.
        if (!host.hasSampleData()) return;
        tasks_ = Tasks::create(host, [this](const Tasks::Task&) { host_.postNotification(QuestController::kChanged); });
        // An empty `after` picks the rows that follow no other quest.
        begin("");
    }

    // A task's progress does not write into the records by itself, so they are refreshed here
    // before anything is read from them.
    Value getProperty(std::string_view name) override {
        refresh();
        return LocalObject::getProperty(name);
    }

    /// The player says that he did something outside the game.
    Value praise(int platform) {
        const std::string id = platform == 1 ? "2900101" : "2900102";
        // The quest may not have been added yet or may already be claimed, and then there is
        // nothing to complete.
        if (!tasks_->find(id)) return refusal();
        tasks_->add(id, Tasks::Complete);
        host_.postNotification(QuestController::kChanged);
        return Dictionary{{"platforom", platform}};
    }

    /// A session gives the recommended quest itself, not one for each argument.
    void tell(std::string_view path, const Value& value) override {
        // A value with an `itemId` is a quest; any other dictionary is passed on as it came.
        const bool isQuest = path == "getRecommendQuest" && value.dictionary().has("itemId");
        LocalObject::tell(path, isQuest ? Value(Dictionary{{"*", value}}) : value);
    }

private:
    std::string field(const std::string& id, std::string_view name) const {
        return host_.configuration().field(id, name);
    }

    /// Adds the quests that follow a claimed one; those that follow none are there from the start.
    void begin(const std::string& after) {
        const Dictionary rows = host_.configuration().group("quest").dictionary();
        for (const auto& [id, row] : rows.records()) {
            if (row.text("after") == after) add(std::string(id), row);
        }
    }

    void add(const std::string& id, const Dictionary& row) {
        tasks_->add(id);
        // A row without a type gets 2, which keeps it out of `recommended`, where only type 1
        // counts. A row without a target needs 1.
        const Dictionary quest{{"itemId", id},
                               {"name", host_.text(row.text("name"), row["target"])},
                               {"description", host_.text(row.text("description"), row["target"])},
                               {"type", row.integer("type", 2)},
                               {"order2", row.integer("order")},
                               {"num_show", row.integer("num_show")},
                               {"icon1", row.text("icon")},
                               {"rewardshow", row.text("rewardshow")},
                               {"curValue", 0},
                               {"maxValue", row.integer("target", 1)},
                               {"state", static_cast<int>(QuestState::ACCEPT)}};
        // The map and the arrays share this one record, so what `refresh` sets through the map
        // shows in the arrays too.
        quests_[id] = quest;
        data.array("currentAchList").add(quest);
        // A row's category `castle` becomes `castleAchArray`; one that has no such array goes to
        // `otherAchArray`.
        const std::string category = row.text("category") + "AchArray";
        data.array(data.has(category) ? category : "otherAchArray").add(quest);
    }

    /// The records are the same for as long as their quests stand: screens hold them.
    void refresh() {
        if (!tasks_) return;
        for (const Tasks::Task& task : tasks_->all()) {
            // This copies the handle, not the record: the values set below reach the record that
            // the arrays hold. Replacing the entry by a new dictionary would leave the screens
            // with an old one.
            Dictionary quest = quests_[task.id];
            quest.set("curValue", static_cast<int>(task.done));
            quest.set("state", static_cast<int>(task.state == Tasks::Open ? QuestState::ACCEPT : QuestState::COMPLETE));
            // Looked up at the first refresh only, and kept with the record from then on.
            if (!quest.has("reward")) quest.set("reward", host_.player().rewardsOf(field(task.id, "reward")));
        }
    }

    /// The first of the main quests that are left.
    Value recommended(bool) {
        refresh();
        const Dictionary* first = nullptr;
        for (const auto& [id, quest] : quests_) {
            // The smallest `order2` wins, and of equal ones the first by id. A completed quest
            // still counts here, since it leaves the map only when it is claimed.
            if (quest.integer("type") == 1 && (!first || quest.integer("order2") < first->integer("order2")))
                first = &quest;
        }
        return first ? Value(*first) : Value();
    }

    void getReward(const std::string& id, bool) {
        if (!tasks_) return;
        data.set("isGettingReward", true);
        host_.answerLater([this, id] {
            data.set("isGettingReward", false);
            // `claim` decides about the payment. If it fails, nothing is given and no quest
            // follows, but the notification still goes out, with an empty value in place of the
            // id.
            const bool isClaimed = tasks_->claim(id);
            if (isClaimed) {
                const Array award = host_.player().give(field(id, "reward"));
                host_.hint(HostRef::named("RewardController").call<std::string>("retReward", award));
                host_.deeds().tell({Did::FinishedQuest, id});
                // The old quest goes before its followers come, and both happen before the
                // notification, so whoever reads the lists then finds them already changed.
                drop(id);
                begin(id);
                data.set("m_stageNum", data.integer("m_stageNum") + 1);
            }
            host_.postNotification(QuestController::kChanged, isClaimed ? Value(id) : Value());
        });
    }

    void drop(const std::string& id) {
        tasks_->remove(id);
        quests_.erase(id);
        // Builds a new array without the quest and puts it in the old one's place, so nothing is
        // removed from an array while it is being walked.
        const auto dropFrom = [&](const std::string& name) {
            Array left;
            for (const Value& quest : data.array(name)) {
                if (quest.dictionary().text("itemId") != id) left.add(quest);
            }
            data.set(name, left);
        };
        dropFrom("currentAchList");
        for (const char* category : kCategories) dropFrom(category);
    }

    void openChest() {
        const std::string stage = data.text("m_stageRdId");
        // `m_stageNum` is not set back when a chest opens, so `para1` counts all claims so far:
        // after a chest at 5, one at 12 needs seven more. A stage without a `next` leaves the id
        // empty, and from then on nothing is given.
        if (!stage.empty() && data.integer("m_stageNum") >= Value(field(stage, "para1")).integer()) {
            HostRef::named("RewardController").call("retReward", host_.player().give(field(stage, "reward")));
            const std::string next = field(stage, "next");
            data.set("m_stageRdId", next);
        }
        host_.postNotification(QuestController::kStageChanged);
    }

    void goToTarget(const Value& quest) {
        const std::string id = HostRef(quest).get<std::string>("itemId");
        if (const std::string type = field(id, "gotype"); !type.empty()) {
            host_.fireEvent("jumpToTarget", Dictionary{{"goType", type}, {"goItemId", field(id, "go")}});
        }
    }

    LocalHost& host_;
    // Null without sample data.
    std::shared_ptr<Tasks> tasks_;
    std::map<std::string, Dictionary> quests_;
    std::set<std::string> knownChests_;
};

}  // namespace

static void addQuests(LocalHost& host) {
    const auto quests = std::make_shared<Quests>(host);
    host.add(quests);
    // `praise` uses the tasks without testing for them, so its handler may be registered only
    // where they exist.
    if (host.hasSampleData()) {
        host.server().handle("praise.receive", [quests](const Dictionary& params) {
            return quests->praise(params.integer("platforom"));
        });
    }
    host.object("GameController")->order("gotoFaceBookLike", [&host] { host.hint(host.text("quest_page_opened")); });
    host.object("GameController")->order("updateVersion", [&host] { host.hint(host.text("quest_game_is_new")); });
}

static const LocalPart part(addQuests);
