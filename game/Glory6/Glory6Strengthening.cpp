// The new army's manager: how far the player has strengthened the skills of its soldiers.
#include "game/Glory6/Glory6Manager.h"

// Keeps the records of the skills in armyData_ and works out level limits and row ids from them.
// RefreshArmyData() hands each record to refreshDataTbl(), which first brings strenTempMaxLevel_
// up to date, because getStrenType() only compares with the stored value. rowOfLevel() writes the
// level over the end of a seven-character id: "8011100" becomes "8011103" for level 3 and
// "8011112" for level 12.
std::string rowOfLevel(const std::string& skillId, int level) {
    constexpr std::size_t kLength = 7;
    std::string row = skillId.substr(0, level < 10 ? kLength - 1 : kLength - 2);
    row += std::to_string(level);
    return row;
}

int Glory6Manager::getStrenMaxLevel() {
    // Without such a building the limit found last stays in force.
    if (const FunBuildInfo building = highestBuilding(FUN_BUILD_NEWARMY_IMPROVE)) strenTempMaxLevel_ = building.para1();
    return std::max(0, std::min(strenTempMaxLevel_, settings_.strenTopMaxLevel));
}

StrenType Glory6Manager::getStrenType(int nowLevel) const {
    // The top is tested first, so it wins when both limits are equal. With a top of 10 and a limit
    // of 6, level 5 is normal, 6 is tempMax and 10 is topMax.
    if (nowLevel >= settings_.strenTopMaxLevel) return StrenType::topMax;
    return nowLevel >= strenTempMaxLevel_ ? StrenType::tempMax : StrenType::normal;
}

void Glory6Manager::RefreshArmyData(const Array& skills, int count) {
    // Skills that this reply doesn't mention keep their records.
    for (const Dictionary& record : skills.records()) refreshDataTbl(record);
    setTodayStrenCount(count);
}

void Glory6Manager::refreshDataTbl(const Dictionary& record) {
    getStrenMaxLevel();
    const int level = record.integer("level");
    // A record without a level, or with one above the top, is dropped, and an earlier one for the
    // skill stays.
    if (!record.has("level") || level > settings_.strenTopMaxLevel) return;
    StrengthenedSkill skill{.origonSkillId = record.text("skillId"),
                            .level = level,
                            .exp = record.number("exp"),
                            .uuid = record.text("uuid"),
                            .uid = record.text("uid"),
                            .armyId = record.text("armyId")};
    if (level >= 1) skill.nowSkillId = rowOfLevel(skill.origonSkillId, level);
    if (level >= 1 && level < settings_.strenTopMaxLevel) {
        skill.nextLevel = level + 1;
        skill.nextSkillId = rowOfLevel(skill.origonSkillId, skill.nextLevel);
    }
    // Filed under the skill's first id, which doesn't change with the level, so a new record
    // replaces the old one.
    armyData_[skill.origonSkillId] = skill;
}

const StrengthenedSkill* Glory6Manager::skill(const std::string& origonSkillId) const {
    return findIn(armyData_, origonSkillId);
}

bool Glory6Manager::checkIsHaveArmy(const std::string& armyId) const {
    return std::any_of(armyData_.begin(), armyData_.end(),
                       [&](const auto& skill) { return skill.second.armyId == armyId; });
}
