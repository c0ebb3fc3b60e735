// The controllers that exist from the start.
#pragma once

/// Makes them in the order in which they build on each other. They stay for the whole run; a purge empties them.
void initLib();
