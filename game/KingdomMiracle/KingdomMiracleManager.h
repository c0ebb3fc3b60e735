// The miracles that kingdoms build in the neutral land.
#pragma once

#include <functional>
#include <string>

namespace KingdomMiracleManager {

/// Asks whether a name is free. "msg_nickname_checked" brings the answer: "exist" is -1 for a name that is taken.
void checkMiracleName(const std::string& name, int worldId);
/// Renames a miracle. "msg_nickname_changed" tells that it is done, `refused` that the server did not.
void changeMiraclName(const std::string& name, int worldId, std::function<void()> refused = {});

}  // namespace KingdomMiracleManager
