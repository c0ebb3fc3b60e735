// The screens that are shown while the game loads. The host may build them before the feature layer has started.
#pragma once

#include <string_view>

#include "engine/Node.h"

/// Builds the loading screen of a civilization (0 to 2; others count as 0) into `parent`.
bool createStaticLoadingUi(Node* parent, int civilization);
/// Builds the loading screen that a downloaded package brings; false when it can't be used.
bool createDynamicLoadingUi(Node* parent, std::string_view package);
