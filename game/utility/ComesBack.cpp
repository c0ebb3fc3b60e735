/*
 * Hooks into a screen's exit and shows it anew shortly afterwards if it is still needed.
 */
#include "game/utility/ComesBack.h"

#include <memory>
#include <utility>

#include "CommonLib/NodeHelpers.h"
#include "engine/Director.h"

void comesBack(PopupBaseView& screen, std::function<bool()> isNeeded, std::function<void()> show) {
    const auto again = [left = std::weak_ptr(std::static_pointer_cast<PopupBaseView>(screen.shared_from_this())),
                        isNeeded = std::move(isNeeded), show = std::move(show)] {
        if (!isNeeded()) return;
        // A screen that was only covered still exists and is closed first, so that it doesn't
        // stand there twice. The weak pointer keeps no closed screen alive.
        if (const auto covered = left.lock()) covered->closeSelf();
        show();
    };
    // The host may be closing others still.
    screen.atExit([again] { performWithDelay(Director::getInstance().getScene(), again, 0); });
}
