// The alliance's boss: which ones there are, which one the alliance has called, and who defeated them how fast.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

/// What the alliance may call now has arrived.
constexpr Notification ALLIANCEBOSS_GROUPINFO_BACK{"notify_allianceboss_groupinfo_back"};
constexpr Notification ALLIANCEBOSS_DONATE_BACK{"allianceboss_donate_back"};
/// The first rankings have arrived. Later ones show when another list is chosen.
constexpr Notification ALLIANCEBOSS_RANK_FLUSH{"allianceBoss_rank_flush"};
/// Another kind of boss is chosen, on the boss screen or in its rankings.
constexpr Notification ALLIANCEBOSS_ICONCELL_TOUCHED{"allianceboss_iconcell_touched"};
constexpr Notification RANK_GROUP_SELECT_CHANGE{"rank_group_select_change"};

/// A configured boss of one difficulty.
class AllianceBossInfo {
public:
    explicit AllianceBossInfo(std::string id) : id(std::move(id)) {}

    std::string getPicStr() const { return field("pic") + ".png"; }
    std::string getName() const;
    std::string getDescription() const;
    /// From 1 on; 0 for a boss that is not configured.
    int getLevel() const { return Value(field("level")).integer(); }
    std::string getGroupId() const { return field("groupid"); }
    int getMaxHp() const { return Value(field("maxhp")).integer(); }
    std::string getMonsterModelId() const { return field("monsterId"); }
    /// It waits on the map now.
    bool isAliveInWorld() const;
    /// Donated items that calling it takes.
    int getCostItemCnt() const { return Value(field("score")).integer(); }
    std::string getRewardId() const { return field("rewards"); }
    /// The level's name; in colour it has the host's marks.
    std::string getLevelDescriptionStr() const { return levelText(getLevel()); }
    std::string getLevelDescriptionStrIncludeColor() const;

    /// Empty for a level without a name.
    static std::string levelText(int level);

    std::string id;

private:
    std::string field(const char* name) const;
};

/// A kind of boss, with one boss for each difficulty.
class AllianceBossGroup {
public:
    explicit AllianceBossGroup(std::string id) : id(std::move(id)) {}

    std::string getIconStr() const;
    std::string getName() const;
    std::string getDescription() const;
    /// From the easiest on.
    std::vector<std::string> getAllBossIds() const;
    int getMaxLevel() const { return static_cast<int>(getAllBossIds().size()); }
    /// Nothing for a difficulty that the kind lacks.
    std::optional<AllianceBossInfo> getAllianceBossInfoByLevel(int level) const;
    /// As the server numbers them, from 0 to 6.
    std::vector<int> getOpenWeekDays() const;
    bool isOpenToday() const;

    std::string id;
    /// The highest difficulty that the alliance may call.
    int curCanPutLevel = 1;
};

/// A row of the rankings: the name of a difficulty, or an alliance that won there.
struct BossRankItem {
    /// 0 for an alliance.
    int titleLevel = 0;
    int rank = 0;
    std::string allianceName = {}, abbr = {}, icon = {}, leaderName = {};
    /// In seconds.
    double useTime = 0;
};

class AllianceBossController : public Controller<AllianceBossController> {
public:
    AllianceBossController();

    static int getCanPutCountOneDay();
    static int getPutMinAllianceRank();
    static std::string getDonateItemId();

    void startGetGroupInfo();
    void startBossDonate(int count);
    /// Calls a boss to the tile that the player picked.
    void startOpenBoss(const std::string& bossId, int index);
    void startGetRank();

    /// By their ids, as numbers.
    const std::vector<AllianceBossGroup>& groups() const { return groups_; }
    /// Nothing for an unknown id.
    const AllianceBossGroup* getMyGroupInfoById(const std::string& groupId) const;
    enum class Scope : int { OwnServer = 1, AllServers = 2 };
    std::vector<BossRankItem> getRankData(const std::string& groupId, Scope scope) const;

    /// The boss that waits on the map now; empty when there is none.
    std::string getAliveBossId() const;
    int getAliveBossWorldIndex() const { return lastPutBossPositionIndex_; }
    /// Its tile's "x" and "y".
    Dictionary getAliveBossPosition() const;
    /// On the clock of `getTimeStamp`.
    double getAliveBossDisappearTime() const { return lastPutBossEndTime_; }

    /// Items that the members have donated.
    int donateItemNum = 0;
    int putCntToday = 0;
    /// As the server numbers it, from 0 to 6.
    int curWeekDay = 0;

private:
    void endBossEnter(const Dictionary& reply);
    void endBossDonate(const Dictionary& reply);
    void dumpSelf() const;

    std::vector<AllianceBossGroup> groups_;
    std::string lastPutBossId_;
    int lastPutBossPositionIndex_ = 0;
    double lastPutBossEndTime_ = 0;
    /// By group, boss and scope.
    Dictionary rankings_;
};

inline AllianceBossController& allianceBosses() { return AllianceBossController::getInstance(); }
