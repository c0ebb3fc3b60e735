/*
 * Tells from a skill's id whose it is, and from its row what it does; the type read there decides
 * how the description is put together.
 */
#include "game/skill/SkillType.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"

// Both ends of a range belong to it: 87999 is a hero's, 88000 nobody's.
SkillOwner skillOwner(std::string_view skillId) {
    const double id = tonumber(skillId);
    if (id >= 600000 && id <= 699999) return SkillOwner::Lord;
    if (id >= 85100 && id <= 87999) return SkillOwner::Hero;
    if (id >= 4906101 && id <= 4907000) return SkillOwner::Dragon;
    return SkillOwner::None;
}

SkillType skillType(std::string_view skillId) { return static_cast<SkillType>(tonumber(fieldOf(skillId, "type"))); }

std::string skillDescription(std::string_view skillId) {
    const std::string text = fieldOf(skillId, "description");
    const std::string base = fieldOf(skillId, "base");
    switch (skillType(skillId)) {
        case SkillType::Harvest:
        case SkillType::Quiet:
        case SkillType::Traps: return getLang(text, base);
        // The base holds two values for the text, as in "5|10". With more or fewer parts the
        // description stays empty.
        case SkillType::Effect: {
            const auto parts = CCCommonUtilsForLua::splitString(base, "|");
            return parts.size() == 2 ? getLang(text, parts[0], parts[1]) : std::string();
        }
        default: return getLang(text);
    }
}
