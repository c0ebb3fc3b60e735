// What is on the window for a player: the screens that are open and, below them, the main screen.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "CommonLib/Screens.h"
#include "engine/Node.h"

/// The topmost popup, or the main screen's entries when none is open. The host's own dialogs don't count.
Node& topmostScreen();

/// Builds a registered screen and shows it as its row says; nothing when it can't be built.
NodePtr openScreen(const ScreenRow& row, const Args& arguments);
/// The same with its sample arguments, on the world map when it belongs there.
NodePtr openSample(const ScreenRow& row);

/// The screens of the features whose folders have `only` in their names.
std::vector<const ScreenRow*> screensOf(const std::string& only);

/// "did you mean ...", for a name that no screen has.
std::string screensLike(std::string_view name);
