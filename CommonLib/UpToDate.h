// How a page that stays open follows what the server and the clock do. All are for `onEnter`, and end with the page's
// stay in the scene.
#pragma once

#include <functional>

class Node;

/// Asks when the page doesn't know what it shows, and again when that is forgotten.
void askUntilKnown(Node* page, std::function<bool()> isKnown, std::function<void()> ask);

/// As soon as `isOver` says so (a stage, an event, a work), `renew` asks the server again or redraws; again after a pause
/// for as long as it stays so.
void followEnd(Node* page, std::function<bool()> isOver, std::function<void()> renew);

/// The same for the end of each day, when counts begin anew.
void followDay(Node* page, std::function<void()> renew);
