// What comes under a finger by itself: a tap there was meant for what stood there before, and presses nothing.
#pragma once

class Node;
struct Touch;

namespace underFinger {

/// `node` shows something else now, and no finger did that: a button that was free has a price. For the moment that it takes
/// to see it, taps on it don't count.
void changedByItself(Node& node);

// --- For the dispatcher of touches. The second half of a double tap whose first half closed or covered a screen counts as
// little.

bool isMeantForAnother(const Touch& touch, Node& claimer);
void tapped(const Touch& touch, Node& claimer);
/// Another scene: nothing was tapped there.
void forget();

}  // namespace underFinger
