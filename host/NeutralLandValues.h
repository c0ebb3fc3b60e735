// What the host's events know of the player in the neutral land. `NeutralLandManager` has the rest.
#pragma once

#include "host/HostObject.h"
#include "host/ServerType.h"

namespace neutralLandValues {

inline HostRef events() { return HostRef::named("ActivityController"); }

/// There is something to do in the land now.
inline bool isOpen() {
    const auto state = events().get<NeutralLandState>("m_neutralState");
    return state == NeutralLandPreFight || state == NeutralLandFight || state == NeutralLandCarry;
}

/// When the player may enter again, in milliseconds of the client's time stamp.
inline double enterCD() { return events().get<double>("m_neutralEnterCD"); }
/// What he carries, the most that he can carry, and his bonus to that in percent.
inline double carry() { return events().get<double>("m_neutralCarry"); }
inline double loadLimit() { return events().get<double>("m_neutralLoadLimit"); }
inline double totalAdd() { return events().get<double>("m_neutralTotalAdd"); }
/// What he has earned, and his place by it; 0 for none.
inline double score() { return events().get<double>("m_neutralScore"); }
inline int myRank() { return events().get<int>("m_neutralMyRank"); }
/// Ids of the items that can be won.
inline Array rewards() { return events().get<Array>("m_neutralRewardsVec"); }

}  // namespace neutralLandValues
