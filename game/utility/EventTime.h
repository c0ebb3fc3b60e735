// How lists say when an event runs: its countdown in the colour of its stage.
#pragma once

#include "engine/Colors.h"
#include "engine/Geometry.h"
#include "host/ActivityController.h"

class Label;

constexpr Color3 kRunningEvent = colors::kGood;

void showEventTime(Label& label, const ActivityObj& event);
