// Where the heroes of the hall are: on marches, in the garrison and in offices, and the energy that marches take.
#include <algorithm>
#include <cmath>
#include <span>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Lang.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroNotifications.h"
#include "host/BuildingType.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"
#include "host/ScienceController.h"

namespace {

// Effects whose value is a number of slots; slotsOf turns it into a whole number.
constexpr int kMarchSlots = 10102;
constexpr int kGarrisonSlots = 10103;
constexpr int kOfficeSlots = 10104;

/// In the order in which they open slots.
constexpr int kOfficeSciences[] = {740200, 740700, 741200, 741700};
// The order matters here too: getHeroScienceIdByType returns the first one not yet researched.
constexpr int kMarchSciences[] = {740300, 740800, 741300};
constexpr int kGarrisonSciences[] = {740400, 740900, 741400};

// Rounds to the nearest whole number, so that a sum such as 1.9999 gives 2 slots where a plain
// cast would give 1.
int slotsOf(int effect) { return static_cast<int>(std::floor(CCCommonUtilsForLua::getEffectValueByNum(effect) + 0.5)); }
/// As long as there are no hero researches, the hall itself gives one slot.
int slotsOfHall(int effect) {
    // With the researches open only the effect counts, and it may be 0. Before that the effect is
    // not read at all: a hero hall gives 1 slot, no hall gives 0.
    if (isFunOpenByKey("new_heroscience")) return slotsOf(effect);
    return FunBuildController::isExistBuildByTypeLv(FUN_BUILD_HEROHALL, 1) ? 1 : 0;
}

std::span<const int> sciencesOf(HeroSlotScience kind) {
    switch (kind) {
        case HeroSlotScience::Appoint: return kOfficeSciences;
        case HeroSlotScience::Battle: return kMarchSciences;
        case HeroSlotScience::Garrison: return kGarrisonSciences;
    }
    // A kind not listed above has no sciences, which getHeroScienceIdByType answers with 0.
    return {};
}

}  // namespace

int EmpireHeroManager::getHeroMarchCount() { return slotsOfHall(kMarchSlots); }
int EmpireHeroManager::getHeroGarrisonCount() { return slotsOfHall(kGarrisonSlots); }
// Offices don't depend on the research switch or the building: four are there from the start and
// the effect adds to them, so an effect of 2 gives 6.
int EmpireHeroManager::getAppointCount() {
    constexpr int kAlwaysOpen = 4;
    return slotsOf(kOfficeSlots) + kAlwaysOpen;
}

int EmpireHeroManager::getHeroScienceIdByType(HeroSlotScience kind) {
    for (const int science : sciencesOf(kind)) {
        // Level 0 means not researched. With 740200 at level 3 and 740700 at 0, the offices get
        // 740700; when all are researched the answer is 0.
        if (ScienceController::getScienceLevel(science) == 0) return science;
    }
    return 0;
}

// The member pointer says which position is meant, so garrison and offices share this code. The
// list is taken as the whole state and not as a change.
void EmpireHeroManager::place(int EmpireHeroInfo::*position, std::string_view slotList) {
    // Cleared first, so a hero missing from the list loses his place. An empty list therefore
    // clears everybody.
    for (const auto& [id, hero] : HeroInfos()) (*hero).*position = 0;
    for (const auto& [id, slot] : readPicks(slotList)) {
        if (const EmpireHeroPtr hero = getHeroInfoById(id)) (*hero).*position = slot;
    }
}
// The reverse of place: it gathers the positions kept in the heroes into picks by slot. Position 0
// means no place and is left out.
HeroPicks EmpireHeroManager::placed(int EmpireHeroInfo::*position) const {
    HeroPicks picks;
    for (const auto& [id, hero] : HeroInfos()) {
        if ((*hero).*position > 0) picks.set((*hero).*position, Value(id).integer());
    }
    return picks;
}

HeroPicks EmpireHeroManager::garrison() const { return placed(&EmpireHeroInfo::garrisonPos); }
HeroPicks EmpireHeroManager::offices() const { return placed(&EmpireHeroInfo::appointPos); }
void EmpireHeroManager::onHandleHeroGarrison(std::string_view slotList) {
    place(&EmpireHeroInfo::garrisonPos, slotList);
}
void EmpireHeroManager::onHandleHeroAppoint(std::string_view slotList) { place(&EmpireHeroInfo::appointPos, slotList); }

void EmpireHeroManager::updateHeroMarchInfo(const Array& sent, const std::string& march) {
    // Unlike place, this touches only the heroes sent; the others keep what is known of their
    // marches.
    for (const Dictionary& fields : sent.records()) {
        if (const EmpireHeroPtr hero = getHeroInfoById(fields["heroId"])) hero->updateMarchInfo(fields, march);
    }
}

double EmpireHeroManager::getEffectValueByNum(int effect) const {
    double value = 0;
    for (const auto& [id, hero] : HeroInfos()) {
        // Only heroes who hold an office count, and with their office effects, not those they
        // bring to a battle.
        if (hero->isInAppoint()) value += hero->getAppointEffectValueByNum(effect);
    }
    return value;
}

std::shared_ptr<Sprite> EmpireHeroManager::getFristAppointImg() const {
    const HeroPicks holders = offices();
    if (holders.empty()) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("eh_common_7");
    // The id comes from offices(), which reads it from this same roster, so the lookup is not
    // checked for null.
    return CCLoadSprite::createSprite(getHeroInfoById(holders.begin()->second)->getFaceIcon());
}

void EmpireHeroManager::setTmpBattleHero(HeroPicks picks) {
    // Replaced before the notification, so whoever answers it finds the new picks.
    picked_ = std::move(picks);
    CCSafeNotificationCenter::postNotification(MSG_HERO_BATTLE_SELECT);
}

void EmpireHeroManager::setTmpBattleHeroListByKey(std::string_view list, int checkType) {
    constexpr int kNoGarrison = 1;
    HeroPicks picks;
    for (const auto& [id, slot] : readPicks(list)) {
        const EmpireHeroPtr hero = getHeroInfoById(id);
        // Heroes who can't go are dropped and the rest keep their slots: if 7 in slot 1 is
        // marching and 8 is in slot 2, only slot 2 is filled.
        if (!hero || !hero->obtain || hero->isMarching()) continue;
        if (checkType == kNoGarrison && hero->isInGarrison()) continue;
        picks.set(slot, id);
    }
    // Done even when nobody is left, so an unusable list empties the earlier picks.
    setTmpBattleHero(std::move(picks));
}

double EmpireHeroManager::getBattleHerosEffect(int effect) const {
    double value = 0;
    for (const auto& [slot, id] : picked_) {
        // An id that is no longer in the roster adds nothing to the sum.
        if (const EmpireHeroPtr hero = getHeroInfoById(id)) value += hero->getEffectValueByNum(effect);
    }
    return value;
}

int EmpireHeroManager::checkBattleHero(std::string_view list) const {
    int busy = 0;
    for (const auto& [id, slot] : readPicks(list)) {
        const EmpireHeroPtr hero = getHeroInfoById(id);
        if (!hero || !hero->obtain) continue;
        const EmpireHeroState state = hero->getHeroState();
        // The highest value wins: 2 if somebody is in the garrison, else 1 if somebody marches,
        // else 0. One of each gives 2. Heroes not owned don't count.
        busy = std::max(busy, state == EmpireHeroState::Garrison ? 2 : state == EmpireHeroState::March ? 1 : 0);
    }
    return busy;
}

double EmpireHeroManager::getEnergyPrice(const EmpireHeroInfo& hero) const {
    // energyPrice is the energy that one unit of the price buys. With a maximum of 100 and 20 to
    // the unit, a hero at 40 costs 3 and one at 50 costs 2, as 2.5 is rounded down. An energyPrice
    // of 0 makes it free and avoids the division.
    return energyPrice > 0 ? std::floor((heroMaxEnergy - hero.getHeroEnergy()) / energyPrice) : 0;
}

double EmpireHeroManager::getAllBattleHerosEnergyPrice(std::optional<double> limit) const {
    double price = 0;
    for (const auto& [slot, id] : picked_) {
        const EmpireHeroPtr hero = getHeroInfoById(id);
        // The limit only selects who pays; the price is for filling up to the maximum. With a
        // limit of 20 and a maximum of 100, a hero at 15 pays for 85 and one at 20 pays nothing.
        // Each hero's share is rounded down by itself.
        if (hero && hero->getHeroEnergy() < limit.value_or(heroMaxEnergy)) price += getEnergyPrice(*hero);
    }
    return price;
}

std::string EmpireHeroManager::tiredHeroes(double limit) const {
    std::string tired;
    for (const auto& [slot, id] : picked_) {
        const EmpireHeroPtr hero = getHeroInfoById(id);
        // Must select the same heroes as the price with that limit does, or the player would pay
        // for others than those who recover. Two heroes come out as 7;9.
        if (hero && hero->getHeroEnergy() < limit) tired += (tired.empty() ? "" : ";") + std::to_string(id);
    }
    return tired;
}

void EmpireHeroManager::showAddEnergyYesNoDialog(double limit) {
    // Worked out at each call, so the price follows the picks and energies of that moment. The
    // limit is copied, as the functions may run after this method has returned.
    const auto price = [=, this] { return Value(getAllBattleHerosEnergyPrice(limit)).integer(); };
    const char* const text = limit == marchEnergy ? "700331" : "700332";
    askToPay(nullptr, {.text = [=] { return getLang(text, price()); },
                       .button = getLang("700228"),
                       .price = price,
                       .pay = [=, this](int) { recoverEnergy(tiredHeroes(limit)); },
                       .needsGold = true});
}

void EmpireHeroManager::onHandleHeroEnergyAdd(const Dictionary& data) {
    for (const Dictionary& sent : data.array("heroes").records()) {
        // Heroes not named in the answer keep their energy; unknown ids are skipped.
        if (const EmpireHeroPtr hero = getHeroInfoById(sent["heroId"])) hero->updateEnergy(sent);
    }
}

namespace {

/// What the feature layer adds to an effect.
double getInLuaEffectValueByNum(int effect) { return heroHall().getEffectValueByNum(effect); }

// Makes the sum over the office holders available to the host under this name.
const HostFunctionRows functions{{"getInLuaEffectValueByNum", answers<&getInLuaEffectValueByNum>}};

}  // namespace
