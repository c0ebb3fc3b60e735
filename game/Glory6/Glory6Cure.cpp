// The new army's manager: who weakens while food is lacking, and who is cured.
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/command/NewArmyCommands.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonText.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/ResourceInfo.h"

namespace {

void losePower(double power) {
    // With no loss, neither the player's power nor the two notifications are touched.
    if (power <= 0) return;
    const PlayerInfo player = GlobalData::playerInfo();
    player.set("armyPower", player.get<double>("armyPower") - power);
    CCSafeNotificationCenter::postNotification(MSG_COLLECT_SOLDIER_ADD_POWER);
    CCSafeNotificationCenter::postNotification(MSG_UPDATE_ARMY_DATA);
}

// Rounded down for each call: 3 soldiers of power 1.5 count as 4, so two such groups lose 8 and
// not 9.
double powerOf(const ArmyInfo& army, std::int64_t count) {
    return std::floor(static_cast<double>(count) * army.power());
}

/// What a cure takes of what the training costs, after everything that lowers it.
double cureShare(const ArmyInfo& army, const std::string& armyId, int firstPairEffect, double training) {
    // The pair's index is added to the first effect number: index 2 after 2808 reads effect 2810.
    // An army without a pair gets no reduction.
    const auto pair = armPair(Value(fieldOf(armyId, "arm")).integer());
    const double reduction = pair ? CCCommonUtilsForLua::getEffectValueByNum(firstPairEffect + *pair) : 0;
    // At least 1 of 100 remains: a reduction of 20 leaves 80, and one of 120 is held at 1.
    // weak_res then applies to what is left.
    return portion(portion(training, std::max(1.0, 100 - reduction)), army.weak_res());
}

// The getter passed in chooses the resource. The whole batch is multiplied before the fraction is
// cut off, so 10.9 costs 10, and curing in small groups may give another sum.
std::int64_t cureCost(const std::string& armyId, std::int64_t num, double (ArmyInfo::*each)() const) {
    constexpr int kCheaperResources = 2808;
    const ArmyInfo army = ArmyInfo::byId(armyId);
    return static_cast<std::int64_t>(
        cureShare(army, armyId, kCheaperResources, (army.*each)() * static_cast<double>(num)));
}

}  // namespace

void Glory6Manager::syncWeakArmy(const Dictionary& push) {
    for (const Dictionary& army : push.array("weakling").records()) takeIn(army, true);
}

void Glory6Manager::takeIn(const Dictionary& sent, bool onlyCounts) {
    const std::string id = sent.text("id");
    if (id.empty()) return;
    // try_emplace leaves a known record as it is, and isNew tells whether the fields below still
    // need their first values.
    const auto [army, isNew] = armyWeakInfo_.try_emplace(id);
    WeakArmy& record = army->second;
    record.weakNum = std::max(0, sent.integer("weakness"));
    record.weakNumOutside = std::max(0, sent.integer("marchWeakness"));
    // A push of counts must not disturb a running cure: a known army with 50 healing keeps them
    // when its weakness changes to 30. A new army takes all fields.
    if (onlyCounts && !isNew) return;
    record.heal = std::max(0, sent.integer("heal"));
    record.finishTime = sent.number("finish");
    record.prepareToCure = 0;
}

std::vector<std::string> Glory6Manager::getWeakListData() const {
    std::vector<std::string> ids;
    for (const auto& [id, army] : armyWeakInfo_) {
        if (army.weakNum > 0) ids.push_back(id);
    }
    // Compared as numbers, since as text "10" would come before "9".
    std::sort(ids.begin(), ids.end(), [](const Value& a, const Value& b) { return a.integer64() < b.integer64(); });
    return ids;
}

const WeakArmy* Glory6Manager::weakArmy(const std::string& armyId) const { return findIn(armyWeakInfo_, armyId); }

void Glory6Manager::prepareToCure(const std::string& armyId, std::int64_t count) {
    // Just notes the choice; no soldiers move yet, and an unknown army is ignored.
    if (auto* army = findIn(armyWeakInfo_, armyId)) army->prepareToCure = count;
}

// Also writes: it replaces each army's chosen count. With true, armies of 30 and 20 weak are
// chosen whole and 50 is returned; with false the choices are cleared and the result is 0.
std::int64_t Glory6Manager::getCureSoilderWeakNum(bool all) {
    std::int64_t total = 0;
    for (auto& [id, army] : armyWeakInfo_) total += army.prepareToCure = all ? army.weakNum : 0;
    return total;
}

std::int64_t Glory6Manager::getTotalCure() const {
    std::int64_t total = 0;
    for (const auto& [id, army] : armyWeakInfo_) total += army.heal;
    return total;
}

std::int64_t Glory6Manager::getWeakTotalNum() const {
    std::int64_t total = 0;
    // Soldiers being healed still take up room; those weakened on a march do not.
    for (const auto& [id, army] : armyWeakInfo_) total += army.weakNum + army.heal;
    return total;
}

std::int64_t Glory6Manager::getCureCapacity() { return highestBuilding(FUN_BUILD_NEWARMY_CURE).para1(); }

std::int64_t Glory6Manager::getCureRemainCapacity() const {
    // With room for 100, 60 weak and 30 healing leave 10. An overfull building gives 0, not a
    // negative room.
    return std::max<std::int64_t>(0, getCureCapacity() - getWeakTotalNum());
}

std::string Glory6Manager::getArmyWeakMsg() const {
    if (!isFunOpenByKey("p6_weak")) return {};
    std::string line = getLang("5000075") + CC_CMDITOA(getWeakTotalNum()) + "/" + CC_CMDITOA(getCureCapacity());
    std::replace(line.begin(), line.end(), ':', ' ');
    return line;
}

// What a cure takes. Each kind is rounded by itself.

std::int64_t Glory6Manager::getCureFood(const std::string& armyId, std::int64_t num) {
    return cureCost(armyId, num, &ArmyInfo::food);
}
std::int64_t Glory6Manager::getCureWood(const std::string& armyId, std::int64_t num) {
    return cureCost(armyId, num, &ArmyInfo::wood);
}
std::int64_t Glory6Manager::getCureIron(const std::string& armyId, std::int64_t num) {
    return cureCost(armyId, num, &ArmyInfo::iron);
}
std::int64_t Glory6Manager::getCureStone(const std::string& armyId, std::int64_t num) {
    return cureCost(armyId, num, &ArmyInfo::stone);
}

std::int64_t Glory6Manager::getCureItem(const std::string& armyId, std::int64_t num) {
    constexpr int kLessFineIron = 2812;
    const ArmyInfo army = ArmyInfo::byId(armyId);
    const double training = portion(static_cast<double>(num), army.fine_iron());
    // Rounded up, unlike the resources: a need of 2.1 takes 3.
    return static_cast<std::int64_t>(std::ceil(cureShare(army, armyId, kLessFineIron, training)));
}

std::int64_t Glory6Manager::getCureTime(const std::string& armyId, std::int64_t num) {
    const ArmyInfo army = ArmyInfo::byId(armyId);
    // The reductions of cureShare don't apply to time; weak_time alone scales it.
    return static_cast<std::int64_t>(portion(army.seconds() * static_cast<double>(num), army.weak_time()));
}

void Glory6Manager::syncWeakArmyByCure(std::string_view armys) {
    // The text reads "id;count|id;count". For "107;30", an army with 50 weak ends with 30 healing
    // and 20 weak. Each call subtracts again, so one cure must be applied once. Incomplete pairs
    // and unknown armies are skipped.
    for (const std::string& pair : CCCommonUtilsForLua::splitString(armys, "|")) {
        const auto parts = CCCommonUtilsForLua::splitString(pair, ";");
        if (parts.size() < 2) continue;
        auto* army = findIn(armyWeakInfo_, parts[0]);
        if (!army) continue;
        army->heal = Value(parts[1]).integer64();
        army->weakNum = std::max<std::int64_t>(0, army->weakNum - army->heal);
    }
}

void Glory6Manager::cancelCure() {
    for (auto& [id, army] : armyWeakInfo_) {
        // Added back before heal is cleared. The total is unchanged, so the room left stays the
        // same.
        army.weakNum += army.heal;
        army.heal = 0;
    }
}

void Glory6Manager::finishCureNewArmy() {
    for (auto& [id, weak] : armyWeakInfo_) {
        const ArmyInfo army = ArmyInfo::byId(id);
        if (!army) continue;
        // Adds the healed soldiers from the local record, where weakCureComplete takes the
        // finished number from the reply. An army that can't be found keeps its heal.
        army.setFree(army.free() + weak.heal);
        weak.heal = weak.prepareToCure = 0;
    }
}

void Glory6Manager::cureComplete(std::string_view queueUuid) {
    std::make_shared<Glory6CureCompleteCmd>(std::string(queueUuid))->send();
}

void Glory6Manager::weakCureComplete(const Dictionary& reply) {
    for (const Dictionary& cured : reply.array("army").records()) {
        const std::string id = cured.text("id");
        const ArmyInfo army = ArmyInfo::byId(id);
        if (!army) continue;
        // The reply holds the total of free soldiers, so it replaces the count; adding heal as
        // well would count the cured twice.
        army.setFree(cured.integer64("free"));
        if (auto* weak = findIn(armyWeakInfo_, id)) weak->heal = weak->prepareToCure = 0;
    }
}

void Glory6Manager::updateWeakInClient() {
    if (!settings_.weakInterval || !settings_.weakPermillage || !lackOfFood_ || !isNewArmyBuildUnlock() ||
        !isFunOpenByKey("p6_weak"))
        return;
    const double now = getWorldTime();
    const ResourceInfo resources = GlobalData::resourceInfo();
    if (resources.amount("lFood") > 0 || resources.amount("lFood_bind") > 0) {
        // The clock only pauses while there is food.
        countsFrom_ += now - lastTick_;
        lastTick_ = now;
        return;
    }
    // Settled before anyone else weakens, so that weaken() starts from the soldiers truly free and
    // the room truly left.
    syncWeakOutSide();
    lastTick_ = now;
    const double lacking = *lackOfFood_ + now - countsFrom_;
    if (lacking < *settings_.weakInterval) return;
    weaken();
    // The rest is carried over: 75 with an interval of 60 leaves 15. One call weakens once, so 200
    // leaves 140 and the next call without food weakens again. countsFrom_ must then restart, or
    // the same time would count twice.
    lackOfFood_ = lacking - *settings_.weakInterval;
    countsFrom_ = now;
}

// Measured up to the last tick, not to the present moment.
double Glory6Manager::lackOfFood() const { return lackOfFood_.value_or(0) + std::max(0.0, lastTick_ - countsFrom_); }

void Glory6Manager::syncWeakOutSide() {
    double power = 0;
    for (const ArmyInfo& army : getNewArmysInfo()) {
        auto* found = findIn(armyWeakInfo_, army.armyId());
        if (!found) continue;
        WeakArmy& weak = *found;
        const std::int64_t paid = std::min(army.free(), weak.weakNumOutside);
        if (paid <= 0) continue;
        // The room is asked for anew for each army, because the one before may have filled it.
        // With 40 free, 30 owed and room for 20, all 30 leave the free ones, 20 become weak and 10
        // are lost; power falls for 30.
        const std::int64_t housed = std::min(paid, getCureRemainCapacity());
        army.setFree(army.free() - paid);
        weak.weakNum += housed;
        weak.weakNumOutside -= paid;
        power += powerOf(army, paid);
    }
    losePower(power);
}

void Glory6Manager::weaken() {
    double power = 0;
    for (const ArmyInfo& army : getNewArmysInfo()) {
        const auto* weak = findIn(armyWeakInfo_, army.armyId());
        const std::int64_t outside = weak ? weak->weakNumOutside : 0;
        // Those already owed from a march are left out, or they would weaken twice.
        const double healthy = static_cast<double>(army.free() + army.march() - outside);
        // Rounded up, so any healthy army loses at least one: 450 healthy at 5 of 1000 is 2.25,
        // hence 3.
        power +=
            sendArmyToWeakBuild(army, Value(std::ceil(portion(healthy, *settings_.weakPermillage, 1000))).integer());
    }
    losePower(power);
}

double Glory6Manager::sendArmyToWeakBuild(const ArmyInfo& army, std::int64_t count) {
    const std::int64_t room = getCureRemainCapacity();
    // With a full building nobody weakens and nobody dies.
    if (room <= 0 || count <= 0) return 0;
    // Those beyond the room die, as far as free soldiers are there. For a count of 50 with room
    // for 30 and 35 free, 30 move in and 5 die. With 20 free, 20 move in, 10 are noted as weak
    // outside and none die.
    const std::int64_t dying = std::max<std::int64_t>(0, count - room);
    const std::int64_t weakened = count - dying;
    const std::int64_t moved = std::min(weakened, army.free());
    // Creates the record if this army has never weakened before.
    WeakArmy& weak = armyWeakInfo_[army.armyId()];
    weak.weakNum += moved;
    weak.weakNumOutside += weakened - moved;
    const std::int64_t died = std::min(dying, army.free() - moved);
    army.setFree(army.free() - moved - died);
    // The ones noted outside are not included: their power is taken when syncWeakOutSide settles
    // them.
    return powerOf(army, moved + died);
}
