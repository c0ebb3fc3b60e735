// The host's floating texts.
#pragma once

#include <optional>
#include <string_view>

namespace CCCommonUtilsForLua {

void flyHint(std::string_view icon, std::string_view title, std::string_view text, std::optional<float> time = {},
             std::optional<float> dy = {}, std::optional<bool> flag = {});
inline void flyHint(std::string_view text) { flyHint("", "", text); }
void flyText(std::string_view text);
/// A hint at the host's usual place.
void flyHintWithDefault(std::string_view icon, std::string_view title, std::string_view text);
/// A hint that stays until a time in milliseconds and says that the device can be shaken for an alliance.
void flySystemUpdateHint(double end, std::string_view text);
/// False for refusals that the host shows in its own way.
bool isAllowShowHandleRecieveErrorDialog(std::string_view errorCode);

}  // namespace CCCommonUtilsForLua
