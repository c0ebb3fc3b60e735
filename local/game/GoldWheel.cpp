// What the game server answers about the gold wheel: its spins, what they score, and the rankings.
#include <algorithm>
#include <cmath>
#include <random>
#include <set>
#include <utility>

#include "CommonLib/Format.h"
#include "host/ActivityController.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

using host::ActivityController;

// The only number of spins besides one that is taken, and the one that gets the discount.
constexpr int kMany = 10;
constexpr char kEvent[] = "57153";

// The state of the wheel is read once from the canned answer and then lives here. Spins on the
// bronze plate earn those on the silver and gold plates, each spin adds to the score, and the
// score opens boxes and decides the place in the rankings.
class GoldWheel {
public:
    explicit GoldWheel(LocalHost& host) : host_(host) {
        const Dictionary begun = host.server().canned("goldwheel.info");
        silverSpins_ = begun.integer("silverUsable");
        goldSpins_ = begun.integer("goldUsable");
        bronzeSpins_ = begun.integer("normalTotal");
        score_ = begun.integer("scores");
        for (const Value& score : begun.array("claimed")) claimed_.insert(score.integer());
        // The prizes for the ranking are paid from here, without a request from the player.
        whenOver(host, kEvent, [this] { end(); });
    }

    // Besides answering, this renews the free spins that have come due, so spin() calls it before
    // it counts them and again for its reply.
    Dictionary tell() {
        for (Free* free : {&bronze_, &silver_}) {
            // Free spins don't pile up: a new one comes only when the last is used and its time
            // has come.
            if (free->count > 0 || free->next > host_.worldTime()) continue;
            free->count = 1;
            free->next = 0;
        }
        // Each claimed box is named by its score, so boxes at 100 and 300 give "100;1|300;1|".
        std::string flags;
        for (const int score : claimed_) flags += std::to_string(score) + ";1|";
        Array notices;
        for (const auto& [name, item] : {std::pair{"Sigrun", "200312"}, {"Oswin", "200510"}, {"Freya", "200450"}})
            notices.add(Dictionary{{"msgId", "140440"}, {"para", Array{name, item}}});
        return {{"k1", kForSilver},
                {"k2", kForGold},
                {"normalTotal", bronzeSpins_},
                {"scores", score_},
                {"rewardFlags", flags},
                {"normalFree", bronze_.count},
                {"normalTime", bronze_.next},
                {"silverUsable", silverSpins_},
                {"silverUsableFree", silver_.count},
                {"silverTime", silver_.next},
                {"goldUsable", goldSpins_},
                {"notices", notices}};
    }

    // A spin is checked in full before gold is spent, and nothing here changes before the payment
    // has gone through, except that a due free spin is renewed.
    Value spin(const Dictionary& params) {
        if (ActivityController::goldBoxEndTime() <= host_.worldTime()) return refusal("event_is_over");
        const std::string wheel = params.text("id");
        const auto field = [&](const char* name) { return host_.configuration().field(wheel, name); };
        const auto items = split(field("item"), ';'), counts = split(field("item_num"), ';');
        const int count = params.integer("num"), plate = Value(field("index")).integer();
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        // Items and their numbers are parallel lists read with the same slot, so they must be
        // equally long. The plate, 1 for bronze, 2 for silver and 3 for gold, later serves as an
        // index into the scores.
        if (items.empty() || counts.size() != items.size() || (count != 1 && count != kMany) || plate < 1 || plate > 3)
            return refusal();
        tell();

        Free none;
        Free& free = plate == 1 ? bronze_ : plate == 2 ? silver_ : none;
        // A free spin replaces one of those asked for: ten with one free leave nine to pay.
        const int taken = std::min(free.count, 1), paid = count - taken;
        int* const left = plate == 2 ? &silverSpins_ : plate == 3 ? &goldSpins_ : nullptr;
        // Silver and gold spins must have been earned, and free ones don't count against them.
        // Bronze has no such limit.
        if (left && *left < paid) return refusal();
        const int full = Value(field("gold")).integer() * paid;
        // The discount goes by the spins asked for, not by those paid, so ten spins with a free
        // one still get it on the price of nine.
        const double price =
            count == kMany ? std::floor(portion(full, ActivityController::goldBoxCostDiscount())) : full;
        if (const Value no = host_.player().spend({.gold = price})) return no;
        if (left) *left -= paid;
        // The wait starts at this spin: two hours for bronze, twelve for silver.
        if (taken > 0) free = {0, host_.worldTime() + (plate == 1 ? 2 : 12) * 3600.0};
        if (plate == 1) {
            // Counts the multiples that these spins pass. From 15 bronze spins, ten more bring
            // 25/5 - 15/5 = 2 silver spins and 25/20 - 15/20 = 1 gold spin. The old total is
            // needed, so it is raised only afterwards.
            silverSpins_ += (bronzeSpins_ + count) / kForSilver - bronzeSpins_ / kForSilver;
            goldSpins_ += (bronzeSpins_ + count) / kForGold - bronzeSpins_ / kForGold;
            bronzeSpins_ += count;
        }
        const int scores[] = {ActivityController::goldBoxScoreQingtong(), ActivityController::goldBoxScoreBaiyin(),
                              ActivityController::goldBoxScoreHuangjin()};
        score_ += count * scores[plate - 1];

        Array won;
        for (int i = 0; i < count; ++i) {
            // Both bounds are included, hence the last index. Each slot is equally likely, and an
            // item listed twice comes twice as often.
            const std::size_t slot = std::uniform_int_distribution<std::size_t>(0, items.size() - 1)(random_);
            const int number = Value(counts[slot]).integer();
            won.add(Dictionary{{"id", items[slot]}, {"count", number}});
            host_.player().addItem(items[slot], number);
        }
        Dictionary reply = tell();
        reply.set("items", won);
        reply.set("gold", host_.player().gold());
        return reply;
    }

    // Boxes stand in the rows of the gold plate as "score;reward", parted by bars. A box is named
    // by its score.
    Value open(const Dictionary& params) {
        const int score = params.integer("score");
        for (const auto& [id, row] : host_.configuration().rows("golden_roulette")) {
            if (row.integer("index") != 3) continue;
            for (const std::string& box : split(row.text("rewardtype1"), '|')) {
                const auto fields = split(box, ';');
                // The insertion must stay last: it marks the box as claimed, which may happen only
                // once the score is found and reached. A second claim fails there and ends in a
                // refusal.
                if (fields.size() < 2 || Value(fields[0]).integer() != score || score > score_ ||
                    !claimed_.insert(score).second)
                    continue;
                return Dictionary{{"reward", host_.player().give(fields[1])}};
            }
        }
        return refusal();
    }

    // The rivals are made up from the canned ranking, with scores that start at 6200 and fall by
    // 420. Each also gets a twin from another kingdom, 210 points better, who stands only in the
    // global list.
    Dictionary ranks() const {
        constexpr int kElsewhere = 3, kBest = 6200, kStep = 420;
        const Dictionary self = host_.player().record();
        Array here, everywhere;
        int score = kBest;
        for (const Dictionary& lord : host_.server().canned("server.rank").array("serverRanking").records()) {
            // A skipped lord doesn't lower the score, so leaving out the player makes no gap. Once
            // the score is under the limit, all later lords are left out too.
            if (lord.text("uid") == self.text("uid") || score < ActivityController::goldBoxScoreLimit()) continue;
            Dictionary row{{"uid", lord["uid"]},
                           {"name", lord["name"]},
                           {"kingId", self["currentServerId"]},
                           {"hideKing", lord.text("hideKing")},
                           {"count", score}};
            here.add(row);
            everywhere.add(row);
            Dictionary other = row.copy();
            // The longer id keeps the twin apart from the lord it was copied from.
            other.set("uid", lord.text("uid") + "0");
            other.set("name", lord.text("name") + " II");
            other.set("kingId", self.integer("currentServerId") + kElsewhere);
            other.set("count", score + kStep / 2);
            everywhere.add(other);
            score -= kStep;
        }
        // The player must reach the same limit as the others to be listed.
        if (score_ >= ActivityController::goldBoxScoreLimit()) {
            const Dictionary row{{"uid", self["uid"]},
                                 {"name", self["name"]},
                                 {"kingId", self["currentServerId"]},
                                 {"hideKing", isHidden_ ? "1" : "0"},
                                 {"count", score_}};
            here.add(row);
            everywhere.add(row);
        }
        Dictionary reply{{"end_time", ActivityController::goldBoxEndTime()},
                         {"local_ref", next(600)},
                         {"global_ref", next(3600)},
                         {"hide", isHidden_ ? 1 : 0}};
        const auto tellList = [&](const char* list, const char* place, const Array& rows) {
            const Array ranking = rankedBy("count", rows);
            reply.set(list, ranking);
            reply.set(place, std::to_string(placeIn(ranking, self.text("uid"))));
        };
        tellList("rankLocal", "myLrank", here);
        tellList("rankGlobal", "myGRank", everywhere);
        return reply;
    }
    /// The best of the gold plate for the first three, and of the others further down.
    void end() {
        // Ordered from the best places down, since the first range that fits is the one paid:
        // place 7 passes over the first and gets "rewardtype2". Beyond 100 there is nothing.
        constexpr std::pair<int, const char*> kPrizes[] = {
            {3, "rewardtype3"}, {10, "rewardtype2"}, {100, "rewardtype1"}};
        // It is the global place that counts, not the local one.
        const int place = Value(ranks()["myGRank"]).integer();
        for (const auto& [last, list] : kPrizes) {
            if (place > last) continue;
            payPlace(host_, "event_gold_chests", place, prizesIn(host_.configuration().field("89600", list)));
            break;
        }
    }
    Dictionary hide() {
        isHidden_ = !isHidden_;
        return ranks();
    }

private:
    // The time is when the next free spin is due, in world time, and is zero while one is waiting.
    struct Free {
        int count = 0;
        double next = 0;
    };
    /// So many bronze spins bring a silver one, or a gold one.
    static constexpr int kForSilver = 5, kForGold = 20;

    /// The rankings are made at fixed times. After the event they stay until its rewards are out.
    double next(double period) const {
        const double now = host_.worldTime(), end = ActivityController::goldBoxEndTime();
        if (now >= end) return end + Value(host_.configuration().field("89600", "rewardSendTime")).number() * 60;
        // This is later than now even on the boundary itself: with a period of 600, both 1200 and
        // 1250 give 1800.
        return (std::floor(now / period) + 1) * period;
    }

    LocalHost& host_;
    Free bronze_{1, 0}, silver_{1, 0};
    int silverSpins_, goldSpins_, bronzeSpins_, score_;
    std::set<int> claimed_;
    bool isHidden_ = false;
    // The seed is fixed, so the same spins in the same order bring the same slots.
    std::mt19937 random_{7};
};

}  // namespace

static const ServerPart<GoldWheel> part{{"goldwheel.info", &GoldWheel::tell},
                                        {"goldwheel.wheel", &GoldWheel::spin},
                                        {"goldwheel.recieve", &GoldWheel::open},
                                        {"goldwheel.rank", &GoldWheel::ranks},
                                        {"goldwheel.update", &GoldWheel::hide}};
