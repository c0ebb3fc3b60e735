/*
 * Turns loose parameters into a dragon that can be shown. A shared dragon brings its skills,
 * levels, power and names along as text; for a kind, the skills and their first levels come from
 * the tables and power stays 0.
 */
#include "game/NewDragon/DragonPortrait.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"

namespace {

/// Shared dragons tell their power with thousands separators or without.
double readPower(std::string text) {
    // "12,345" and "12345" both give 12345; a negative number becomes 0.
    std::erase(text, ',');
    return std::max(0.0, tonumber(text));
}

}  // namespace

DragonPortrait::DragonPortrait(const Dictionary& params)
    : baseId(params.text("baseId")), itemId(params.text("itemId")), isShared(tonumber(params["fromShare"]) == 1) {
    const std::vector<std::string> ids = splitString(isShared ? params.text("skill") : fieldOf(baseId, "skill"), "|");
    std::vector<std::string> levels;
    if (isShared) {
        power = readPower(params.text("power"));
        name = params.text("name");
        owner = params.text("owner");
        levels = splitString(params.text("skillLv"), "|");
    }
    // Ids and levels are matched by place, so an empty id is skipped without shifting the rest.
    // Shared skills "a|b|c" with levels "4|5" get 4, 5 and 1.
    for (std::size_t i = 0; i < ids.size(); ++i) {
        if (ids[i].empty()) continue;
        const bool isTold = i < levels.size() && !levels[i].empty();
        const std::string level = !isShared ? fieldOf(ids[i], "init_lv") : isTold ? levels[i] : "1";
        skills.push_back({ids[i], Value(level).integer()});
    }
}

std::string DragonPortrait::powerText() const { return getLang("164430", CC_CMDITOA(power)); }

const DragonPortrait::Skill* DragonPortrait::find(const std::string& id) const {
    // Of two equal ones the later counts.
    const auto skill = std::find_if(skills.rbegin(), skills.rend(), [&](const Skill& each) { return each.id == id; });
    return skill == skills.rend() ? nullptr : &*skill;
}
