/*
 * Keeps one shared picture of the alliance's bosses, built from configuration tables and server
 * replies. Infos and groups hold little more than an id and look up their texts, levels and lists
 * in the tables when asked. A start method sends a request; its reply writes the fields first and
 * then posts a notification, so that screens can read the new values. Calling a boss differs: its
 * reply is not read, and a map update is posted instead. Rankings are stored as they arrive and
 * turned into rows when a screen asks for them.
 */
#include "game/allianceBoss/AllianceBossController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "engine/Log.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/Notifications.h"
#include "host/WorldController.h"

namespace {

// The names have consecutive text ids, so level 3 with a first text of 2910529 reads text 2910531.
// A level outside 1 to 6 gives an empty string, which keeps unrelated texts that follow in the
// numbering from showing up.
std::string levelName(int level, int firstText) {
    constexpr int kHighest = 6;
    return level >= 1 && level <= kHighest ? getLang(std::to_string(firstText + level - 1)) : std::string();
}

std::string textOf(const std::string& rowId, const char* field) {
    const std::string text = fieldOf(rowId, field);
    return text.empty() ? std::string() : getLang(text);
}

// An empty field gives an empty list, so a group without bosses has a highest level of 0 and no
// level passes the range check for it.
std::vector<std::string> listOf(const std::string& rowId, const char* field) {
    const std::string list = fieldOf(rowId, field);
    return list.empty() ? std::vector<std::string>() : splitString(list, ";");
}

}  // namespace

std::string AllianceBossInfo::field(const char* name) const { return fieldOf(id, name); }
std::string AllianceBossInfo::getName() const { return textOf(id, "name"); }
std::string AllianceBossInfo::getDescription() const { return textOf(id, "desc"); }
bool AllianceBossInfo::isAliveInWorld() const { return allianceBosses().getAliveBossId() == id; }
std::string AllianceBossInfo::levelText(int level) { return levelName(level, 2910529); }
std::string AllianceBossInfo::getLevelDescriptionStrIncludeColor() const { return levelName(getLevel(), 2910523); }

std::string AllianceBossGroup::getIconStr() const { return fieldOf(id, "icon") + ".png"; }
std::string AllianceBossGroup::getName() const { return textOf(id, "name"); }
std::string AllianceBossGroup::getDescription() const { return textOf(id, "desc"); }

std::vector<std::string> AllianceBossGroup::getAllBossIds() const { return listOf(id, "bossid"); }

// Level 1 is the first id of the list, at index 0. The bounds come from the same configured list,
// not from what the alliance may call now, so a level above `curCanPutLevel` is still returned.
std::optional<AllianceBossInfo> AllianceBossGroup::getAllianceBossInfoByLevel(int level) const {
    if (level < 1 || level > getMaxLevel()) return {};
    return AllianceBossInfo(getAllBossIds()[level - 1]);
}

std::vector<int> AllianceBossGroup::getOpenWeekDays() const {
    std::vector<int> days;
    for (const std::string& day : listOf(id, "openday")) days.push_back(Value(day).integer());
    return days;
}

// Searches the unsplit list for the digit: with "1;3;5", day 3 is found and day 2 is not. This
// holds as long as days are single digits. Until the first reply sets `curWeekDay`, day 0 is what
// gets checked.
bool AllianceBossGroup::isOpenToday() const {
    const std::string today = std::to_string(allianceBosses().curWeekDay);
    return fieldOf(id, "openday").find(today) != std::string::npos;
}

AllianceBossController::AllianceBossController() {
    for (const auto& [id, row] : getGroupByKey("alliance_boss_control")) groups_.emplace_back(std::string(id));
    // Compared as numbers, so that "10" comes after "9". Screens find a group by its index in this
    // order, so it must not change after construction.
    std::ranges::stable_sort(groups_, {}, [](const AllianceBossGroup& group) { return Value(group.id).integer(); });
}

int AllianceBossController::getCanPutCountOneDay() { return GlobalData::maxCallBossCntPerDay(); }
int AllianceBossController::getPutMinAllianceRank() { return GlobalData::minAllianceRankCallBoss(); }
std::string AllianceBossController::getDonateItemId() { return GlobalData::allianceBossDonateItemId(); }

const AllianceBossGroup* AllianceBossController::getMyGroupInfoById(const std::string& groupId) const {
    const auto found = std::ranges::find(groups_, groupId, &AllianceBossGroup::id);
    return found == groups_.end() ? nullptr : &*found;
}

void AllianceBossController::startGetGroupInfo() {
    strictRequest(
        this, "allianceBoss.enter", {}, [](const Dictionary& reply) { getInstance().endBossEnter(reply); },
        ignoreRefusal);
}

void AllianceBossController::endBossEnter(const Dictionary& reply) {
    lastPutBossId_ = reply.text("bossId");
    lastPutBossPositionIndex_ = reply.integer("pointId");
    lastPutBossEndTime_ = reply.number("endTime");
    putCntToday = reply.integer("todayCount");
    const Dictionary levels = reply.dictionary("openLevel");
    // A group that the reply leaves out keeps the level it had, which is 1 at the start.
    for (AllianceBossGroup& group : groups_) group.curCanPutLevel = levels.integer(group.id, group.curCanPutLevel);
    curWeekDay = reply.integer("week");
    donateItemNum = reply.integer("itemNum");
    dumpSelf();
    // Posted last, because observers read the fields set above as soon as they are told.
    CCSafeNotificationCenter::postNotification(ALLIANCEBOSS_GROUPINFO_BACK);
}

void AllianceBossController::dumpSelf() const {
    logging::line("AllianceBossController: boss \"" + lastPutBossId_ + "\" at " +
                  std::to_string(lastPutBossPositionIndex_) + " until " + Value(lastPutBossEndTime_).text() +
                  ", put today " + std::to_string(putCntToday) + ", week day " + std::to_string(curWeekDay) +
                  ", items " + std::to_string(donateItemNum));
}

void AllianceBossController::startBossDonate(int count) {
    strictRequest(
        this, "allianceBoss.donate", {{"count", count}},
        [](const Dictionary& reply) { getInstance().endBossDonate(reply); }, flyRefusal);
}

void AllianceBossController::endBossDonate(const Dictionary& reply) {
    flyInRewards(reply.array("reward"));
    // The stock is replaced by the server's figure rather than counted up here, and it has to be
    // in place before the notification, whose observer shows it.
    donateItemNum = reply.integer("itemNum");
    CCSafeNotificationCenter::postNotification(ALLIANCEBOSS_DONATE_BACK);
}

// The server is told the group and the level instead of the boss id, both read from the boss's
// row. The fields about the boss on the map stay as they are here; `endBossEnter` sets them from
// the next reply to `startGetGroupInfo`.
void AllianceBossController::startOpenBoss(const std::string& bossId, int index) {
    const AllianceBossInfo boss(bossId);
    strictRequest(this, "allianceBoss.openBoss",
                  {{"groupId", boss.getGroupId()}, {"level", boss.getLevel()}, {"pointId", index}},
                  [](const Dictionary&) { CCSafeNotificationCenter::postNotification(MSG_MAP_UPDATE); });
}

// A boss counts as gone once its end time is reached, without word from the server, although its
// id and tile remain stored. A tile index of 0 or less means that there is none. Callers should
// therefore check this id before they use the stored position or time.
std::string AllianceBossController::getAliveBossId() const {
    const bool isThere = lastPutBossPositionIndex_ > 0 && getTimeStamp() < lastPutBossEndTime_;
    return isThere ? lastPutBossId_ : std::string();
}

Dictionary AllianceBossController::getAliveBossPosition() const {
    return WorldController::getPointByIndex(lastPutBossPositionIndex_).dictionary();
}

void AllianceBossController::startGetRank() {
    const auto take = [](const Dictionary& reply) {
        // Must be read before the assignment below. As long as replies are empty, the next one
        // still counts as the first.
        const bool isFirst = getInstance().rankings_.empty();
        getInstance().rankings_ = reply;
        if (isFirst) CCSafeNotificationCenter::postNotification(ALLIANCEBOSS_RANK_FLUSH);
    };
    strictRequest(this, "allianceBoss.getRank", {}, take, ignoreRefusal);
}

/// Levels from the easiest on, each with its alliances by rank up to the first rank that is missing. Alliances of the
/// same rank follow each other, and the ranks after them may count on from all of them.
std::vector<BossRankItem> AllianceBossController::getRankData(const std::string& groupId, Scope scope) const {
    // Being sorted by key, the map puts the easiest level first whatever order the bosses have in
    // the reply.
    std::map<int, std::vector<BossRankItem>> levels;
    for (const auto& [bossId, scopes] : rankings_.dictionary(groupId).records()) {
        const int level = AllianceBossInfo(std::string(bossId)).getLevel();
        if (level <= 0) continue;
        for (const Dictionary& entry : scopes.array(std::to_string(static_cast<int>(scope))).records()) {
            // Looked up before the rank is checked, so a level whose entries have no valid rank
            // still gets its title row, while one without entries gets none.
            std::vector<BossRankItem>& alliances = levels[level];
            if (entry.integer("rank") <= 0) continue;
            alliances.push_back({.rank = entry.integer("rank"),
                                 .allianceName = entry.text("allianceName"),
                                 .abbr = entry.text("abbr"),
                                 .icon = entry.text("icon"),
                                 .leaderName = entry.text("leaderName"),
                                 .useTime = secondsOf(entry["useTime"])});
        }
    }
    std::vector<BossRankItem> list;
    for (auto& [level, alliances] : levels) {
        std::ranges::stable_sort(alliances, {}, &BossRankItem::rank);
        list.push_back({.titleLevel = level});
        int listed = 0;
        for (const BossRankItem& alliance : alliances) {
            // With ranks 1, 2, 2, 4, three rows are listed when 4 comes up, and 4 is not above 3 +
            // 1, so it is added. With 1, 2, 4 only two are listed, 4 is above 3, and the level
            // ends there.
            if (alliance.rank > listed + 1) break;
            list.push_back(alliance);
            ++listed;
        }
    }
    return list;
}
