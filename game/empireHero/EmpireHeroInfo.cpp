/*
 * Answers questions about a hero from his configuration row, from tables and from what the server
 * last sent. The constructor parses the skill and quality cost lists once; other fields are read
 * from the row when asked for. updateServerData() takes in a server record, hands march and energy
 * on to updateMarchInfo() and updateEnergy(), and then recomputes the battle stats. Energy is
 * stored as last reported, and getHeroEnergy() adds the recovery since then at every read.
 */
#include "game/empireHero/EmpireHeroInfo.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GameClock.h"
#include "host/ToolController.h"

namespace {

constexpr int kStarRows = 4100000;
constexpr int kHighestQuality = 5;

std::string starField(int star, std::string_view name) {
    constexpr int kMost = 1000;
    // The clamp keeps the row within the star range: star 3 reads row 4100003, star -2 reads
    // 4100000 and star 5000 reads 4101000.
    return fieldOf(kStarRows + std::clamp(star, 0, kMost), name);
}

int heldOf(const ItemId& item) { return ToolController::getToolInfoByIdForLua(item).getCNT(); }
std::string iconOf(const ItemId& item) { return fieldOf(item, "icon") + ".png"; }

// An empty text gives no entries at all, which matters because callers take the size as the number
// of qualities covered.
std::vector<std::string> entriesOf(const std::string& list) {
    return list.empty() ? std::vector<std::string>() : splitString(list, "|");
}

/// The word for a hero's arm, counted from 1; empty for any other.
std::string ofArm(int arm, const char* infantry, const char* cavalry, const char* archers) {
    const char* words[] = {infantry, cavalry, archers};
    return arm >= 1 && arm <= 3 ? words[arm - 1] : "";
}

}  // namespace

EmpireHeroInfo::EmpireHeroInfo(const Dictionary& row) : HeroRecord(row) {
    star = level = quality = 0;
    // An entry reads "quality;skill": "2;5001|4;5002" unlocks skill 5001 at quality 2 and 5002 at
    // quality 4. Entries with fewer than two parts are skipped.
    for (const std::string& entry : entriesOf(field("skill"))) {
        const auto parts = splitString(entry, ";");
        if (parts.size() >= 2) skillInfos.push_back({Value(parts[0]).integer(), parts[1]});
    }
    const auto items = entriesOf(field("quality_item"));
    const auto counts = entriesOf(field("item_num"));
    // Items and counts are paired by position, up to the shorter list. Three items with two counts
    // give two costs, and so a highest quality of 3.
    for (std::size_t i = 0; i < std::min(items.size(), counts.size()); ++i) {
        qualityItemDict.push_back({Value(items[i]).integer(), Value(counts[i]).integer()});
    }
}

// Anything below 1 counts as infantry. A number above 3 passes through and gets empty icons and an
// empty name.
int EmpireHeroInfo::getArmyType() const { return std::max(fieldNumber("armytype"), 1); }
std::string EmpireHeroInfo::getArmyIcon() const {
    return ofArm(getArmyType(), "n_icon_bubing.png", "n_icon_qibing.png", "n_icon_gongbing.png");
}
std::string EmpireHeroInfo::getArmySmallIcon() const {
    return ofArm(getArmyType(), "n_icon_guaji_bubing.png", "n_icon_guaji_qibing.png", "n_icon_guaji_gongbing.png");
}
std::string EmpireHeroInfo::getArmyString() const {
    // These are language keys, so an empty one is returned as it is and not looked up.
    const std::string text = ofArm(getArmyType(), "700252", "700253", "700254");
    return text.empty() ? text : getLang(text);
}

std::string EmpireHeroInfo::getQulityIconByLv(int quality) {
    // A quality outside 1 to 5 gets the icon of the highest.
    const int shown = quality >= 1 && quality <= kHighestQuality ? quality : kHighestQuality;
    return "n_junjie_" + std::to_string(shown) + ".png";
}

std::string EmpireHeroInfo::getQulityBgIcon() const {
    // Unlike the icon, the background falls back to the lowest picture for a quality outside 2 to
    // 5.
    switch (getQulity()) {
        case 5: return "n_bg_jing_renwu.png";
        case 4: return "n_bg_cheng_renwu.png";
        case 3: return "n_bg_zi_renwu.png";
        case 2: return "n_bg_lan_renwu.png";
        default: return "n_bg_lv_renwu.png";
    }
}

ItemCost EmpireHeroInfo::getQulityCost() const {
    const int at = getQulity();
    // The cost of leaving quality 1 is at index 0. With four costs, quality 4 reads index 3, and
    // quality 5 gets an empty cost. The quality must be at least 1 here.
    return at <= static_cast<int>(qualityItemDict.size()) ? qualityItemDict[at - 1] : ItemCost();
}
std::string EmpireHeroInfo::getQulityItemIcon() const {
    const int item = getQulityCost().itemId;
    return item == 0 ? "" : iconOf(item);
}
int EmpireHeroInfo::getQulityItemNum() const {
    const int item = getQulityCost().itemId;
    return item == 0 ? 0 : heldOf(item);
}

int EmpireHeroInfo::getMaxLevel() const {
    const auto caps = entriesOf(field("max_level"));
    const auto at = static_cast<std::size_t>(getQulity());
    // One cap for each quality: with "30|50|70", quality 2 gives 50. A quality beyond the list
    // gives 0.
    return at <= caps.size() ? Value(caps[at - 1]).integer() : 0;
}

double EmpireHeroInfo::getExpNeed() const {
    constexpr int kLevelRows = 4120000;
    const Dictionary& levels = heroHall().HeroExp();
    // Level 12 reads row "4120012"; the -1 stands for a level without a row or an "exp" entry.
    return levels.dictionary(std::to_string(kLevelRows + level)).number("exp", -1);
}

int EmpireHeroInfo::getLastBreach() const {
    int last = 0;
    for (const int at : breachLevels()) {
        // Needs the levels in ascending order. With 10, 20 and 30, a hero at level 25 stops at 30
        // and gets 20; at level 20 he gets 10, as that level itself does not count yet.
        if (at >= getLevel()) return last;
        last = at;
    }
    return 0;
}

std::string EmpireHeroInfo::getStarItemIcon() const { return iconOf(getStarItem()); }
int EmpireHeroInfo::getStarItemNum() const { return heldOf(getStarItem()); }
int EmpireHeroInfo::getStarItemNeedNum() const { return Value(starField(star, "count")).integer(-1); }
bool EmpireHeroInfo::getEnoughStarItem() const {
    const int need = getStarItemNeedNum();
    // Without the first test, a need of -1 would pass as enough whatever the player holds.
    return need >= 0 && getStarItemNum() >= need;
}

std::string EmpireHeroInfo::getFracIcon() const {
    const std::string item = getFracItem();
    return item.empty() ? "item_214001.png" : iconOf(item);
}

double EmpireHeroInfo::getHeroEnergy() const {
    // With no recovery running, or no usable recovery setting, the reported energy is returned as
    // it is, without the cap.
    if (lastEnergyTime == 0 || heroHall().energyPerSec <= 0) return heroEnergy;
    if (heroEnergy >= heroHall().heroMaxEnergy) return heroHall().heroMaxEnergy;
    constexpr int kRecoveryEffect = 10106;
    // A percentage: 100 without a bonus, 120 with a bonus of 20.
    const double rate = 100 + CCCommonUtilsForLua::getEffectValueByNum(kRecoveryEffect);
    // The server's clock may be a little ahead.
    const double passed = std::max(getTimeStamp() - lastEnergyTime, 0.0);
    // Rounded down, so energy comes back in whole points.
    const double gained = std::floor(portion(passed, rate, 100 * heroHall().energyPerSec));
    // The sum is not stored. heroEnergy and lastEnergyTime stay a pair from the server, so reading
    // twice does not add the gain twice.
    return std::min(heroEnergy + gained, heroHall().heroMaxEnergy);
}

EmpireHeroState EmpireHeroInfo::getHeroState() const {
    // The march is tested first: a hero with both a march and a garrison slot counts as marching.
    if (isMarching()) return EmpireHeroState::March;
    return isInGarrison() ? EmpireHeroState::Garrison : EmpireHeroState::Free;
}

double EmpireHeroInfo::getEffectValueByNum(int effect) const {
    double value = 0;
    for (const EmpireHeroSkillEntry& entry : skillInfos) {
        // A skill that unlocks at quality 4 adds nothing while the hero is at 3.
        if (entry.unlockLv > quality) continue;
        const EmpireHeroSkill skill(entry.skillId);
        // Skills whose id leads to nothing are passed over. Skill values follow the star, while
        // the talent below follows the level.
        if (skill && skill.getEffect() == effect) value += skill.getValue(getStar());
    }
    if (const EmpireHeroTalent talent(getTalentID()); talent && talent.getEffect() == effect) {
        value += talent.getValue(getLevel());
    }
    return value;
}

double EmpireHeroInfo::getAppointEffectValueByNum(int effect) const {
    // Finds the first entry only. If the list holds effect 7 with 5 and again with 3, this gives
    // 5; effects() shows both.
    const auto found = std::ranges::find(officeEffects_, effect, &std::pair<int, double>::first);
    return found == officeEffects_.end() ? 0 : found->second;
}

void EmpireHeroInfo::updateServerData(const Dictionary& sent) {
    obtain = true;
    // Star, level and quality are read without falling back on the old values, so a record has to
    // carry them. Power, experience and office keep their old value when absent.
    star = sent.integer("star");
    level = sent.integer("level");
    quality = sent.integer("quality");
    power = sent.number("power", power);
    exp = sent.number("exp", exp);
    appointPos = sent.integer("appointPos", appointPos);
    // A record without the list leaves the office effects alone, while an empty list clears them.
    if (sent.has("effects")) {
        officeEffects_.clear();
        for (const Dictionary& effect : sent.array("effects").records()) {
            officeEffects_.emplace_back(effect.integer("k"), effect.number("v"));
        }
    }
    updateMarchInfo(sent, sent.text("marchUuid"));
    // Comes last because it reads the new level and star.
    setHeroBattleProp();
}

void EmpireHeroInfo::updateEnergy(const Dictionary& sent) {
    heroEnergy = sent.number("energy", heroEnergy);
    // Energy and time may come separately; whichever is absent keeps its earlier value.
    if (sent.has("lastEnergyTime")) lastEnergyTime = secondsOf(sent["lastEnergyTime"]);
}

void EmpireHeroInfo::updateMarchInfo(const Dictionary& sent, const std::string& march) {
    updateEnergy(sent);
    garrisonPos = sent.integer("garrisonPos", garrisonPos);
    // Set outright, unlike the garrison slot: an empty name takes the hero off his march.
    marchUuid = march;
}

void EmpireHeroInfo::setHeroBattleProp() {
    const auto base = heroHall().getStatus(id(), level);
    // Without a row for this id and level, the earlier stats stay.
    if (!base) return;
    const auto raised = [this](double value, std::string_view rate) {
        // Rates are in thousandths, and a missing one counts as 1000, which changes nothing. The
        // added 0.5 rounds to the nearest whole: 333 at 1050 is 349.65 and becomes 350.
        return std::floor(value * Value(starField(star, rate)).number(1000) / 1000 + 0.5);
    };
    stats.hp = raised(base->hp, "hp_rate");
    stats.atk = raised(base->atk, "atk_rate");
    stats.def = raised(base->def, "def_rate");
    // For speed and critical chance the star adds a fixed amount instead of scaling, and nothing
    // is rounded.
    stats.spd = base->spd + Value(starField(star, "spd")).number();
    stats.cri = base->cri + Value(starField(star, "cri")).number();
}
