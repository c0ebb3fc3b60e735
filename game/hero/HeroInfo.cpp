#include "game/hero/HeroInfo.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/EquipmentController.h"
#include "host/ToolController.h"

namespace {

constexpr int kEquipmentSites = 6;
constexpr int kSuitTiers[] = {2, 4, 6};

/// The pieces of a list field; none for an empty one.
std::vector<std::string> pieces(const std::string& list, std::string_view delimiter) {
    return list.empty() ? std::vector<std::string>() : splitString(list, delimiter);
}

/// Entry `step`, counted from 1, of "item;count|item;count".
ItemCost costAt(const std::string& list, int step) {
    const auto entries = pieces(list, "|");
    if (step < 1 || step > static_cast<int>(entries.size())) return {};
    const auto cost = CCCommonUtilsForLua::splitString(entries[static_cast<std::size_t>(step) - 1], ";");
    return cost.size() == 2 ? ItemCost{Value(cost[0]).integer(), Value(cost[1]).integer()} : ItemCost();
}

double seconds(const Dictionary& entry, std::string_view milliseconds) {
    return entry.number(milliseconds) / 1000;
}

Value slotsToArray(const std::vector<RefineSlot>& slots) {
    Array list;
    for (const RefineSlot& slot : slots) {
        list.add(Dictionary{{"index", slot.index},
                            {"id", slot.id},
                            {"value", slot.value},
                            {"maxvalue", slot.maxvalue},
                            {"isLock", slot.isLock}});
    }
    return list;
}

}  // namespace

NewHeroInfo::NewHeroInfo(const Dictionary& row)
    : star(row.integer("star")),
      level(row.integer("level")),
      quality(row.integer("quality")),
      id_(row.text("id")),
      row_(row.copy()) {}

std::string NewHeroInfo::getName() const {
    return getLang(field("name"));
}
int NewHeroInfo::getListType() const {
    return std::max(fieldNumber("jobtype"), 1);
}
std::string NewHeroInfo::getTypeIcon() const {
    return getListType() == 1 ? "n_icon_zhanzheng.png" : "n_icon_fazhan.png";
}

Dictionary NewHeroInfo::mixture() const {
    return EmpireHeroManager::getInstance().HeroMix().dictionary(field("mixture"));
}

int NewHeroInfo::getQulity() const {
    const int shown = obtain ? quality : mixture().integer("quality");
    return shown == 0 ? 1 : shown;
}

int NewHeroInfo::getFracNum() const {
    const std::string fragment = mixture().text("item");
    return fragment.empty() ? 0 : ToolController::getToolInfoByIdForLua(fragment).getCNT();
}
int NewHeroInfo::getFracTotal() const {
    return mixture().integer("number");
}
bool NewHeroInfo::fracEnough() const {
    return mixture().has("number") && getFracNum() >= getFracTotal();
}

int NewHeroInfo::getBaseStar() const {
    return Value(CCCommonUtilsForLua::getPropById(id_, "base_star")).integer();
}
int NewHeroInfo::getMaxStar() const {
    return std::max(fieldNumber("max_star"), 1);
}

ItemCost NewHeroInfo::getNextStarCostIdAndNum() const {
    return getCurStar() >= getMaxStar() ? ItemCost() : costAt(field("star_goods"), getCurStar());
}

std::string NewHeroInfo::getNextStarUnlockSkillId() const {
    return getCurStar() >= getMaxStar() ? std::string() : getUnlockSkillIdByStar(getCurStar() + 1);
}

std::string NewHeroInfo::getUnlockSkillIdByStar(int ofStar) const {
    const std::string skills = field("base_skill_" + std::to_string(ofStar));
    return skills.substr(0, skills.find(';'));
}

std::vector<int> NewHeroInfo::breachLevels() const {
    std::vector<int> levels;
    for (const std::string& entry : pieces(field("breach_level"), ";")) levels.push_back(Value(entry).integer());
    return levels;
}

int NewHeroInfo::getLastBreach() const {
    const auto levels = breachLevels();
    if (levels.empty()) return 0;
    if (!breach.empty()) return Value(splitString(breach, ";").back()).integer();
    // Until the server tells, every breakthrough below the hero's level counts as passed.
    const auto next = std::find_if(levels.begin(), levels.end(), [this](int at) { return at >= getLevel(); });
    return next == levels.begin() ? 0 : *std::prev(next);
}

int NewHeroInfo::getNextBreach() const {
    if (!isFunOpenByKey("breach_up")) return getMaxLevel();
    const int last = getLastBreach();
    for (const int level : breachLevels()) {
        if (level > last) return level;
    }
    return getMaxLevel();
}

ItemCost NewHeroInfo::getNextBreachCostIdAndNum() const {
    const int next = getNextBreach();
    if (next == getMaxLevel()) return {};
    const auto levels = breachLevels();
    const auto found = std::find(levels.rbegin(), levels.rend(), next);
    return costAt(field("breach_goods"), static_cast<int>(levels.rend() - found));
}

std::vector<std::string> NewHeroInfo::getBaseSkillIdsByStar(int ofStar) const {
    if (ofStar == 1) return pieces(field("base_skill"), ";");
    const std::string skill = field("base_skill_" + std::to_string(ofStar));
    return skill.empty() ? std::vector<std::string>() : std::vector<std::string>{skill};
}

std::vector<NewHeroBaseSkillInfo> NewHeroInfo::getAllBaseSkillInfo() const {
    std::vector<NewHeroBaseSkillInfo> skills;
    for (int ofStar = 1; ofStar <= getMaxStar(); ++ofStar) {
        for (std::string& skill : getBaseSkillIdsByStar(ofStar)) skills.emplace_back(std::move(skill));
    }
    return skills;
}

int NewHeroInfo::getBaseSkillLevel(const std::string& skillId) const {
    const auto known = baseSkillLevelMp.find(skillId);
    return known == baseSkillLevelMp.end() ? 1 : known->second;
}

double NewHeroInfo::getStaticEffValueOnEquipAndSuit(int effectId) const {
    if (effectId == 0) return 0;
    double sum = 0;
    std::map<int, int> suits;
    for (int site = 0; site < kEquipmentSites; ++site) {
        const std::string uuid = host::EquipmentController::FindOnEquipBySite(site, id_);
        const EquipInfo piece = uuid.empty() ? EquipInfo() : host::EquipmentController::getMyEquipInfoByUuid(uuid);
        if (!piece) continue;
        sum += piece.getEffectValueByNum(effectId);
        if (piece.isSuitEquip()) ++suits[piece.getSuitId()];
    }
    for (const auto& [suitId, worn] : suits) {
        const SuitInfo suit = host::EquipmentController::getSuitInfoById(suitId);
        for (const int tier : kSuitTiers) {
            const SuitBuffInfo bonus = worn >= tier ? suit.getSuitBuffInfoByNeedCnt(tier) : SuitBuffInfo();
            if (bonus.isAppliedToHero(id_)) sum += bonus.getEffectValueByNum(effectId);
        }
    }
    return sum;
}

double NewHeroInfo::getBuffValue(int effectId, double now) const {
    double sum = 0;
    for (const HeroBuff& buff : effect) {
        if (buff.effectId == effectId && buff.endTime > now) sum += buff.effectNum;
    }
    return sum;
}

void NewHeroInfo::updateServerData(const Dictionary& entry) {
    obtain = true;
    star = entry.integer("star");
    level = entry.integer("level");
    quality = entry.integer("quality");

    // The rest stays as it was where an entry does not tell it.
    if (entry.has("state")) state = static_cast<HeroState>(entry.integer("state"));
    if (entry.has("exp")) exp = entry.number("exp");
    breach = entry.text("breach", breach);
    talentPoint = entry.integer("talentPoint", talentPoint);
    buildUuid = entry.text("buildUuid", buildUuid);
    if (entry.has("reviveTime")) reviveTime = seconds(entry, "reviveTime");
    if (entry.has("killTime")) killTime = seconds(entry, "killTime");
    if (entry.has("robtime")) robtime = seconds(entry, "robtime");
    ownername = entry.text("ownername", ownername);
    alliancename = entry.text("alliancename", alliancename);
    predatoruid = entry.text("predatoruid", predatoruid);
    pointid = entry.integer("pointid", pointid);
    for (const Value& skill : entry.array("baseskill")) {
        baseSkillLevelMp[skill.dictionary().text("id")] = skill.dictionary().integer("level", 1);
    }
    takeBuffs(entry.array("buff"));
}

void NewHeroInfo::takeBuffs(const Array& buffs) {
    if (buffs.empty()) return;
    effect.clear();
    for (const Value& element : buffs) {
        if (!element.isDictionary()) continue;
        const Dictionary buff = element.dictionary();
        effect.push_back({buff.integer("effectid"), buff.number("effectvalue"), seconds(buff, "begintime"),
                          seconds(buff, "endtime")});
    }
}

Dictionary NewHeroInfo::toDictionary() const {
    Dictionary all = row_.copy();
    const auto setKnown = [&](std::string_view name, int value) {
        if (value != 0) all.set(name, value);
    };
    all.set("obtain", obtain);
    setKnown("star", star);
    setKnown("level", level);
    setKnown("quality", quality);
    all.set("breach", breach);
    Dictionary skills;
    for (const auto& [skill, ofLevel] : baseSkillLevelMp) skills.set(skill, ofLevel);
    all.set("baseSkillLevelMp", skills);
    if (obtain) all.set("state", state);
    if (exp) all.set("exp", *exp);
    all.set("talentPoint", talentPoint);
    all.set("buildUuid", buildUuid);
    all.set("reviveTime", reviveTime);
    all.set("killTime", killTime);
    all.set("robtime", robtime);
    all.set("ownername", ownername);
    all.set("alliancename", alliancename);
    all.set("predatoruid", predatoruid);
    all.set("pointid", pointid);
    all.set("propertyList", slotsToArray(propertyList));
    all.set("canbackrefinepropertylist", slotsToArray(canbackrefinepropertylist));
    all.set("canBack", canBack);
    all.set("growvalue", growvalue);
    Array buffs;
    for (const HeroBuff& buff : effect) {
        buffs.add(Dictionary{{"effectId", buff.effectId},
                             {"effectNum", buff.effectNum},
                             {"startTime", buff.startTime},
                             {"endTime", buff.endTime}});
    }
    all.set("effect", buffs);
    return all;
}
