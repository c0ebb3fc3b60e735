// Balls that fly from one place of a layer to another when talent points change hands.
#pragma once

#include "engine/Node.h"

struct BallFlight {
    int count = 0;
    /// How long the first ball flies, and how much longer each further one.
    float seconds = 1.2f;
    float more = 0.08f;
    /// Before a ball shrinks away, and while it does.
    float wait = 0.2f;
    float fade = 0.5f;
    /// How far the way bends to the side that all balls take, one after the other. Without it each is seen from the start
    /// and has a way of its own.
    float aside = 0;
};

/// One for all flights that set off together.
float pickAside();
/// Places are in the layer's points. A ball that arrives early fades there.
void flyBalls(Node& layer, Vec2 from, Vec2 to, const BallFlight& flight);
/// Where the points of a reset fly to.
Vec2 aboveWindow(const Node& layer);
/// The place of a node in another one's points, moved by some points of its parent.
Vec2 placeIn(const Node& layer, const Node& node, Vec2 moved = {});
