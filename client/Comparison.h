// What a change did to the screens: the pictures of two tours side by side.
#pragma once

#include <string>

/// Prints which pictures differ, and lays them on contact sheets in `changes`: a sheet a feature, with what was `before`
/// on the left and a frame around the part that differs. False when one of the tours isn't there.
bool compareTours(const std::string& before, const std::string& after, const std::string& changes);
