// Entries of the main screen: each feature brings its own, with its picture, timers and tap.
#pragma once

#include <initializer_list>
#include <memory>
#include <optional>
#include <span>
#include <string_view>

#include "engine/Node.h"

/// As large as an entry. Hidden, it takes no place and no taps. Timers and observers start in `onEnter`.
class HudIcon : public Node {
public:
    HudIcon();

    /// A tap that began and ended on it.
    virtual void touchEvent() {}
    /// Without it, taps go to what lies behind.
    virtual bool takesTouches() const { return true; }
    /// Once a second while the component layer shows, before the entries are placed.
    virtual void updateEvent() {}
    virtual void onSceneChanged(int sceneId) { static_cast<void>(sceneId); }

    /// The scene that the host told last; none before the first time.
    std::optional<int> sceneId;

protected:
    bool isInCity() const;
    bool isInWorld() const;
};

/// Where the component layer puts an icon.
enum class IconPlace {
    RightTop = 1,    ///< below the entries of the right edge
    LeftColumn = 2,  ///< above the entries of the left edge
    LeftRow = 3,     ///< right of the lucky day
    Own = 4,         ///< it places itself
    // Places that are kept for one entry each, in the order in which they are asked for a tap. Those entries stay when
    // the others are made anew.
    GiftPacks,
    ActivityPanel,
    News,
    LuckyDay,
    Subscription,
    RandomPack,
    KingCompensate,
    MergeServer,
    Arena,
    Expedition,
    Chapter,  ///< in the host's node for it
    HeroRoulette,
    NeutralLand,
    TopEdge,
    Carnival,
};

struct HudIconRow {
    std::string_view iconName;
    IconPlace iconType;
    /// Gets the size of an entry and that of the component layer; nothing when there is no icon now.
    std::shared_ptr<HudIcon> (*create)(Size icon, Size layer);
};

/// For an icon that is always there, visible or not; it may want to know how large the layer is.
template <class Icon>
std::shared_ptr<HudIcon> makesIcon(Size, Size layer) {
    if constexpr (std::is_constructible_v<Icon, Size>) return std::make_shared<Icon>(layer);
    else return std::make_shared<Icon>();
}

/// Registers a feature's icons beside their classes: `const HudIconRows icons{{"wheel", IconPlace::Own, create}};`
struct HudIconRows {
    HudIconRows(std::initializer_list<HudIconRow> rows);
};

/// The icons that the main screen has; those of one place stand in the order of their names.
std::span<const HudIconRow> iconListFileTbl();
