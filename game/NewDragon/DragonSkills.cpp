/*
 * Answers questions about dragon skills from three sources: the fields of a skill's table row, the
 * experience table of the dragon talents and the configuration that DragonController hands out.
 * The functions keep no state and look their values up again on each call. Those that read texts
 * and numbers take a skill's item id and a level, while the two predicates take the skill object
 * itself.
 */
#include "game/NewDragon/DragonSkills.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "game/NewDragon/DragonActiveSkillManager.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"

int dragonSkills::quality(const std::string& skillId) {
    return static_cast<int>(tonumber(fieldOf(skillId, "quality")));
}

std::string dragonSkills::title(const std::string& skillId, int level) {
    return CCCommonUtilsForLua::getNameById(skillId) + " Lv." + std::to_string(level);
}

std::string dragonSkills::description(const std::string& skillId, int level) {
    return getLang(fieldOf(skillId, "desc"), DragonController::getDragonSkillDescValue(skillId, level));
}

Array dragonSkills::numbers(const std::string& skillId, int level) {
    const std::vector<std::string> numbers = splitString(fieldOf(skillId, "desc_num"), "|"),
                                   additions = splitString(fieldOf(skillId, "base_add"), "|");
    // Additions count from the level at which the skill begins. With desc_num "10|20", base_add
    // "2|3", init_lv 1 and level 4, levels is 3 and the results are 16 and 29.
    const double levels = level - tonumber(fieldOf(skillId, "init_lv"));
    Array result;
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        // A list of another length has one addition for all.
        const std::size_t at = additions.size() == numbers.size() ? i : 0;
        // Without an addition at that place the number stays the same at all levels.
        const double addition = at < additions.size() ? tonumber(additions[at]) : 0;
        result.add(numberText(tonumber(numbers[i]) + levels * addition));
    }
    return result;
}

std::optional<double> dragonSkills::toNextLevel(int quality, int level) {
    const std::string kind = std::to_string(quality), reached = std::to_string(level);
    // Quality and level are compared as text, and the first row that matches both wins.
    for (const auto& [id, row] : dragonTalents().getExpTable().records()) {
        if (row.text("quality") == kind && row.text("level") == reached) return tonumber(row["exp"]);
    }
    return std::nullopt;
}

double dragonSkills::eatRatio() {
    constexpr std::size_t kPlace = 12;
    const Array settings = DragonController::getDragonDataConfig();
    // A shorter configuration has no ratio, and a skill then passes on its full worth.
    return settings.size() > kPlace ? tonumber(settings[kPlace]) : 1;
}

bool dragonSkills::isFood(const DragonSkillObject& skill) {
    return skill && skill.getState() == DragonSkillState::Idle && fieldOf(skill.getItemId(), "born_dragon").empty();
}

bool dragonSkills::isAwake(const DragonObject& dragon, const DragonSkillObject& skill) {
    return dragon.getLevel() >= DragonController::getDragonSkillUnlockLevel(dragon.getUuid(), skill.getIndex());
}
