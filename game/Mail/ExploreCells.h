// The rows of reports: a picture, a name and an amount.
#pragma once

#include "engine/Node.h"
#include "host/Value.h"

class ExploreRewardCell : public Node {
public:
    /// `itemId` counts for items only.
    static std::shared_ptr<ExploreRewardCell> create(int type, const Value& amount, const Value& itemId);
};

/// Soldiers or traps of one kind.
class ExploreLoseCell : public Node {
public:
    static std::shared_ptr<ExploreLoseCell> create(const Value& troopId, const Value& count, bool isAbout = false);
};
