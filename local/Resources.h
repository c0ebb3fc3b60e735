// The resources and currencies that the player has, by their numbers (`WorldResourceType`).
#pragma once

#include "host/Value.h"

class LocalHost;

struct ResourceKind {
    int type;
    const char* amount;  ///< where the host keeps it; "_bind" is appended for the bound amount
    const char* name;    ///< text id
    const char* icon;
};

/// Nothing for a number that no resource has.
const ResourceKind* resourceKind(int type);
/// Where a resource is kept: gold and scores belong to the player, the others to the city.
Dictionary resourcePurse(LocalHost& host, int type);
/// Bound and free together.
double resourceAmount(LocalHost& host, int type);
/// The resource that a kind of reward adds to; -1 for none.
int resourceOfReward(int type);
