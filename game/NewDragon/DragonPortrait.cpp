#include "game/NewDragon/DragonPortrait.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Tables.h"
#include "host/CommonConfig.h"

namespace {

constexpr std::size_t kMostSkills = 20;

/// A name as it fits into a line, whatever was sent.
std::string oneLine(std::string text) {
    constexpr std::size_t kLongest = 60;
    std::ranges::replace_if(
        text, [](char letter) { return static_cast<unsigned char>(letter) < ' '; }, ' ');
    if (text.size() <= kLongest) return text;
    std::size_t end = kLongest;
    // Not within a letter of several bytes.
    while (end > 0 && (static_cast<unsigned char>(text[end]) & 0xC0) == 0x80) --end;
    return text.substr(0, end);
}

/// Shared dragons tell their power with thousands separators or without.
double readPower(std::string text) {
    std::erase(text, ',');
    return std::max(0.0, tonumber(text));
}

int levelOf(const std::string& level) {
    constexpr double kMost = 1000;
    return static_cast<int>(std::clamp(tonumber(level), 1.0, kMost));
}

}  // namespace

DragonPortrait::DragonPortrait(const Dictionary& params)
    : baseId(params.text("baseId")), itemId(params.text("itemId")), isShared(tonumber(params["fromShare"]) == 1) {
    const std::vector<std::string> ids =
        splitString(isShared ? params.text("skill") : CCCommonUtilsForLua::getPropById(baseId, "skill"), "|");
    std::vector<std::string> levels;
    if (isShared) {
        power = readPower(params.text("power"));
        name = oneLine(params.text("name"));
        owner = oneLine(params.text("owner"));
        levels = splitString(params.text("skillLv"), "|");
    }
    const Dictionary known = getGroupByKey("dragon_skill");
    for (std::size_t i = 0; i < ids.size() && skills.size() < kMostSkills; ++i) {
        if (!known.has(ids[i])) continue;
        const std::string first = CCCommonUtilsForLua::getPropById(ids[i], "init_lv");
        skills.push_back({ids[i], levelOf(!isShared ? first : i < levels.size() ? levels[i] : "")});
    }
}

std::string DragonPortrait::powerText() const { return getLang("164430", CC_CMDITOA(power)); }

const DragonPortrait::Skill* DragonPortrait::find(const std::string& id) const {
    // Of two equal ones the later counts.
    const auto skill = std::find_if(skills.rbegin(), skills.rend(), [&](const Skill& each) { return each.id == id; });
    return skill == skills.rend() ? nullptr : &*skill;
}
