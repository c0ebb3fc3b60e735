// What changes under a finger by itself: a tap there was meant for what stood there before, and presses nothing.
#pragma once

class Node;

namespace underFinger {

/// `node` shows something else now, and no finger did that: a button that was free has a price. For the moment that it takes
/// to see it, taps on it don't count.
void changedByItself(Node& node);
/// For the dispatcher of touches: `node` or what holds it.
bool hasJustChanged(const Node& node);

}  // namespace underFinger
