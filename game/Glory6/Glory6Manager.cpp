#include "game/Glory6/Glory6Manager.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/command/NewArmyCommands.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonText.h"
#include "host/FunBuildController.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"

namespace {

FunBuildInfo highestBuilding(int type) {
    const int id = FunBuildController::getMaxLvBuildByType(type);
    return id > 0 ? FunBuildController::getFunbuildForLua(id) : FunBuildInfo();
}

/// The share of upkeep that effects leave for a kind of soldier.
double upkeepShare(const ArmyInfo& army) {
    constexpr int kFirstPairEffect = 2804;
    const int arm = Value(CCCommonUtilsForLua::getPropById(army.armyId(), "arm")).integer();
    const double reduction =
        arm >= 1 && arm <= 8 ? CCCommonUtilsForLua::getEffectValueByNum(kFirstPairEffect + (arm - 1) / 2) : 0;
    return std::max(0.01, 1 - reduction / 100);
}

void losePower(double power) {
    if (power <= 0) return;
    const PlayerInfo player = GlobalData::playerInfo();
    player.set("armyPower", player.get<double>("armyPower") - power);
    CCSafeNotificationCenter::postNotification(MSG_COLLECT_SOLDIER_ADD_POWER);
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_ARMY_DATA);
}

}  // namespace

void Glory6Manager::initConfig(const Dictionary& login) {
    const Dictionary config = login.dictionary("dataConfig");
    if (config.has("week_info")) {
        const Dictionary week = config.dictionary("week_info");
        const auto positive = [&](std::string_view key) {
            const double value = week.number(key);
            return value > 0 ? std::optional(value) : std::nullopt;
        };
        weakInterval_ = positive("k1");
        weakPermillage_ = positive("k2");
    }
    if (config.has("p6_arms")) {
        const Dictionary arms = config.dictionary("p6_arms");
        strengthening_ = {arms.text("k1"),    arms.integer("k2"), arms.integer("k3"),
                          arms.integer("k4"), arms.integer("k5"), arms.integer("k7")};
    }
    for (const Value& army : login.array("weakling")) takeIn(army.dictionary(), false);
    if (login.has("weaknessTime")) {
        lackOfFood_ = std::ceil(login.number("weaknessTime") / 1000);
        countsFrom_ = lastTick_ = LuaController::getWorldTime();
    }
}

void Glory6Manager::syncWeakArmy(const Dictionary& push) {
    for (const Value& army : push.array("weakling")) takeIn(army.dictionary(), true);
}

void Glory6Manager::takeIn(const Dictionary& sent, bool onlyCounts) {
    const std::string id = sent.text("id");
    if (id.empty()) return;
    const auto [army, isNew] = weakArmies_.try_emplace(id);
    WeakArmy& record = army->second;
    record.weakNum = std::max(0, sent.integer("weakness"));
    record.weakNumOutside = std::max(0, sent.integer("marchWeakness"));
    if (onlyCounts && !isNew) return;
    record.heal = std::max(0, sent.integer("heal"));
    record.finishTime = sent.number("finish");
    record.prepareToCure = 0;
}

bool Glory6Manager::isFunOpenByKey(std::string_view key) {
    return CCCommonUtilsForLua::isFunOpenByKey("p6_all") && CCCommonUtilsForLua::isFunOpenByKey(key);
}

bool Glory6Manager::isNeedUnlock(std::string_view buildingUuid) {
    const FunBuildInfo building = FunBuildController::getFunBuildInfoByUuid(buildingUuid);
    constexpr int kStars = 5;
    if (building.starNum() != kStars) return false;
    if (building.gloryUnlockType().empty() || building.gloryUnlockValue().empty()) return false;
    return !building.gloryUnlock();
}

bool Glory6Manager::isNewArmyBuildUnlock() {
    const FunBuildInfo barracks = highestBuilding(FUN_BUILD_NEWARMY);
    if (!barracks) return false;
    return (barracks.gloryUnlockType().empty() && barracks.gloryUnlockValue().empty()) || barracks.gloryUnlock();
}

std::vector<ArmyInfo> Glory6Manager::newArmies() {
    std::vector<ArmyInfo> armies;
    for (const auto& [id, record] : ArmyInfo::armyList()) {
        if (CCCommonUtilsForLua::getPropById(id, "new_arms") == "1") armies.emplace_back(record);
    }
    // Smaller armies come first: they get the room in the cure building.
    std::sort(armies.begin(), armies.end(), [](const ArmyInfo& a, const ArmyInfo& b) {
        const auto key = [](const ArmyInfo& army) {
            return std::pair(army.free() + army.march(), Value(army.armyId()).integer64());
        };
        return key(a) < key(b);
    });
    return armies;
}

int Glory6Manager::getNewArmsTotalUpkeep() {
    constexpr int kUpkeepEffect = 64;
    constexpr int kNewArmyUpkeepEffect = 2024;
    const double reduction = CCCommonUtilsForLua::getEffectValueByNum(kUpkeepEffect) +
                             CCCommonUtilsForLua::getEffectValueByNum(kNewArmyUpkeepEffect);
    const double share = std::max(0.0, 1 - reduction / 100);
    double food = 0;
    for (const ArmyInfo& army : newArmies()) {
        food += army.upkeep() * share * upkeepShare(army) * static_cast<double>(army.free() + army.march());
    }
    return Value(std::ceil(food)).integer();
}

std::int64_t Glory6Manager::getTotalCure() const {
    std::int64_t total = 0;
    for (const auto& [id, army] : weakArmies_) total += army.heal;
    return total;
}

std::int64_t Glory6Manager::getWeakTotalNum() const {
    std::int64_t total = 0;
    for (const auto& [id, army] : weakArmies_) total += army.weakNum + army.heal;
    return total;
}

std::int64_t Glory6Manager::getCureRemainCapacity() const {
    return std::max<std::int64_t>(0, highestBuilding(FUN_BUILD_NEWARMY_CURE).para1() - getWeakTotalNum());
}

std::string Glory6Manager::getArmyWeakMsg() const {
    if (!isFunOpenByKey("p6_weak")) return {};
    std::string line = getLang("5000075") + CC_CMDITOA(getWeakTotalNum()) + "/" +
                       CC_CMDITOA(highestBuilding(FUN_BUILD_NEWARMY_CURE).para1());
    std::replace(line.begin(), line.end(), ':', ' ');
    return line;
}

void Glory6Manager::cancelCure() {
    for (auto& [id, army] : weakArmies_) {
        army.weakNum += army.heal;
        army.heal = 0;
    }
}

void Glory6Manager::cureComplete(std::string_view queueUuid) {
    Glory6CureCompleteCmd::create(std::string(queueUuid))->send();
}

void Glory6Manager::weakCureComplete(const Dictionary& reply) {
    for (const Value& entry : reply.array("army")) {
        const Dictionary cured = entry.dictionary();
        const std::string id = cured.text("id");
        ArmyInfo::byId(id).setFree(cured.integer64("free"));
        if (const auto army = weakArmies_.find(id); army != weakArmies_.end())
            army->second.heal = army->second.prepareToCure = 0;
    }
}

void Glory6Manager::syncArmyTrain(const std::string& armyId, std::int64_t num) {
    if (const ArmyInfo army = ArmyInfo::byId(armyId)) army.setTrain(num);
}

void Glory6Manager::syncWeakArmyByCure(std::string_view armys) {
    for (const std::string& pair : CCCommonUtilsForLua::splitString(armys, "|")) {
        const auto parts = CCCommonUtilsForLua::splitString(pair, ";");
        if (parts.size() < 2) continue;
        const auto army = weakArmies_.find(parts[0]);
        if (army == weakArmies_.end()) continue;
        army->second.heal = Value(parts[1]).integer64();
        army->second.weakNum -= army->second.heal;
    }
}

void Glory6Manager::finishCureNewArmy() {
    for (auto& [id, weak] : weakArmies_) {
        const ArmyInfo army = ArmyInfo::byId(id);
        army.setFree(army.free() + weak.heal);
        weak.heal = weak.prepareToCure = 0;
    }
}

void Glory6Manager::updateWeakInClient() {
    if (!weakInterval_ || !weakPermillage_ || !lackOfFood_ || !isNewArmyBuildUnlock() || !isFunOpenByKey("p6_weak"))
        return;
    const double now = LuaController::getWorldTime();
    const ResourceInfo resources = GlobalData::resourceInfo();
    if (resources.amount("lFood") > 0 || resources.amount("lFood_bind") > 0) {
        // The clock only pauses while there is food.
        countsFrom_ += now - lastTick_;
        lastTick_ = now;
        return;
    }
    settleOutside();
    lastTick_ = now;
    const double lacking = *lackOfFood_ + now - countsFrom_;
    if (lacking < *weakInterval_) return;
    weaken();
    lackOfFood_ = lacking - *weakInterval_;
    countsFrom_ = now;
}

/// Soldiers that weakened on a march are taken away once they are home; those who find no room die.
void Glory6Manager::settleOutside() {
    double power = 0;
    for (const ArmyInfo& army : newArmies()) {
        const auto found = weakArmies_.find(army.armyId());
        if (found == weakArmies_.end()) continue;
        WeakArmy& weak = found->second;
        const std::int64_t paid = std::min(army.free(), weak.weakNumOutside);
        if (paid <= 0) continue;
        const std::int64_t housed = std::min(paid, getCureRemainCapacity());
        army.setFree(army.free() - paid);
        weak.weakNum += housed;
        weak.weakNumOutside -= paid;
        power += std::floor(static_cast<double>(paid) * army.power());
    }
    losePower(power);
}

void Glory6Manager::weaken() {
    double power = 0;
    for (const ArmyInfo& army : newArmies()) {
        const auto weak = weakArmies_.find(army.armyId());
        const std::int64_t outside = weak == weakArmies_.end() ? 0 : weak->second.weakNumOutside;
        const double healthy = static_cast<double>(army.free() + army.march() - outside);
        power += moveToBuilding(army, Value(std::ceil(healthy * *weakPermillage_ / 1000)).integer());
    }
    losePower(power);
}

/// Answers the power that is lost. While the cure building is full nobody weakens; beyond its room soldiers die.
double Glory6Manager::moveToBuilding(const ArmyInfo& army, std::int64_t count) {
    const std::int64_t room = getCureRemainCapacity();
    if (room <= 0 || count <= 0) return 0;
    const std::int64_t dying = std::max<std::int64_t>(0, count - room);
    const std::int64_t weakened = count - dying;
    const std::int64_t moved = std::min(weakened, army.free());
    WeakArmy& weak = weakArmies_[army.armyId()];
    weak.weakNum += moved;
    weak.weakNumOutside += weakened - moved;
    const std::int64_t died = std::min(dying, army.free() - moved);
    army.setFree(army.free() - moved - died);
    return std::floor(static_cast<double>(moved + died) * army.power());
}
