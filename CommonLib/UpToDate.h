// How a page that stays open follows what the server and the clock do. All are for `onEnter`, and end with the page's
// stay in the scene.
#pragma once

#include <functional>

#include "host/Notification.h"

class Node;

/// Asks until the page knows what it shows: at once, and again after a pause when an answer was refused or lost.
void askUntilKnown(Node* page, std::function<bool()> isKnown, std::function<void()> ask);

/// The same for an answer that is told by a notification: asks at each entering, until it is posted.
void askUntilTold(Node* page, Notification told, std::function<void()> ask);

/// As soon as `isOver` says so (a stage, an event, a work), `renew` asks the server again or redraws; again after a pause
/// for as long as it stays so.
void followEnd(Node* page, std::function<bool()> isOver, std::function<void()> renew);

/// The same for the end of each day, when counts begin anew.
void followDay(Node* page, std::function<void()> renew);
