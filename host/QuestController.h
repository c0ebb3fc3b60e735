// The player's quests. The host keeps them, pays their rewards out and leads to where they are done.
#pragma once

#include <string>
#include <string_view>

#include "host/HostObject.h"
#include "host/Notification.h"

enum class QuestState : int { ACCEPT = 0, COMPLETE = 1 };

class QuestInfo : public HostRef {
public:
    using HostRef::HostRef;

    /// The very same record; the host may hand it over in another wrapper.
    bool is(const QuestInfo& other) const {
        const auto ours = std::dynamic_pointer_cast<RecordObject>(object_);
        const auto theirs = std::dynamic_pointer_cast<RecordObject>(other.object_);
        return ours && theirs ? ours->data.is(theirs->data) : object_ == other.object_;
    }
    std::string itemId() const { return get<std::string>("itemId"); }
    QuestState state() const { return get<QuestState>("state"); }
    int curValue() const { return get<int>("curValue"); }
    int maxValue() const { return get<int>("maxValue"); }
    /// Texts, as they are shown.
    std::string name() const { return get<std::string>("name"); }
    std::string description() const { return get<std::string>("description"); }
    /// 1 or 2: which heading it stands under.
    int type() const { return get<int>("type"); }
    /// Its rank in the list; 0 or less keeps it out.
    int order2() const { return get<int>("order2"); }
    /// Shows only whether it is done.
    bool isAllOrNothing() const { return get<int>("num_show") == 1; }
    std::string icon1() const { return get<std::string>("icon1"); }
    /// Only of a task that is no quest.
    std::string icon2() const { return get<std::string>("icon2"); }
    /// The resource that it is known for: "wood", "food", "iron", "stone", "gold" or nothing.
    std::string rewardshow() const { return get<std::string>("rewardshow"); }
    Array reward() const { return get<Array>("reward"); }
};

class QuestController {
public:
    /// Posted when a quest was claimed, has moved on or has gone; with an object after a claim.
    static constexpr Notification kChanged{"questStateUpdate"};
    static constexpr Notification kStageChanged{"quest.stage.update"};
    static constexpr Notification kStageRewardKnown{"get.rt.reward.info"};

    /// The one that the player should do next, or nothing.
    static QuestInfo getRecommendQuest() { return host().call<QuestInfo>("getRecommendQuest", true); }
    static Array currentAchList() { return host().get<Array>("currentAchList"); }
    /// The quests of one category, such as "castleAchArray".
    static Array category(std::string_view name) { return host().get<Array>(name); }
    /// Close all popups first.
    static void goToQuestTarget(const QuestInfo& quest) { host().call("goToQuestTarget", quest); }

    /// A claim is under way.
    static bool isGettingReward() { return host().get<bool>("isGettingReward"); }
    static void getReward(std::string_view questId) { host().call("getReward", questId); }
    static void getRecommendedReward(std::string_view questId) { host().call("getReward", questId, true); }

    // The stage that the claimed quests count for.
    /// Its configuration row.
    static std::string stageRow() { return host().get<std::string>("m_stageRdId"); }
    static int stageCount() { return host().get<int>("m_stageNum"); }
    /// Whether the host knows what the chest holds. It fetches that, and posts `kStageRewardKnown`.
    static bool isStageRDExist(int rewardId) { return host().call<bool>("isStageRDExist", rewardId); }
    static void startGetRewardById(int rewardId) { host().call("startGetRewardById", rewardId); }
    static Array getStageRDById(int rewardId) { return host().call<Array>("getStageRDById", rewardId); }
    /// Claims the chest; `kStageChanged` follows.
    static void startGetStageRd() { host().call("startGetStageRd"); }

private:
    static HostRef host() { return HostRef::named("QuestController"); }
};
