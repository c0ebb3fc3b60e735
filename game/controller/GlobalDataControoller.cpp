/*
 * Gives the other controllers one static way to the host's player, resource, VIP and clock data.
 * The readers keep nothing here: each asks the host anew, so an answer holds only for the moment
 * of the call. The two writers, for gold and for resources, first change the host's objects and
 * then post the same notification, so that whoever listens reads the new amounts.
 */
#include "game/controller/GlobalDataControoller.h"

#include "CommonLib/debug.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/DayEnd.h"
#include "host/GameClock.h"
#include "host/GameSettings.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"
#include "host/VipUtil.h"

std::string GlobalDataCtr::getPlayerName() { return GlobalData::playerInfo().name(); }
std::string GlobalDataCtr::getUuid() {
    const std::string uid = GlobalData::playerInfo().uid();
    MyPrint(uid);
    return uid;
}
std::string GlobalDataCtr::getAnalyticID() { return GlobalData::analyticID(); }

double GlobalDataCtr::getPlayerGold() { return GlobalData::playerInfo().gold(); }

void GlobalDataCtr::setPlayerGold(double gold, bool isAbsolute) {
    const PlayerInfo player = GlobalData::playerInfo();
    // Without a player neither the gold changes nor does anyone hear of a change.
    if (!player) return;
    // With 100 in hand, 30 leaves 30 when absolute and 130 when not; a negative relative amount
    // takes gold away.
    player.setGold(isAbsolute ? gold : player.gold() + gold);
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
}

void GlobalDataCtr::updateResourceInfo(const Dictionary& resource) {
    struct Name {
        const char* sent;
        const char* kept;
    };
    constexpr Name names[] = {{"food", "lFood"}, {"wood", "lWood"}, {"stone", "lStone"}, {"iron", "lIron"}};
    if (resource.empty()) return;
    const ResourceInfo resources = GlobalData::resourceInfo();
    for (const Name& name : names) {
        for (const std::string bound : {"", "_bind"}) {
            const Value* amount = resource.find(name.sent + bound);
            // A resource that the reply leaves out keeps its amount, while one sent as 0 is set to
            // 0. "food_bind" goes to "lFood_bind" in the same way as "food" to "lFood".
            if (amount) resources.setAmount(name.kept + bound, amount->number());
        }
    }
    CCSafeNotificationCenter::postNotification(MSG_CITY_RESOURCES_UPDATE);
}

int GlobalDataCtr::getPlayerVipLevel() {
    const PlayerInfo player = GlobalData::playerInfo();
    // The two levels are added: 10 from the points and an SVIP level of 2 answer 12.
    return VipUtil::getVipLevel(player.vipPoints()) + player.SVIPLevel();
}

double GlobalDataCtr::getPlayerVipEndTime() { return GlobalData::playerInfo().vipEndTime(); }
Dictionary GlobalDataCtr::getMonthCardInfoList() { return GlobalData::monthCardInfoList(); }

double GlobalDataCtr::getTimeZone() { return GlobalData::object().call<double>("getTimeZone"); }
int GlobalDataCtr::getCurServerId() { return GlobalData::playerInfo().currentServerId(); }

double GlobalDataCtr::getTomorrowTime() {
    const double reset = GlobalData::tomorrowTime();
    // The stored reset is the answer just when the clock stands exactly on it; at other moments
    // the host's end of day is.
    return getTimeStamp() == reset ? reset : GlobalData::endOfDay();
}
