// How lists show an event: its advert and its icon.
#pragma once

#include <memory>

#include "engine/Node.h"
#include "game/controller/ActivityEventObj.h"

class Sprite;

namespace eventPictures {

/// The event's advert in its own size, or the picture for those that have none.
std::shared_ptr<Sprite> createAdvert(const ActivityEventObj& event);
/// Adds it to a node, so far below its middle; nothing for an event that there isn't.
void addAdvert(Node& area, const ActivityEventObj& event, float belowMiddle);
/// Fills a clipping node with the event's advert, cut at the edges rather than stretched.
void showAdvert(Node& area, const ActivityEventObj& event);
/// Fills an empty node with the event's icon, which keeps its own size if none is given; events of merged servers glow.
void showIcon(Node& holder, const ActivityEventObj& event, float size = 0);

}  // namespace eventPictures
