// The time until something ends, counted down in a label.
#pragma once

#include <functional>
#include <string>

#include "host/GameClock.h"

class Label;

/// When something ends, together with the clock that counts for it. 0 is no time.
struct EndTime {
    double seconds = 0;
    double (*now)() = nullptr;
};
inline EndTime serverTime(double seconds) { return {seconds, getTimeStamp}; }
inline EndTime worldTime(double seconds) { return {seconds, getWorldTime}; }

/// Writes what is left, alone or in the text of an id, until the end; `over` follows it once the label is in the scene,
/// and the same end only once, however often the label is filled; a second time where the clock still stood at it.
/// Takes the place of what the label counted before.
/// Without a time the label stays as it is, and forgets what it has told.
void countDown(Label* label, EndTime end, const std::string& textId = {}, const std::function<void()>& over = {});
