// The prizes of the seven days' lucky draw as the configuration describes them.
#pragma once

#include <string>

#include "engine/Node.h"
#include "host/Value.h"

namespace sevenDayPrizes {

class Row {
public:
    explicit Row(const std::string& prizeId);

    bool isKnown() const { return !fields_.empty(); }
    std::string name() const;
    std::string description() const;
    /// Its picture on the ground of its colour, around the middle of a node.
    NodePtr picture() const;

private:
    Dictionary fields_;
};

}  // namespace sevenDayPrizes
