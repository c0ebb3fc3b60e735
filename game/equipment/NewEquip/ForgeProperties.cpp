/*
 * Collects the lines that describe what a piece of a given colour can have. forgeProperties first
 * finds the family's variant of that colour, then addDrawing and addRandom append to the same
 * list, the drawing's lines ahead of the random ones. Colours count from 1 here. Flags in the
 * result tell the caller of an unknown variant or of data that doesn't match.
 */
#include "game/equipment/NewEquip/ForgeProperties.h"

#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "game/equipment/NewEquip/ForgeMaterials.h"
#include "host/CommonConfig.h"
#include "host/CommonText.h"
#include "host/ToolController.h"

namespace {

constexpr Color3 kTitle{255, 170, 30}, kFromDrawing{159, 144, 105}, kRandom{120, 200, 250}, kValue{252, 182, 37};
constexpr int kColors = 6;
constexpr int kPlainType = 2;

using CCCommonUtilsForLua::splitString;

void addDrawing(std::vector<ForgeLine>& lines, int drawingId, std::size_t color) {
    // Without a known drawing not even the title is added.
    if (drawingId <= 0 || !ToolController::getToolInfoForLua(drawingId)) return;
    lines.push_back({.dialog1 = getLang("720040"), .ecolor = kTitle});
    const auto texts = splitString(fieldOf(drawingId, "para3"), "|");
    const auto rows = splitString(fieldOf(drawingId, "para2"), "|");
    for (std::size_t i = 0; i < std::min(texts.size(), rows.size()); ++i) {
        const auto values = splitString(fieldOf(rows[i], "value"), "|");
        // A row holds one value per colour: "5|8" shows 8 for colour 2 and adds no line for colour
        // 3.
        if (values.size() >= color)
            lines.push_back({.dialog1 = getLang(texts[i]), .dialog2 = values[color - 1], .ecolor = kFromDrawing});
    }
}

/// False when descriptions and values don't match.
bool addRandom(std::vector<ForgeLine>& lines, const std::string& row, std::size_t color) {
    const auto descriptions = splitString(fieldOf(row, "ran_des"), ";");
    const auto values = splitString(fieldOf(row, "ran_val"), ";");
    if (descriptions.size() != values.size()) return false;
    constexpr const char* kTitles[] = {"710066", "710067", "710068"};
    // Every second colour opens another group: colours 1 and 2 show one, 3 and 4 two, 5 and 6
    // three, as far as the row has them. An empty group ends the list without counting as a
    // mismatch.
    const std::size_t groups = std::min((color + 1) / 2, descriptions.size());
    for (std::size_t group = 0; group < groups && !descriptions[group].empty() && !values[group].empty(); ++group) {
        lines.push_back({.dialog1 = getLang(group < std::size(kTitles) ? kTitles[group] : "104905"),
                         .ecolor = kTitle,
                         .ecolor2 = kValue});
        const auto names = splitString(descriptions[group], ","), amounts = splitString(values[group], ",");
        // Lines added before the mismatch stay in the list, so a broken result may still hold
        // some.
        if (names.size() != amounts.size()) return false;
        for (std::size_t i = 0; i < names.size(); ++i) {
            lines.push_back({.dialog1 = getLang(names[i]),
                             .dialog2 = amounts[i].empty() ? "+ ？？" : amounts[i],
                             .ecolor = kRandom,
                             .ecolor2 = kValue});
        }
    }
    return true;
}

/// The family's piece of a colour; 0 when the host knows none.
int variantOf(int itemId, int color) {
    const int family = ForgeMaterials::familyOf(itemId);
    // The variant is matched by getColor, which counts from 0, so colour 3 is the piece that
    // reports 2. The first id the host doesn't know ends the search, even if later ones exist.
    for (int id = family; id < family + kColors; ++id) {
        const EquipInfo variant = host::EquipmentController::getEquipInfoById(id);
        if (!variant) break;
        if (variant.getColor() + 1 == color) return id;
    }
    return 0;
}

}  // namespace

ForgeProperties forgeProperties(int itemId, int color, int drawingId) {
    const int variant = variantOf(itemId, color);
    if (variant == 0) return {.isUnknown = true};
    const auto place = static_cast<std::size_t>(color);
    ForgeProperties properties{.isPlain = host::EquipmentController::getEquipInfoById(variant).getType() == kPlainType,
                               .randomCount = static_cast<int>(tonumber(fieldOf(variant, "ran_num")))};
    addDrawing(properties.lines, drawingId, place);
    properties.isBroken = !addRandom(properties.lines, fieldOf(variant, "ran_ls"), place);
    return properties;
}
