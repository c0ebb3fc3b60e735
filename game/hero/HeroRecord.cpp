/*
 * Answers questions about one hero from his configuration row and from the public fields that
 * server replies change, such as star and breach. List fields of the row are cut up anew on each
 * call, so nothing derived from them has to be kept up to date. The current star decides the next
 * cost and the next skill, while fragment counts and equipment are looked up in their controllers
 * at the time of asking.
 */
#include "game/hero/HeroRecord.h"

#include <algorithm>
#include <utility>

#include "CommonLib/Config.h"
#include "CommonLib/Controller.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/EquipmentController.h"
#include "host/ToolController.h"

namespace {

constexpr int kEquipmentSites = 6;
constexpr int kSuitTiers[] = {2, 4, 6};

/// From what heroes are put together, by the id that a hero names as his "mixture": "quality", the fragments' "item" and
/// their "number".
Dictionary& HeroMix() {
    static Dictionary rows;
    // Read at first use and then kept. Emptying the table at a purge is enough to have the next
    // call read it again.
    if (rows.empty()) rows = getGroupByKey("new_hero_mixture");
    return rows;
}
const AtPurge forget([] { HeroMix() = {}; });

/// The pieces of a list field; none for an empty one.
std::vector<std::string> pieces(const std::string& list, std::string_view delimiter) {
    // Settled before splitting, so that an empty field is sure to give no entries and
    // breachLevels() lists no level for it.
    return list.empty() ? std::vector<std::string>() : splitString(list, delimiter);
}

}  // namespace

// A row without "star" or "level" leaves 0 in them, which getCurStar() reads as the base star and
// getLevel() as level 1.
HeroRecord::HeroRecord(const Dictionary& row)
    : star(row.integer("star")),
      level(row.integer("level")),
      quality(row.integer("quality")),
      id_(row.text("id")),
      row_(row.copy()) {}

std::string HeroRecord::getName() const { return getLang(field("name")); }
// A missing or zero "jobtype" counts as 1.
int HeroRecord::getListType() const { return std::max(fieldNumber("jobtype"), 1); }
std::string HeroRecord::getTypeIcon() const {
    return getListType() == 1 ? "n_icon_zhanzheng.png" : "n_icon_fazhan.png";
}

Dictionary HeroRecord::mixture() const { return HeroMix().dictionary(field("mixture")); }

// A hero not yet obtained has the quality of his mixture; either source is raised to at least 1.
int HeroRecord::getQulity() const { return std::max(obtain ? quality : mixture().integer("quality", 1), 1); }

int HeroRecord::getFracNum() const {
    const std::string fragment = mixture().text("item");
    return fragment.empty() ? 0 : ToolController::getToolInfoByIdForLua(fragment).getCNT();
}
int HeroRecord::getFracTotal() const { return mixture().integer("number"); }
// Without a "number" the total would read as 0, and owning no fragments at all would pass as
// enough.
bool HeroRecord::fracEnough() const { return mixture().has("number") && getFracNum() >= getFracTotal(); }

int HeroRecord::getBaseStar() const { return Value(fieldOf(id_, "base_star")).integer(); }
int HeroRecord::getMaxStar() const {
    constexpr int kBeyondReason = 100;
    // A missing "max_star" gives 1. The upper bound also limits the loop in getAllBaseSkillInfo(),
    // which visits every star up to this one.
    return std::clamp(fieldNumber("max_star"), 1, kBeyondReason);
}

ItemCost HeroRecord::getNextStarCostIdAndNum() const {
    // Entry n pays for the step from star n to n + 1: at star 2, "7;10|7;20|7;40" gives 20 of item
    // 7.
    return getCurStar() >= getMaxStar() ? ItemCost() : costAt(field("star_goods"), getCurStar());
}

std::string HeroRecord::getNextStarUnlockSkillId() const {
    return getCurStar() >= getMaxStar() ? std::string() : getUnlockSkillIdByStar(getCurStar() + 1);
}

std::string HeroRecord::getUnlockSkillIdByStar(int ofStar) const {
    const std::string skills = field("base_skill_" + std::to_string(ofStar));
    // Takes the first id of several: "12;13" gives "12". Without a ";" find() returns npos and the
    // whole text is kept.
    return skills.substr(0, skills.find(';'));
}

std::vector<int> HeroRecord::breachLevels() const {
    std::vector<int> levels;
    for (const std::string& entry : pieces(field("breach_level"), ";")) levels.push_back(Value(entry).integer());
    return levels;
}

std::vector<std::string> HeroRecord::getBaseSkillIdsByStar(int ofStar) const {
    // The first star has a list in an unnumbered field, while later stars have a numbered field
    // that is taken whole as one id.
    if (ofStar == 1) return pieces(field("base_skill"), ";");
    const std::string skill = field("base_skill_" + std::to_string(ofStar));
    return skill.empty() ? std::vector<std::string>() : std::vector<std::string>{skill};
}

std::vector<NewHeroBaseSkillInfo> HeroRecord::getAllBaseSkillInfo() const {
    std::vector<NewHeroBaseSkillInfo> skills;
    for (int ofStar = 1; ofStar <= getMaxStar(); ++ofStar) {
        // The returned vector lives until the loop ends, so its strings can be moved out.
        for (std::string& skill : getBaseSkillIdsByStar(ofStar)) skills.emplace_back(std::move(skill));
    }
    return skills;
}

int HeroRecord::getBaseSkillLevel(const std::string& skillId) const { return valueIn(baseSkillLevelMp, skillId, 1); }

double HeroRecord::getStaticEffValueOnEquipAndSuit(int effectId) const {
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
        // Tiers add up: five pieces of one suit bring the bonuses for 2 and for 4, but not the one
        // for 6.
        for (const int tier : kSuitTiers) {
            const SuitBuffInfo bonus = worn >= tier ? suit.getSuitBuffInfoByNeedCnt(tier) : SuitBuffInfo();
            if (bonus.isAppliedToHero(id_)) sum += bonus.getEffectValueByNum(effectId);
        }
    }
    return sum;
}

ItemCost HeroRecord::costAt(const std::string& list, int step) {
    const auto entries = pieces(list, "|");
    if (step < 1 || step > static_cast<int>(entries.size())) return {};
    const auto cost = CCCommonUtilsForLua::splitString(entries[step - 1], ";");
    // An entry without exactly two parts costs nothing, just like a step outside the list, so
    // callers can't tell the two apart.
    return cost.size() == 2 ? ItemCost{Value(cost[0]).integer(), Value(cost[1]).integer()} : ItemCost();
}
