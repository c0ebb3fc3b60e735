// The miracle that kingdoms fight over in the neutral land, and what players ask the server about it.
#pragma once

#include <string>

/// How a miracle stands, and a kingdom's other buildings.
enum class KingdomMiracleState : int {
    Initing = 0,
    Creating = 1,
    Defending = 2,
    Fixing = 3,
    /// Taken by another kingdom: its defence falls.
    Destroying = 4,
    Protecting = 5,
};

/// Its defence, which moves on by itself between two reports of the server. Times are in seconds.
struct MiracleDefence {
    KingdomMiracleState state = KingdomMiracleState::Initing;
    double value = 0;
    double most = 0;
    double start = 0;
    double end = 0;

    double at(double now) const;
};

namespace KingdomMiracleManager {

/// Who stands in the miracle of a world. "miracle_get_data" brings the answer.
void getMiracleDetail(int worldId);
/// Sends a march home that stands in a miracle or a tower.
void retreatMiracleMember(const std::string& march);
/// Asks whether a name is free. "msg_nickname_checked" brings the answer: "exist" is -1 for a name that is taken.
void checkMiracleName(const std::string& name, int worldId);
/// Renames a miracle. "msg_nickname_changed" tells that it is done.
void changeMiraclName(const std::string& name, int worldId);

}  // namespace KingdomMiracleManager
