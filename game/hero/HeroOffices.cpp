// What heroes give to the city: those in office, or those who guard a building.
#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "game/hero/HeroManager.h"
#include "host/CommonDevice.h"
#include "host/FunBuildController.h"
#include "host/GameClock.h"
#include "host/SoundController.h"

// Both columns are split at "|" into groups that belong together by index. With "1|2" and
// "100;101|102", effects 100 and 101 need one hero and 102 needs two.
HeroOffice::HeroOffice(const Dictionary& row)
    : row(row),
      unlockPersonTbl(splitString(row.text("unlock_person_num"), "|")),
      effectShowTbl(splitRows(row.text("effect_show"), "|", ";")) {}

// Counts seats with a hero id in them, unlike `occupyNum`, which also counts seats sent as free.
int HeroOffice::seated() const {
    const std::string* seats[] = {&master, &adjutant, &executive};
    return static_cast<int>(
        std::count_if(std::begin(seats), std::end(seats), [](const auto* seat) { return !seat->empty(); }));
}

// Any number other than 2 or 3 gives the master, so callers have to keep the seat within its range
// themselves.
const std::string& HeroOffice::holder(int seat) const { return seat == 2 ? adjutant : seat == 3 ? executive : master; }

// A need of 1 or less is met even by an empty office; a need of 2 is not met by one seated hero.
bool HeroOffice::gives(const std::string& unlockPersonNum) const {
    const double needed = Value(unlockPersonNum).number();
    return needed <= 1 || needed <= seated();
}

void HeroManager::initHeroOfficeInfo() {
    // Destroys the old offices, so pointers from `getOfficeById` end here.
    offices_.clear();
    for (const auto& [id, value] : getGroupByKey("general_official").records()) {
        Dictionary row = value.copy();
        if (!row.has("id")) row.set("id", id);
        offices_.emplace_back(row);
    }
    // Offices with equal "order" keep the order in which the configuration lists them.
    std::stable_sort(offices_.begin(), offices_.end(), [](const HeroOffice& one, const HeroOffice& other) {
        return one.row.number("order") > other.row.number("order");
    });
}

const std::vector<HeroOffice>& HeroManager::refreshOfficeInfo(const Array& list) {
    for (HeroOffice& office : offices_) {
        // Clears each office before looking for its entry, so one that the list leaves out ends up
        // with no holders.
        office.master = office.adjutant = office.executive = {};
        office.occupyNum = 0;
        for (const Dictionary& sent : list.records()) {
            if (sent.integer("id") != office.row.integer("id")) continue;
            const std::pair<const char*, std::string*> seats[] = {
                {"master", &office.master}, {"adjutant", &office.adjutant}, {"executive", &office.executive}};
            for (const auto& [name, seat] : seats) {
                // The presence of the field counts, not its content: a master "5", an empty
                // adjutant and no executive give an `occupyNum` of 2, while `seated` returns 1.
                if (!sent.has(name)) continue;
                *seat = sent.text(name);
                ++office.occupyNum;
            }
        }
    }
    return offices_;
}

const HeroOffice* HeroManager::getOfficeById(const ItemId& officeId) const {
    // Ids compare as numbers, so the way they are written doesn't matter. The result points into
    // `offices_`.
    const auto office = std::find_if(offices_.begin(), offices_.end(),
                                     [&](const auto& o) { return o.row.integer("id") == officeId.number(); });
    return office == offices_.end() ? nullptr : &*office;
}

int HeroManager::getOfficeNumByOfficeId(const ItemId& officeId) const {
    const HeroOffice* office = getOfficeById(officeId);
    return office ? office->row.integer("pos_num") : 0;
}

int HeroManager::getOfficeOccupyNumByOfficeId(const ItemId& officeId) const {
    const HeroOffice* office = getOfficeById(officeId);
    return office ? office->seated() : 0;
}

float HeroManager::getLabelHeightByOfficeId(const std::string& effectShow) {
    if (effectShow.empty()) return 0;
    constexpr float kLineHeight = 22;
    constexpr float kUsualLines = 2.5f;
    // Four groups need (4 - 2.5) * 22 = 33 points more; one or two groups need none.
    return std::max(static_cast<float>(splitString(effectShow, "|").size()) - kUsualLines, 0.0f) * kLineHeight;
}

std::vector<HeroOfficeLine> HeroManager::getLabelData(bool isShowOrigin, const ItemId& officeId) const {
    const HeroOffice* office = getOfficeById(officeId);
    if (!office) return {};
    constexpr const char* kFields[] = {"effect_show", "effect_dec", "unlock_person_num", "effect_sign",
                                       "effect_percent"};
    std::vector<std::vector<std::string>> parts;
    for (const char* field : kFields) {
        // One missing column means no lines at all, rather than lines with gaps.
        if (!office->row.has(field)) return {};
        parts.push_back(splitString(office->row.text(field), "|"));
    }
    std::vector<HeroOfficeLine> lines;
    // The parts lie in the order of `kFields`, so index 4 is "effect_percent", and that column
    // decides how many lines there are.
    for (std::size_t i = 0; i < parts[4].size(); ++i) {
        // The values follow the order of the fields in `HeroOfficeLine`; the selected seat stays 1
        // and both hero ids stay empty for the caller to fill.
        lines.push_back({office->id(), pieceAt(parts[0], i), pieceAt(parts[1], i), pieceAt(parts[2], i),
                         pieceAt(parts[3], i), pieceAt(parts[4], i), isShowOrigin});
    }
    return lines;
}

// Adds two sources for each id: the player's general effect value and what the buildings give.
double HeroManager::getMyEffectValue(const std::string& effectIds) {
    if (effectIds.empty()) return 0;
    double sum = 0;
    for (const std::string& id : splitString(effectIds, ";")) {
        sum += CCCommonUtilsForLua::getEffectValueByNum(Value(id).integer()) +
               FunBuildController::getBuildingEffectByType(id);
    }
    return sum;
}

double HeroManager::updateHeroEffectList(const ItemId& heroId, int effect) const {
    const HeroPtr hero = getHeroInfoById(heroId);
    return hero ? hero->getBuffValue(effect, getTimeStamp()) : 0;
}

// Each listed effect is looked up by itself and added, so an id that is named twice counts twice.
double HeroManager::getHeroValue(const ItemId& heroId, const std::string& effectIds) const {
    double sum = 0;
    for (const std::string& effect : splitString(effectIds, ";"))
        sum += updateHeroEffectList(heroId, Value(effect).integer());
    return sum;
}

// A master whose buffs give 10 at a multiplier of 1 and an adjutant with 20 at 0.5 make 10 + 10 =
// 20. Free seats are passed over.
double HeroManager::getOfficeValue(const HeroOffice& office, const std::string& effectIds) const {
    double sum = 0;
    for (int seat = 1; seat <= HeroOffice::kMostSeats; ++seat) {
        if (!office.holder(seat).empty()) sum += getHeroValue(office.holder(seat), effectIds) * officeMultiplier(seat);
    }
    return sum;
}

double HeroManager::officeMultiplier(int seat) const {
    const auto& known = settings_.officeMultipliers;
    // Seat 1 is index 0. The range is checked before the lookup, and a seat outside it counts
    // fully, as does one without a multiplier.
    return seat >= 1 && seat <= HeroOffice::kMostSeats ? known[seat - 1].value_or(1) : 1;
}

// True only when all three seats have a multiplier; one that is missing is enough for false.
bool HeroManager::hasOfficeMultipliers() const {
    const auto& known = settings_.officeMultipliers;
    return std::all_of(known.begin(), known.end(), [](const auto& multiplier) { return multiplier.has_value(); });
}

// The first office with an unlocked group that names the effect decides the result; later offices
// are not added to it.
double HeroManager::getHeroOfficeBuff(int effect) const {
    for (const HeroOffice& office : offices_) {
        // The two tables are read with one index below, so an office whose tables differ in length
        // is left out.
        if (office.occupyNum == 0 || office.effectShowTbl.size() != office.unlockPersonTbl.size()) continue;
        for (std::size_t group = 0; group < office.effectShowTbl.size(); ++group) {
            const auto& effects = office.effectShowTbl[group];
            const bool isHere = std::any_of(effects.begin(), effects.end(),
                                            [&](const auto& id) { return Value(id).integer() == effect; });
            const double needed = Value(office.unlockPersonTbl[group]).number();
            // Unlocking goes by `occupyNum`, so seats sent as free help here, though only actual
            // holders add to the value. A group that needs 0 gives nothing.
            if (isHere && needed > 0 && office.occupyNum >= needed)
                return getOfficeValue(office, std::to_string(effect));
        }
    }
    return 0;
}

double getHeroEffectValue(int effect, const std::string& buildUuid) {
    // Once offices are open they replace guarding altogether, and the building no longer matters.
    if (isFunOpenByKey("general_official")) return heroes().getHeroOfficeBuff(effect);
    // Read once, so that the buffs of all heroes are judged at the same moment.
    const double now = getTimeStamp();
    double sum = 0;
    for (const auto& [id, hero] : heroes().getHeroInfo()) {
        // A hero without a building guards none, whatever is asked for.
        if (!hero->buildUuid.empty() && hero->buildUuid == buildUuid) sum += hero->getBuffValue(effect, now);
    }
    return sum;
}

// Takes the first row for the building type. An empty row in the result tells the caller that
// there was none.
HeroGarrisonInfo HeroManager::getBuildGarrisonInfo(const ItemId& buildingType) {
    for (const auto& [id, row] : getGroupByKey("general_station").records()) {
        if (row.text("build") != buildingType.text()) continue;
        HeroGarrisonInfo info{{}, row};
        const auto show = splitString(row.text("show"), "|");
        const auto sign = splitString(row.text("sign"), "|");
        const auto percent = splitString(row.text("percent"), "|");
        const auto dialogs = splitString(row.text("dialog"), "|");
        // "dialog" sets the number of lines; the other columns are matched to it by index.
        for (std::size_t i = 0; i < dialogs.size(); ++i)
            info.lines.push_back({dialogs[i], pieceAt(show, i), pieceAt(sign, i), pieceAt(percent, i)});
        return info;
    }
    return {};
}

void HeroManager::heroGarrison(int heroId, const std::string& buildingUuid, std::function<void()> done) {
    // The sound answers the player's tap at once and doesn't wait for the server.
    SoundController::playEffects("ui_heroEnter_v9");
    sendGarrison("newgeneral.garrison", heroId, buildingUuid, std::move(done));
}

void HeroManager::cancleGarrison(int heroId, const std::string& buildingUuid, std::function<void()> done) {
    SoundController::playEffects("ui_heroOut_v9");
    sendGarrison("newgeneral.canclegarrison", heroId, buildingUuid, std::move(done));
}

void HeroManager::heroGarrisonCallBack() {
    // The callback is taken out before it runs, so it runs once only and may itself set a new one.
    // Without one, nothing happens.
    if (const auto done = std::exchange(garrisonCallBack_, {})) done();
}
