// What the game server answers about the rewards for castle levels: the rows of the group `newbee_castle_reward`.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "host/FunBuildController.h"
#include "local/GameServer.h"
#include "local/LocalHost.h"
#include "local/LocalPart.h"
#include "local/Player.h"
#include "local/Tables.h"

namespace {

Value claimCastleLevel(LocalHost& host, int& claimed, int level) {
    constexpr int kHighest = 30;
    int castle = FunBuildController::getMainCityLv();
    if (castle == kHighest) castle += FunBuildController::getMainCityHonorLv();
    if (level != claimed + 1 || level > castle) return refusal("castle_not_reached");
    for (const auto& [id, row] : host.configuration().group("newbee_castle_reward").dictionary().records()) {
        if (row.integer("level") != level) continue;
        const std::vector<std::string> items = split(row.text("item"), '|'), counts = split(row.text("num"), '|');
        Array rewards;
        for (std::size_t i = 0; i < std::min(items.size(), counts.size()); ++i)
            rewards.add(itemReward(items[i], Value(counts[i]).number()));
        claimed = level;
        return Dictionary{{"reward", host.player().give(rewards)}};
    }
    return refusal("castle_not_reached");
}

void addCastleRewards(LocalHost& host) {
    if (!host.hasSampleData()) return;
    constexpr int kClaimedBefore = 14;
    const auto claimed = std::make_shared<int>(kClaimedBefore);
    host.server().handle("castleLevelUp.getLevel", [claimed](const Dictionary&) {
        return Dictionary{{"castlelevel", *claimed}};
    });
    host.server().handle("castleLevelUp.reward", [&host, claimed](const Dictionary& params) {
        return claimCastleLevel(host, *claimed, params.integer("level"));
    });
}
const LocalPart part(addCastleRewards);

}  // namespace
