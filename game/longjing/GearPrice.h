// A price in alliance points, in a resource, or in an item.
#pragma once

#include <string>

#include "host/ResourceType.h"

class Node;

struct GearPrice {
    static constexpr int kAlliancePoints = -1;

    int amount = 0;
    /// A `WorldResourceType` up to 9, the id of an item, or `kAlliancePoints`.
    int type = WorldResourceType::Gold;

    bool canPay() const;
    void showIcon(Node& place) const;
    /// Says what is missing, and where to get it. True when the purchase is given up.
    bool refuse(const std::string& title) const;
};
