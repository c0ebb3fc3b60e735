// What the game server answers about the rewards for castle levels: the rows of the group `newbee_castle_reward`.
#include <algorithm>
#include <string>
#include <vector>

#include "host/FunBuildController.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

// Remembers only the highest level claimed, so rewards are taken one by one in order of level.
class CastleRewards {
public:
    explicit CastleRewards(LocalHost& host)
        : host_(host), claimed_(host.server().canned("castleLevelUp.getLevel").integer("castlelevel")) {}

    Value tell() const { return Dictionary{{"castlelevel", claimed_}}; }
    Value claim(int level) {
        constexpr int kHighest = 30;
        int castle = FunBuildController::getMainCityLv();
        // Honor levels count only on top of a full castle: level 30 with 2 honor levels passes as
        // 32.
        if (castle == kHighest) castle += FunBuildController::getMainCityHonorLv();
        // With 4 claimed, only 5 is accepted, and only once the castle has it. Asking twice fails,
        // as claimed_ has moved on by then.
        if (level != claimed_ + 1 || level > castle) return refusal("castle_not_reached");
        const Dictionary row = host_.configuration().find("newbee_castle_reward", {{"level", level}});
        if (row.empty()) return refusal("castle_not_reached");
        const std::vector<std::string> items = split(row.text("item"), '|'), counts = split(row.text("num"), '|');
        Array rewards;
        // Items and counts belong together by position; what one list has beyond the other is left
        // out.
        for (std::size_t i = 0; i < std::min(items.size(), counts.size()); ++i)
            rewards.add(itemReward(items[i], Value(counts[i]).number()));
        claimed_ = level;
        return Dictionary{{"reward", host_.player().give(rewards)}};
    }

private:
    LocalHost& host_;
    int claimed_;
};

const ServerPart<CastleRewards> part{{"castleLevelUp.getLevel", &CastleRewards::tell},
                                     {"castleLevelUp.reward", &CastleRewards::claim, "level"}};

}  // namespace
