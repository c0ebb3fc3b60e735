// Entries of the main screen that bring their own picture, timers and tap.
#pragma once

#include <initializer_list>
#include <memory>
#include <span>
#include <string_view>

#include "engine/Node.h"

/// Hidden, it takes no place and no taps. Timers and observers start in `onEnter` and end in `onExit`.
class HudIcon : public Node {
public:
    /// A tap that began and ended on it.
    virtual void touchEvent() {}
    /// Without it, taps go to what lies behind.
    virtual bool takesTouches() const { return true; }
    /// Once a second, before the entries are placed.
    virtual void updateEvent() {}
    virtual void onSceneChanged(int sceneId) { static_cast<void>(sceneId); }
};

/// Where the component layer puts an icon.
enum class IconPlace {
    RightTop = 1,    ///< below the entries of the right edge
    LeftColumn = 2,  ///< above the entries of the left edge
    LeftRow = 3,     ///< right of the lucky day
    Own = 4,         ///< it places itself
};

struct HudIconRow {
    std::string_view iconName;
    IconPlace iconType;
    /// Gets the size of an entry and that of the component layer; nothing when there is no icon now.
    std::shared_ptr<HudIcon> (*create)(Size icon, Size layer);
};

/// Registers a feature's icons beside their classes: `const HudIconRows icons{{"wheel", IconPlace::Own, create}};`
struct HudIconRows {
    HudIconRows(std::initializer_list<HudIconRow> rows);
};

/// The icons that the main screen has; those of one place stand in the order of their names.
std::span<const HudIconRow> iconListFileTbl();
