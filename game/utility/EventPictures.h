// How lists show an event: its advert and its icon.
#pragma once

#include "engine/Node.h"
#include "game/controller/ActivityEventObj.h"

namespace eventPictures {

/// Fills a clipping node with the event's advert, cut at the edges rather than stretched.
void showAdvert(Node& area, const ActivityEventObj& event);
/// Fills an empty node with the event's icon; events of merged servers glow.
void showIcon(Node& holder, const ActivityEventObj& event, float size);

}  // namespace eventPictures
