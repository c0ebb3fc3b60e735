// What the game server answers about the score of the neutral land: its ranking, the rewards for it, and the shop's purse.
#include "host/EnumNumber.h"
#include "host/ResourceType.h"
#include "host/WorldCityType.h"
#include "local/Events.h"
#include "local/LocalObject.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Garrisons.h"
#include "local/game/Mails.h"
#include "local/game/NeutralLand.h"

namespace {

Dictionary events(LocalHost& host) { return host.object("ActivityController")->data; }

/// The place among the lords of all kingdoms.
int placeOf(LocalHost& host, double score) {
    int place = 1;
    for (const Dictionary& lord : events(host).array("neutralRanking").records())
        place += lord.number("score") >= score;
    return score > 0 ? place : 0;
}

/// Lords of all kingdoms, the player among them.
Value ranking(LocalHost& host) {
    const Dictionary me = host.player().record();
    const double score = host.neutralLand().earned();
    Array lords;
    const NeutralLandState phase = host.neutralLand().phase();
    // Before the battle the others have earned nothing either.
    if (phase != NeutralLandInit && phase != NeutralLandPreFight) {
        for (const Value& lord : events(host).array("neutralRanking")) lords.add(lord);
    }
    if (score > 0)
        lords.add(Dictionary{{"name", me["name"]}, {"serverId", host.neutralLand().homeServer()}, {"score", score}});
    return Dictionary{{"myScore", score}, {"serverRanking", rankedBy("score", lords)}};
}

Value milestones(LocalHost& host) {
    Array scores, rewards, claimed;
    for (const Dictionary& milestone : events(host).array("neutralMilestones").records()) {
        scores.add(milestone["score"]);
        rewards.add(milestone["reward"]);
        claimed.add(milestone["claimed"]);
    }
    return Dictionary{{"reward_score_list", scores}, {"reward_list", rewards}, {"reward_bool_list", claimed}};
}

Value claim(LocalHost& host, const Dictionary& params) {
    const int index = params.integer("index", -1);
    const Array all = events(host).array("neutralMilestones");
    if (index < 0 || index >= static_cast<int>(all.size())) return refusal("neutral_not_reached");
    Dictionary milestone = all[index].dictionary();
    if (milestone.integer("claimed") != 0) return refusal("neutral_has_claimed");
    if (host.neutralLand().earned() < milestone.number("score")) return refusal("neutral_not_reached");
    milestone.set("claimed", 1);
    return Dictionary{{"index", index}, {"reward", host.player().give(milestone.array("reward"))}};
}

Value shop(LocalHost& host) {
    return Dictionary{{"neutralShopScore", host.player().resource(WorldResourceType::newNeutralScore)}};
}

/// Each place gets what "Rank rewards" shows for it and for its score.
void endCycle(LocalHost& host) {
    const double score = host.neutralLand().earned();
    const int place = placeOf(host, score);
    const Dictionary shown = host.server().canned("neutral.award.show");
    for (const Dictionary& band : shown.array("xmlContent").records()) {
        const auto scores = split(band.text("score"), ';');
        if (scores.size() != 2 || score < Value(scores[0]).number() || score > Value(scores[1]).number() ||
            place < band.integer("min") || place > band.integer("max"))
            continue;
        for (const Value& reward : shown.array("reward")) {
            if (reward.dictionary().text("rewardId") == band.text("reward"))
                payPlace(host, "host_neutral_ranking", place, reward.dictionary().array("rewardContent"));
        }
        break;
    }
    // The rewards that were reached come all the same.
    Array unclaimed;
    for (Dictionary milestone : events(host).array("neutralMilestones").records()) {
        if (milestone.integer("claimed") == 0 && score >= milestone.number("score")) {
            for (const Value& reward : milestone.array("reward")) unclaimed.add(reward);
        }
        milestone.set("claimed", 0);
    }
    if (!unclaimed.empty()) giveByLetter(host, host.text("host_neutral_ranking"), unclaimed);
    host.neutralLand().beginCycle();
}

/// Troops in a watch tower earn a little for as long as they stay.
void payTowers(LocalHost& host) {
    constexpr double kEvery = 600 * 1000, kScore = 20;
    for (auto [uuid, march] : host.object("WorldController")->data.dictionary("m_marchInfo").records()) {
        const Dictionary tile = buildingAt(host, march.integer("endPointIndex"));
        if (!march.has("soldiers") || march.text("stateType") != "StateOccupy" || !march.has("endStamp")) continue;
        if (static_cast<WorldCityType>(enumNumber(tile["cityType"])) != WorldCityType::NeutralLand_Tower) continue;
        const int periods = static_cast<int>((host.worldTime() * 1000 - march.number("endStamp")) / kEvery);
        const int paid = march.integer("paidPeriods");
        if (periods <= paid) continue;
        march.set("paidPeriods", periods);
        host.neutralLand().addScore(kScore * (periods - paid));
    }
}

}  // namespace

static void addNeutralScore(LocalHost& host) {
    if (!host.hasSampleData()) return;
    host.neutralLand().rankBy([&host](double score) { return placeOf(host, score); });
    host.neutralLand().atPhase([&host](NeutralLandState phase) {
        if (phase == NeutralLandInit) endCycle(host);
    });
    host.timers().schedule([&host] { payTowers(host); }, 5);
}

static const LocalPart part(addNeutralScore);
static const ServerPart answers{{"neutral.rank", &ranking},
                                {"neutral.score.reward.show", &milestones},
                                {"neutral.score.reward.receive", &claim},
                                {"neutral.show.shop", &shop}};
