/*
 * Keeps the state of the expedition and answers questions about it from that state and from the
 * configuration tables. Requests leave through commands, whose replies come back to the matching
 * end method; that one stores the news first and posts a notification last, so views that redraw
 * on it read finished state. The stage is the key to most of the rest: milestones, rank rewards
 * and the way to the other server are chosen by it. Stage data is built on demand and kept, while
 * milestones are picked anew at each call.
 */
#include "game/fortress/FortressController.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressCommand.h"
#include "game/fortress/FortressNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/ExpeditionValues.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"

namespace {

/// What configuration says of a stage; empty for one that it doesn't know.
Dictionary rowOf(int stage) {
    for (const auto& [id, row] : getGroupByKey("new_wk_reward").records()) {
        // A row with a blank stage is passed over, as it could otherwise be taken for stage 0.
        if (!row.text("stage").empty() && row.integer("stage") == stage) return row;
    }
    return {};
}

/// Milestones count honour from level 30 on.
int levelForMilestones() {
    // A castle of 30 with honour 5 counts as 35, while one of 29 stays 29 whatever its honour.
    constexpr int kHonourFrom = 30;
    const int castle = FunBuildController::getMainCityLv();
    return castle >= kHonourFrom ? castle + FunBuildController::getMainCityHonorLv() : castle;
}

}  // namespace

// Groups that the login data lacks leave the defaults in place; without "wk_info_new1", for
// instance, throneRate stays as it was.
void FortressController::parseConfig(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("17_wk")) {
        const Dictionary expedition = config.dictionary("17_wk");
        openLevel = expedition.integer("k8");
        m_maxAllot = expedition.integer("k7");
        m_healEff = expedition.integer("k9");
    }
    if (config.has("wk_info_new1")) throneRate = config.dictionary("wk_info_new1").number("k13");
}

// The data may be partial: a field that is absent keeps its last value. A list of kingdoms or
// rewards that does come replaces the old one whole.
void FortressController::parseActivityPanelInfo(const Dictionary& info) {
    curStage_ = info.integer("state", curStage_);
    expeditionValues::setStage(curStage_);
    myPoint_ = info.number("score", myPoint_);
    myAllPoint_ = info.number("alliancescore", myAllPoint_);
    extCnt_ = info.integer("count", extCnt_);
    if (info.has("kingdominfolist")) {
        countryData_.clear();
        for (const Dictionary& kingdom : info.array("kingdominfolist").records()) countryData_.emplace_back(kingdom);
    }
    // Views read the player's own kingdom at index 0, so the pair is turned round when the server
    // sends it the other way. A pair already in order stays as it is.
    if (countryData_.size() == 2 && countryData_[0].serverid != getMyOwnServerId())
        std::swap(countryData_[0], countryData_[1]);
    // A negative rank becomes 0, which stands for no place.
    myCurRank_ = std::max(0, info.integer("rank", myCurRank_));
    if (info.has("rewardlist")) rewardedList_ = info.array("rewardlist");
    if (info.has("isMyThroneOccupy")) isMyThroneOccupy_ = tonumber(info["isMyThroneOccupy"]) == 1;
    if (info.has("isOccupyOtherThrone")) isOccupyOtherThrone_ = tonumber(info["isOccupyOtherThrone"]) == 1;
    const ActivityObj event = ActivityController::getActObj(kActivity);
    if (event && info.has("endTime"))
        expeditionValues::setEndTime(event, std::max(0.0, changeTime(secondsOf(info["endTime"]))));
    CCSafeNotificationCenter::postNotification(kFortressPoints);
}

void FortressController::startGetPointData() { std::make_shared<FortressPointCommand>()->send(); }

const FortressStageData* FortressController::getCurStageData() {
    if (!stageDatas_.contains(curStage_)) {
        const Dictionary row = rowOf(curStage_);
        if (row.empty()) return nullptr;
        // The row's rewards are requested once, when the stage is first stored. A map doesn't move
        // its entries when others are added, so pointers given out earlier stay valid. An unknown
        // stage isn't stored and is looked up again next time.
        stageDatas_.emplace(curStage_, row).first->second.checkAndRequestRewardData();
    }
    return &stageDatas_.at(curStage_);
}

std::string FortressController::getFortressStageName(int stage) {
    const std::string name = rowOf(stage).text("name");
    return name.empty() ? std::string() : getLang(name);
}

// The first band that the rank wins decides, so the order in configuration matters if bands
// overlap. An unknown stage has an empty row, hence no bands and an empty result.
std::string FortressController::getRwdIdByRankAndStage(int rank, int stage) {
    const FortressStageData data(rowOf(stage));
    const auto& bands = data.getRankRewardArr();
    const auto band =
        std::ranges::find_if(bands, [&](const FortressStageRankRwdData& each) { return each.isWonBy(rank); });
    return band == bands.end() ? std::string() : band->rwdId();
}

std::vector<FortressMilestone> FortressController::getPointArrayByType(FortressMilestone::Type type) const {
    const int level = levelForMilestones();
    std::vector<FortressMilestone> milestones;
    for (const auto& [id, value] : getGroupByKey("new_wk_person_reward")) {
        // Both castle limits are inclusive. A row without a stage reads as -1, so that it doesn't
        // pass for stage 0.
        const Dictionary row = value.dictionary();
        if (row.integer("type") != type || row.integer("stage", -1) != curStage_ || level < row.integer("castle_min") ||
            level > row.integer("castle_max"))
            continue;
        FortressMilestone milestone{.id = row.text("id", id),
                                    .type = type,
                                    .target = row.number("target"),
                                    .reward = row.text("reward"),
                                    .name = row.text("name"),
                                    .value = row.text("value")};
        // A text such as "12;3" gives science 12 at level 3. Any other number of parts leaves the
        // milestone without a science.
        if (const auto science = splitString(row.text("science_quest"), ";"); science.size() == 2) {
            milestone.scienceId = science[0];
            milestone.scienceLevel = Value(science[1]).integer();
        }
        milestones.push_back(std::move(milestone));
    }
    std::ranges::stable_sort(milestones, {}, &FortressMilestone::target);
    // Each milestone starts where the one before it ends, which needs the sorted order: targets
    // 100, 300 and 600 give the second a bottom of 100 and the third one of 300. The first keeps
    // its default.
    for (std::size_t i = 1; i < milestones.size(); ++i) milestones[i].bottom = milestones[i - 1].target;
    return milestones;
}

// Ids are compared as text, whatever type the server sent. An empty id counts as not taken.
bool FortressController::isHasGetReward(const std::string& milestone) const {
    return !milestone.empty() && std::any_of(rewardedList_.begin(), rewardedList_.end(),
                                             [&](const Value& id) { return id.text() == milestone; });
}

bool FortressController::isHasRewardNotGet() const {
    for (const auto type : {FortressMilestone::kPersonal, FortressMilestone::kAlliance}) {
        for (const FortressMilestone& milestone : getPointArrayByType(type)) {
            // Reaching the target exactly is enough: 300 points open a milestone of 300.
            if (milestone.target <= pointsFor(type) && !isHasGetReward(milestone.id)) return true;
        }
    }
    return false;
}

void FortressController::startGetReward(const FortressMilestone& milestone) {
    if (milestone.type == FortressMilestone::kPersonal) std::make_shared<FortressGetMyRwdCommand>(milestone.id)->send();
    else std::make_shared<FortressGetAllRwdCommand>(milestone.id)->send();
}

// Shared by both kinds of claim. The list of taken rewards is replaced before the callers post
// their notification, so the redraw already counts this claim.
void FortressController::takeClaim(const Dictionary& reply) {
    flyInRewards(reply.array("rewardinfo"));
    if (reply.has("rewardlist")) rewardedList_ = reply.array("rewardlist");
}

void FortressController::endGetMyRwd(const Dictionary& reply) {
    takeClaim(reply);
    CCSafeNotificationCenter::postNotification(kFortressMyReward);
}

void FortressController::endGetAllRwd(const Dictionary& reply) {
    takeClaim(reply);
    CCSafeNotificationCenter::postNotification(kFortressAllReward);
}

void FortressController::startGetHistoryData() { std::make_shared<FortressGetHistoryCommand>()->send(); }

void FortressController::endGetHistoryData(const Dictionary& reply) {
    // A reply without the list keeps the known history, while an empty list clears it.
    if (!reply.has("ranklist")) return;
    historyData_.clear();
    for (const Dictionary& record : reply.array("ranklist").records()) historyData_.emplace_back(record);
    std::ranges::stable_sort(historyData_, std::greater(), &FortressResult::begintime);
    CCSafeNotificationCenter::postNotification(kFortressHistory);
}

int FortressController::getMyOwnServerId() {
    const int source = GlobalData::playerInfo().crossFightSrcServerId();
    return source > 0 ? source : GlobalData::playerInfo().selfServerId();
}

// Searches by server instead of taking index 1, so it doesn't depend on the order or on both
// kingdoms being known.
int FortressController::getTargetServerId() const {
    const int own = getMyOwnServerId();
    const auto other =
        std::ranges::find_if(countryData_, [&](const FortressKingdom& kingdom) { return kingdom.serverid != own; });
    return other == countryData_.end() ? 0 : other->serverid;
}

bool FortressController::checkServerCanJoin(int serverId) const {
    if (curStage_ != kThroneBattle || serverId <= 0) return false;
    const auto player = GlobalData::playerInfo();
    // The way home is open to a visitor without a look at the list of kingdoms.
    if (CCCommonUtilsForLua::isKuaFuWangZhan() && serverId == player.crossFightSrcServerId()) return true;
    return serverId != player.selfServerId() &&
           std::ranges::find(countryData_, serverId, &FortressKingdom::serverid) != countryData_.end();
}

bool FortressController::canJoinWKActivity() const {
    // Honour counts here at any castle level, unlike in levelForMilestones: 20 with honour 5 meets
    // an openLevel of 25.
    return ActivityController::isActivityOpen(kActivity) &&
           FunBuildController::getMainCityLv() + FunBuildController::getMainCityHonorLv() >= openLevel;
}
