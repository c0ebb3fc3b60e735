// How lists say when an event runs: its countdown in the colour of its stage; and whether one is over.
#pragma once

#include "engine/Geometry.h"
#include "host/ActivityController.h"

class Label;

constexpr Color3 kRunningEvent{93, 207, 0};

void showEventTime(Label& label, const ActivityObj& event);
/// An event that the host no longer knows is over, too; one without an end goes on.
bool hasEnded(const ActivityObj& event);
