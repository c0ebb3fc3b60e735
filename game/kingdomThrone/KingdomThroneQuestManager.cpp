/*
 * Keeps the expedition's tasks in two steps: their fixed part comes from the "wk_quest" table,
 * their progress later from the server. initQuestInfoFromXML() has to run before a reply arrives,
 * because refreshQuestInfo() fills only tasks that are already listed. The points are worked out
 * from the tiers and counts whenever they are asked for.
 */
#include "game/kingdomThrone/KingdomThroneQuestManager.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Tables.h"
#include "host/CCSafeNotificationCenter.h"

namespace {

class KingdomThroneGetQuestCmd : public LuaCommandBase {
public:
    KingdomThroneGetQuestCmd() : LuaCommandBase("expedition.task.show") {}

protected:
    void onReply(const Dictionary& params) override {
        // Set before the tasks, because refreshQuestInfo() notifies the listeners, who then read
        // the new total. A reply without tasks changes the score without notifying anybody.
        throneQuests().setOtherScore(params.number("otherScore"));
        if (params.has("taskArray")) throneQuests().refreshQuestInfo(params.array("taskArray"));
    }
};

// "10;5|30;15" gives two tiers, 5 points at 10 and 15 points at 30. A row without exactly two
// parts is left out.
std::vector<KingdomThroneQuest::Tier> readTiers(const std::string& reward) {
    std::vector<KingdomThroneQuest::Tier> tiers;
    for (const auto& parts : splitRows(reward, "|", ";")) {
        if (parts.size() == 2) tiers.push_back({Value(parts[0]).number(), Value(parts[1]).number()});
    }
    return tiers;
}

}  // namespace

double KingdomThroneQuest::points() const {
    double sum = 0;
    for (const Tier& tier : tiers) {
        if (tier.need <= currentCount.value_or(0)) sum += tier.points;
    }
    return currentCount ? sum : 0;
}

double KingdomThroneQuest::filled() const {
    const double count = currentCount.value_or(0);
    double reached = 0, before = 0;
    for (const Tier& tier : tiers) {
        // Needs tiers in rising order. With tiers at 10 and 30 and a count of 20, one is reached
        // and half of the way to the next is done: (1 + 10 / 20) / 2 = 0.75.
        if (count < tier.need)
            return std::clamp((reached + (count - before) / (tier.need - before)) / static_cast<double>(tiers.size()),
                              0.0, 1.0);
        before = tier.need;
        ++reached;
    }
    return tiers.empty() ? 0 : 1;
}

void KingdomThroneQuestManager::initQuestInfoFromXML() {
    // A second reading would list every task twice.
    if (!questInfo_.empty()) return;
    for (const auto& [id, row] : getGroupByKey("wk_quest").records()) {
        const std::string reward = row.text("reward");
        if (!reward.empty()) {
            questInfo_.push_back({.type = row.integer("type"),
                                  .name = row.text("name"),
                                  .describe = row.text("describe"),
                                  .icon = row.text("icon"),
                                  .tiers = readTiers(reward),
                                  .currentCount = {},
                                  .maxCount = {}});
        } else if (row.has("rate") && row.has("num")) {
            palaceReward_ = {row.text("rate"), row.text("num")};
        }
    }
}

void KingdomThroneQuestManager::getQuestInfo() { std::make_shared<KingdomThroneGetQuestCmd>()->send(); }

void KingdomThroneQuestManager::refreshQuestInfo(const Array& tasks) {
    for (const Dictionary& task : tasks.records()) {
        const auto count = [&](const char* key) {
            // A key that is missing clears the count from an earlier reply.
            return task.has(key) ? std::optional(task.number(key)) : std::nullopt;
        };
        for (KingdomThroneQuest& quest : questInfo_) {
            if (quest.type != task.integer("type")) continue;
            quest.currentCount = count("currentCount");
            quest.maxCount = count("maxCount");
        }
    }
    CCSafeNotificationCenter::postNotification(kKingdomQuestRefresh);
}

double KingdomThroneQuestManager::totalPoints() const {
    double sum = questOtherScore_;
    for (const KingdomThroneQuest& quest : questInfo_) sum += quest.points();
    return sum;
}
