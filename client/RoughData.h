// Rough data: every host event, push and reply once more with missing keys, wrong kinds and absurd numbers.
#pragma once

#include <string>

/// Runs each in a process of its own and prints which ones it did not survive; false when there are any.
/// `only` chooses events, pushes and screens by a part of their name.
bool runRoughData(const std::string& only);
