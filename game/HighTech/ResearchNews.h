// What the research screens do when they come in and when a research ends.
#pragma once

/// Says what the research that ended has opened, and leads there.
void checkAndShowNpcAni();
/// Brings the popup back that the player left to get resources.
void showCachedUpView();
