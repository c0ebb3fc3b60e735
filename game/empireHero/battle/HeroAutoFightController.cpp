/*
 * Takes in the server's account of the idle battle, keeps it in fields and tells the screens by
 * notifications. processGetIdleInfo does most of it, and its order matters: the fighters are
 * chosen from the new formation, and startFight reads who was chosen. The scene is held only by a
 * weak pointer, so a new formation restarts the fight only while a scene exists.
 */
#include "game/empireHero/battle/HeroAutoFightController.h"

#include "CommonLib/Format.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Random.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/BattleNotifications.h"
#include "game/empireHero/battle/HeroAutoFightScene.h"
#include "host/BuildingType.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/FunBuildController.h"
#include "host/LocalNotice.h"

namespace {

std::set<std::string> idsOf(const Array& list) {
    std::set<std::string> ids;
    for (const Value& id : list) ids.insert(id.text());
    return ids;
}

/// The device tells the player when the heroes can carry no more.
void announceFullBags(double lastReward) {
    constexpr int kNotice = 700323, kFlag = 22;
    const int hall = FunBuildController::getMaxLvBuildByType(FUN_BUILD_HEROHALL);
    const FunBuildInfo building = hall ? FunBuildController::getFunbuildForLua(hall) : FunBuildInfo();
    if (!building) return;
    // The building's value is in minutes and the rest in seconds. With 480 minutes and a reward
    // taken 100 minutes ago, 28800 - 6000 = 22800 seconds are left.
    const double left = secondsOf(lastReward) + building.get<double>("para1") * 60 - getTimeStamp();
    if (left > 0) pushNotice(kNotice, left, getLang("700323"), "0", "6", kFlag);
}

/// Whether the player should look after his heroes again.
bool GetEmpireHeroLastRewardTime() {
    const double last = secondsOf(heroHall().getHeroAutoFightController()->m_lastGetRewardTime);
    // A time of 0 means never and gives false. Exactly one hour isn't enough yet.
    return last > 0 && getTimeStamp() - last > SEC_OF_HOUR;
}

const HostFunctionRows functions{{"GetEmpireHeroLastRewardTime", answers<&GetEmpireHeroLastRewardTime>}};

}  // namespace

void HeroAutoFightController::changeAutoFightScene(const ItemId& stage) { heroHall().beginIdle(stage.text()); }

void HeroAutoFightController::processGetIdleInfo(const Dictionary& info, bool changeEmbattle) {
    takeRewardTime(info.number("lastReward"));

    m_heroFormationInfo.clear();
    for (const auto& [slot, hero] : info.dictionary("em")) m_heroFormationInfo[Value(slot).integer()] = hero.text();

    heroHall().updateExp(info.number("exp"));

    const int stage = info.integer("current");
    // Compared before m_curSceneId is overwritten. A stage of 0 in the reply keeps the old one and
    // starts nothing.
    const bool isNewStage = stage != 0 && stage != m_curSceneId;
    if (stage != 0) m_curSceneId = stage;
    if (isNewStage || (stage != 0 && changeEmbattle)) {
        randomMonster();
        randomHero();
    }
    const auto scene = getScene();
    if (stage != 0 && changeEmbattle && scene) scene->startFight();

    finishChapters = idsOf(info.array("finishChapters"));
    finishPhases = idsOf(info.array("finishPhases"));

    // Replaces the old yield and doesn't add to it, so a repeated reply counts nothing twice.
    pending = {.exp = info.integer("tmpExp"), .items = {}};
    for (const auto& [item, count] : info.dictionary("tmpRewards")) pending.items[item] = count.integer();
    // Sent last, so that listeners find all the fields updated.
    CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_REWARD);
}

void HeroAutoFightController::processBeginIdle(const Dictionary& info) {
    processGetIdleInfo(info);
    CCSafeNotificationCenter::postNotification(MSG_REF_AUTOBATTLE_VIEW);
}

void HeroAutoFightController::takeRewardTime(double lastReward) {
    // Many replies can carry the same time; only a changed one schedules the notice.
    if (lastReward == m_lastGetRewardTime) return;
    m_lastGetRewardTime = lastReward;
    announceFullBags(lastReward);
}

std::shared_ptr<HeroAutoFightScene> HeroAutoFightController::initFightScene(const std::vector<Node*>& heroSeats,
                                                                            const std::vector<Node*>& monsterSeats) {
    const auto scene = std::make_shared<HeroAutoFightScene>(heroSeats, monsterSeats);
    m_heroAutoFightScene = scene;
    scene->startFight();
    return scene;
}

void HeroAutoFightController::randomMonster() {
    constexpr int kMonsters = 3;
    m_monsterId = 1 + randomBelow(kMonsters);
}

void HeroAutoFightController::randomHero() {
    constexpr std::size_t kSeen = 3;
    m_autoFightFormation.clear();
    // No draw in spite of the name: the map is ordered by slot, so heroes in slots 2, 4, 5 and 6
    // give those of 2, 4 and 5.
    for (const auto& [slot, hero] : m_heroFormationInfo) {
        if (m_autoFightFormation.size() < kSeen) m_autoFightFormation.push_back(hero);
    }
}
