// Frames that tell a quality by their colour.
#pragma once

#include <string>

namespace CCCommonUtilsForLua {

/// The frame around an item.
std::string getToolKuangByColor(int color);

}  // namespace CCCommonUtilsForLua
