#include "game/utility/HudIcon.h"

#include <algorithm>
#include <vector>

namespace {

std::vector<HudIconRow>& icons() {
    static std::vector<HudIconRow> rows;
    return rows;
}

}  // namespace

HudIconRows::HudIconRows(std::initializer_list<HudIconRow> rows) {
    icons().insert(icons().end(), rows.begin(), rows.end());
    std::ranges::sort(icons(), {}, &HudIconRow::iconName);
}

std::span<const HudIconRow> iconListFileTbl() { return icons(); }
