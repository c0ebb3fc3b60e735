// A list of what each band of a ranking earns, to be put into a screen.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Node.h"
#include "game/utility/RewardEntry.h"

/// One band: a single rank, a range, or without a last rank that rank and all below it.
struct RankRewardWidgetData {
    /// Ranks may come as texts.
    RankRewardWidgetData(const Value& bottomRank, const Value& topRank, std::vector<RewardEntry> rewardData,
                         std::string tipStr = {});

    int bottomRank;
    std::optional<int> topRank;
    std::vector<RewardEntry> rewardData;
    /// Stands beside the band's heading.
    std::string tipStr;
};

class RankRewardWidget : public Node {
public:
    static std::shared_ptr<RankRewardWidget> create(Size viewSize, const std::vector<RankRewardWidgetData>& bands);
};
