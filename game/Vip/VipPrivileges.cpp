/*
 * Turns configuration fields into the list of privileges that a VIP or SVIP page shows.
 * privilegesOf() follows the key order of the "display" field, reads each key's value from the
 * page's own row and skips empty or zero ones. Icon and description come from separate rows, by
 * bands of levels. Each value is formatted for show and compared with the page below to mark it as
 * new or raised, for which the formatting also yields a plain number.
 */
#include "game/Vip/VipPrivileges.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"

namespace {

using CCCommonUtilsForLua::splitString;

/// Where the pages' descriptions and icons stand.
struct Rows {
    const char* texts;
    const char* icons;
};
constexpr Rows kVip{"7090", "7091"}, kSvip{"7099", "7100"};

/// "1;101|5;105" is 105 from level 5 on. Without a bar a field holds for all levels.
std::string banded(const std::string& field, int level) {
    if (field.find('|') == std::string::npos) return field;
    std::string value;
    // Bands must stand in rising order, as the first one above the level ends the search. In the
    // example level 4 takes 101, then stops at 5. A level below the first band gets an empty text,
    // and a band without exactly two parts is passed over.
    for (const std::string& band : splitString(field, "|")) {
        const auto parts = splitString(band, ";");
        if (parts.size() != 2) continue;
        if (tonumber(parts[0]) > level) break;
        value = parts[1];
    }
    return value;
}

struct Shown {
    std::string text;
    /// By which a raised privilege is known.
    double number = 0;
};

/// "5", "5|text" or "5|text|word": an amount, one before a text, or one with a word in its text. An amount of 0 leaves the
/// text alone.
Shown shownValue(const std::string& value, const std::string& key, bool isSvip) {
    // These keys have fixed forms on VIP pages only; on SVIP pages they follow the general rules
    // below.
    if (!isSvip && (key == "troop" || key == "hero_challenge")) return {"+" + value, tonumber(value)};
    if (!isSvip && key == "speedup") return {value + getLang("103033"), tonumber(value)};
    const auto parts = splitString(value, "|");
    switch (parts.size()) {
        // A bare "5" reads "+5%" on a VIP page and "5" on an SVIP page.
        case 1: return {isSvip ? value : "+" + value + "%", tonumber(value)};
        case 2:
            if (parts[0] == "0") return {getLang(parts[1])};
            return {parts[0] + getLang(parts[1]), isSvip ? tonumber(parts[0]) : 0};
        // The first part isn't shown here. SVIP pages compare the third part, which also goes into
        // the text.
        case 3: return {getLang(parts[1], parts[2]), isSvip ? tonumber(parts[2]) : 0};
        default: return {};
    }
}

bool isNothing(const std::string& value) { return value.empty() || value == "0"; }

void compare(VipPrivilege& privilege, const std::string& value, int page) {
    // The first page has nothing below it, so both marks stay false. Page 11 is compared with page
    // 10, the last VIP level, with both values read by the SVIP rules.
    if (page == 1) return;
    const std::string before = fieldOf(vipPages::rowOf(page - 1), privilege.key);
    const bool isSvip = vipPages::isSvip(page);
    // New excludes raised: going from "0" to "8" is new, from "5" to "8" raised.
    privilege.isNew = before == "0";
    privilege.isRaised = !privilege.isNew && shownValue(value, privilege.key, isSvip).number >
                                                 shownValue(before, privilege.key, isSvip).number;
}

}  // namespace

std::string vipPages::nameOf(int page) { return getLang(isSvip(page) ? "103076" : "103001", levelOf(page)); }

std::vector<VipPrivilege> privilegesOf(int page) {
    const bool isSvip = vipPages::isSvip(page);
    const auto [texts, icons] = isSvip ? kSvip : kVip;
    const int level = vipPages::levelOf(page);
    std::vector<VipPrivilege> privileges;
    for (const std::string& key : splitString(fieldOf(texts, "display"), "|")) {
        const std::string value = fieldOf(vipPages::rowOf(page), key);
        if (key.empty() || isNothing(value)) continue;
        VipPrivilege privilege{.key = key,
                               .icon = banded(fieldOf(icons, key), level),
                               .description = banded(fieldOf(texts, key), level),
                               .value = shownValue(value, key, isSvip).text};
        compare(privilege, value, page);
        privileges.push_back(std::move(privilege));
    }
    return privileges;
}
