// The screen tour: opens every registered screen in every setting, tells what is wrong with it, and leaves its picture.
#pragma once

#include <string>

/// Pictures go to `folder`, with a contact sheet a feature. `only` chooses features by a part of their folder's name.
/// False when anything was wrong.
bool runTour(const std::string& folder, const std::string& only);
