// Rules of the items that start a status of the city.
#pragma once

#include "host/ToolController.h"

constexpr int kEffectItem = 4;

/// Effects that come from events only.
inline bool isNeverSold(const ToolInfo& tool) {
    return tool.type() == kEffectItem && (tool.type2() == 17 || tool.type2() == 18);
}

/// Shields for the wars between servers: of despot servers and of empire servers.
inline bool isShieldOfServers(const ToolInfo& tool) { return tool.type() == 49 || tool.type() == 50; }
