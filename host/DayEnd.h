// When the day's counts begin anew.
#pragma once

#include <functional>

class Node;

namespace GlobalData {

/// The next reset. The server tells it at the login only, and the game may run for days.
double endOfDay();
/// For who sees a day end: the host counts to the next reset from then on.
void moveResetOn();

}  // namespace GlobalData

/// For a page's `onEnter`: `renew` runs when a day ends while the page is in the scene.
void followDay(Node* page, std::function<void()> renew);
