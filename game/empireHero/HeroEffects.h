// The animations with which the heroes of the hall grow.
#pragma once

#include <functional>
#include <string_view>

class Node;

/// The animation and the sheet that all of them share are among the game's art.
bool hasHeroEffect(std::string_view name);
/// Plays an animation once in a node, then takes it away and runs `done`. Nothing, and nothing runs, while its files are
/// missing.
Node* playHeroEffect(Node* at, std::string_view name, float scale = 1, std::function<void()> done = {});
