// The resources and currencies that the player has, by their numbers (`WorldResourceType`).
#pragma once

class LocalHost;

struct ResourceKind {
    int type;
    const char* amount;  ///< where the host keeps it; "_bind" is appended for the bound amount
    const char* name;    ///< text id
    const char* icon;
};

/// Nothing for a number that no resource has.
const ResourceKind* resourceKind(int type);
/// Bound and free together.
double resourceAmount(LocalHost& host, int type);
/// The resource that a kind of reward adds to; -1 for none.
int resourceOfReward(int type);
