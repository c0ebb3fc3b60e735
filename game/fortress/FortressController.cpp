#include "game/fortress/FortressController.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "game/controller/ActivityController.h"
#include "game/fortress/FortressNotifications.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"
#include "host/PlayerInfo.h"
#include "host/ServerInfo.h"

void FortressController::parseConfig(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    const Dictionary expedition = config.dictionary("17_wk");
    openLevel = expedition.integer("k8", openLevel);
    m_maxAllot = expedition.integer("k7", m_maxAllot);
    m_healEff = expedition.integer("k9", m_healEff);
    throneRate = config.dictionary("wk_info_new1").number("k13", throneRate);
}

void FortressController::parseActivityPanelInfo(const Dictionary& info) {
    curStage_ = info.integer("state", curStage_);
    extraCount_ = info.integer("count", extraCount_);
    myPoint_ = info.number("score", myPoint_);
    myAllPoint_ = info.number("alliancescore", myAllPoint_);
    if (info.has("rewardlist")) rewardedList_ = info.array("rewardlist");
    if (info.has("kingdominfolist")) kingdoms_ = info.array("kingdominfolist");
    CCSafeNotificationCenter::postNotification(kFortressPoints);
}

void FortressController::startGetPointData() {
    request("newexpidition.activityinfo", {}, [this](const Dictionary& reply) { parseActivityPanelInfo(reply); });
}

bool FortressController::isClaimed(const std::string& milestone) const {
    return std::any_of(rewardedList_.begin(), rewardedList_.end(),
                       [&](const Value& id) { return id.text() == milestone; });
}

bool FortressController::isHasRewardNotGet() const {
    constexpr int kHonourFrom = 30, kPersonal = 1;
    const int castle = FunBuildController::getMainCityLv();
    const int level = castle >= kHonourFrom ? castle + FunBuildController::getMainCityHonorLv() : castle;
    const Dictionary milestones = getGroupByKey("new_wk_person_reward");
    return std::any_of(milestones.begin(), milestones.end(), [&](const auto& entry) {
        const Dictionary row = entry.second.dictionary();
        const double points = row.integer("type") == kPersonal ? myPoint_ : myAllPoint_;
        return row.integer("stage") == curStage_ && row.integer("castle_min") <= level &&
               level <= row.integer("castle_max") && row.number("target") <= points &&
               !isClaimed(row.text("id", entry.first));
    });
}

bool FortressController::checkServerCanJoin(int serverId) const {
    if (curStage_ != kThroneBattle || serverId <= 0) return false;
    if (CCCommonUtilsForLua::isKuaFuWangZhan() && serverId == GlobalData::playerInfo().get<int>("crossFightSrcServerId"))
        return true;
    if (serverId == GlobalData::playerInfo().selfServerId()) return false;
    for (const Value& kingdom : kingdoms_) {
        if (kingdom.dictionary().integer("serverid") == serverId) return true;
    }
    return false;
}

int FortressController::getMyOwnServerId() {
    const int source = GlobalData::playerInfo().get<int>("crossFightSrcServerId");
    return source > 0 ? source : GlobalData::playerInfo().selfServerId();
}

int FortressController::getKingThroneServerId() const {
    const int own = getMyOwnServerId();
    for (const Value& kingdom : kingdoms_) {
        const int server = kingdom.dictionary().integer("serverid");
        if (server != own) return server;
    }
    return 0;
}

std::string FortressController::getFortressStageName(int stage) {
    for (const auto& [id, row] : getGroupByKey("new_wk_reward")) {
        const Dictionary fields = row.dictionary();
        if (fields.has("stage") && fields.integer("stage") == stage) return getLang(fields.text("name"));
    }
    return {};
}

bool FortressController::canJoinWKActivity() const {
    return ActivityController::isActivityOpen("57155") &&
           FunBuildController::getMainCityLv() + FunBuildController::getMainCityHonorLv() >= openLevel;
}
