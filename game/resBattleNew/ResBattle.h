// The resource battle on the world map: the event, its tiles and who holds them.
#pragma once

#include <string>
#include <string_view>

#include "game/controller/ActivityEventObj.h"
#include "host/MarchInfo.h"
#include "host/WorldController.h"

/// Empty while there is no battle.
class ResBattle : public ActivityEventObj {
public:
    using ActivityEventObj::ActivityEventObj;

    static constexpr std::string_view kEvent = "57158";
    static constexpr int kType = 38;
    enum State : int { NotStarted = 0, Preparing = 1, Collecting = 2 };

    static ResBattle current();

    int state() const { return get<int>("state"); }
    /// Until the next state.
    double secondsLeft() const;
    /// Kinds of tiles and how many of each still hold something: "740101;4|740102;1".
    std::string remainResInfo() const { return get<std::string>("remainResInfo"); }
};

/// A tile of the battle. It has no `id` when there is none.
struct ResBattleTile {
    explicit ResBattleTile(int index);

    std::string field(std::string_view name) const;
    std::string name() const;
    /// "×3"
    std::string multiplier() const { return "×" + field("multi"); }
    /// What may be found there, besides its resources.
    std::string rewardId() const { return field("reward"); }

    /// The march that holds it; empty when it is free.
    static MarchInfo occupant(int index);
    static PlayerType ownerOf(const MarchInfo& march) { return march ? march.ownerType() : PlayerNone; }
    /// How long a march may still stay, in whole seconds.
    static double secondsLeft(const MarchInfo& march);
    /// A march of anybody's is on its way there.
    static bool isAimedAt(int index);

    CityInfo city;
    std::string id;
    bool isThere = false;
    bool hasResources = false;
};

/// The picture of what lies there, and its place on that of the ground.
std::shared_ptr<Node> createResBattleTreasure(const ResBattleTile& tile);
constexpr Vec2 kResBattleTreasure{122, 110};
