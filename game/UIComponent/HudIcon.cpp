/*
 * Lists icons with their place and maker; the rows are static because the returned span only
 * points at them.
 */
#include "game/UIComponent/HudIcon.h"

#include "game/UIComponent/WelfareIntegrateIcon.h"

std::span<const HudIconRow> iconListFileTbl() {
    static constexpr HudIconRow rows[] = {
        {"game.UIComponent.WelfareIntegrateIcon", IconPlace::RightTop,
         [](Size icon, Size) -> std::shared_ptr<HudIcon> { return WelfareIntegrateIcon::create(icon); }},
    };
    return rows;
}
