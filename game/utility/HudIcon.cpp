/*
 * Collects the icon rows that features register into one sorted list, and gives each icon its
 * size, anchor and scene checks.
 */
#include "game/utility/HudIcon.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "game/utility/UiCompoentParts.h"
#include "host/SceneId.h"

namespace {

std::vector<HudIconRow>& icons() {
    // Made at the first call, so that HudIconRows objects at namespace scope can register in
    // whatever order their sources are initialised.
    static std::vector<HudIconRow> rows;
    return rows;
}

}  // namespace

HudIcon::HudIcon() {
    setContentSize(hudParts::kEntry);
    setAnchorPoint(0.5f, 0.5f);
}

bool HudIcon::isInCity() const { return sceneId == SCENE_ID_MAIN; }
bool HudIcon::isInWorld() const { return sceneId == SCENE_ID_WORLD; }

HudIconRows::HudIconRows(std::initializer_list<HudIconRow> rows) {
    icons().insert(icons().end(), rows.begin(), rows.end());
    std::ranges::sort(icons(), {}, [](const HudIconRow& row) { return std::pair(row.iconType, row.iconName); });
}

std::span<const HudIconRow> iconListFileTbl() { return icons(); }
