// The entry of the main screen for news that the player hasn't seen. The host has one of its own, so ours waits for a call.
#pragma once

/// Makes it; one that was pressed may show again.
void resetBlogNode();
