// What the game server answers about the golden eggs: a board of thirty, what smashing costs and brings, and who scores most.
#include <algorithm>
#include <array>
#include <random>
#include <set>
#include <string>

#include "host/ActivityController.h"
#include "host/DayEnd.h"
#include "host/HostObject.h"
#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"

namespace {

constexpr std::size_t kEggs = 30;
// The highest of the three types. Types serve as indices into the prizes and scores of open(), so
// a new type needs an entry in both.
constexpr int kGolden = 2;
constexpr char kEvent[] = "57175";

struct Egg {
    int type = 0;
    bool isWhole = true;
};

// The board, the score and the free smashes are kept here. Both ways of smashing go through
// open(), which breaks the egg and scores it, and their replies through told(), which adds what
// has changed.
class GoldenEggs {
public:
    explicit GoldenEggs(LocalHost& host)
        : host_(host), score_(host.server().canned("goldeggs.info").integer("allscore")) {
        // A new day brings back the free smashes and the free renewal, but leaves the board, the
        // score and the claimed boxes as they are.
        host.player().eachDay([this] {
            free_ = 3;
            isFlushFree_ = true;
        });
        lay();
        whenOver(host, kEvent, [this] { end(); });
    }

    Value tell() const {
        std::string boxes;
        // Gives "50;57501|150;57502" and so on. Claimed boxes are told by their index in this
        // list, not by their score.
        for (const Box& box : kBoxes)
            boxes += (boxes.empty() ? "" : "|") + std::to_string(box.score) + ";" + box.reward;
        std::string claimed;
        for (const int box : claimed_) claimed += (claimed.empty() ? "" : ";") + std::to_string(box);
        return Dictionary{{"list", board()},    {"freetimes", free_},     {"goldflush", flushPrice()},
                          {"costGold", kSmash}, {"allscore", score_},     {"curDaytime", GlobalData::endOfDay() * 1000},
                          {"reward", boxes},    {"scoreReward", claimed}, {"gold", host_.player().gold()}};
    }

    Value renew() {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        // The price must be taken before the free renewal is marked as used, or the first one
        // would already cost gold.
        if (const Value no = host_.player().spend({.gold = static_cast<double>(flushPrice())})) return no;
        isFlushFree_ = false;
        lay();
        return tell();
    }

    Value smash(const Dictionary& params) {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        // A request without a position becomes -1 and is refused. The range is checked before the
        // egg is looked up, and a broken egg is refused before anything is paid.
        const int position = params.integer("pos", -1);
        if (position < 0 || position >= static_cast<int>(kEggs) || !eggs_[position].isWhole) return refusal();
        if (free_ > 0) --free_;
        else if (const Value no = host_.player().spend({.gold = kSmash})) return no;
        // Every eleventh smash counts five times and every fourth three times. Eleven is tested
        // first, so the 44th counts five times. The count runs on over new boards, and smashAll()
        // doesn't move it.
        const int multiple = ++smashed_ % 11 == 0 ? 5 : smashed_ % 4 == 0 ? 3 : 1;
        Dictionary reply{{"reward", host_.player().give(open(eggs_[position], multiple))}};
        if (multiple > 1) reply.set("multiple", multiple);
        // The last egg brings a fresh board at once, so a board without whole eggs is never left
        // behind.
        if (std::ranges::none_of(eggs_, &Egg::isWhole)) {
            lay();
            reply.set("list", board());
        }
        return told(reply);
    }

    Value smashAll() {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        // Only an untouched board can be smashed as a whole, because the price is one sum for all
        // the eggs.
        if (std::ranges::any_of(eggs_, [](const Egg& egg) { return !egg.isWhole; })) return refusal();
        if (const Value no = host_.player().spend({.gold = loginSettings("golden_egg").number("k10")})) return no;
        // The same item from several eggs is added up into one reward: two eggs with 2 of "200201"
        // each give a single entry of 4. A whole board scores 18 * 10 + 9 * 20 + 3 * 60 = 540.
        Dictionary all;
        for (Egg& egg : eggs_) {
            for (const Dictionary& reward : open(egg, 1).records()) {
                const Dictionary goods = reward.dictionary("value");
                all.set(goods.text("id"), all.integer(goods.text("id")) + goods.integer("num"));
            }
        }
        Array rewards;
        for (const auto& [id, count] : all) rewards.add(itemReward(std::string(id), count.number()));
        lay();
        return told({{"reward", host_.player().give(rewards)}, {"flushlist", board()}});
    }

    // The position is the index of the box, from zero. Each box is given once, and only when its
    // score has been reached.
    Value claim(const Dictionary& params) {
        const int box = params.integer("pos", -1);
        if (box < 0 || box >= static_cast<int>(kBoxes.size()) || claimed_.contains(box)) return refusal();
        if (score_ < kBoxes[box].score) return refusal();
        claimed_.insert(box);
        host_.player().give(kBoxes[box].reward);
        return Dictionary{{"pos", box}};
    }

    /// Others stand at the same scores all day.
    Value ranking(bool isOfAll) const {
        constexpr std::array kLords{"Sigrun", "Oswin", "Grimwald", "Aldous", "Clemence", "Dagny",
                                    "Ivo",    "Maud",  "Ragnar",   "Thea",   "Wulfric",  "Ysolde"};
        const Dictionary player = host_.player().record();
        Array rows;
        for (std::size_t i = 0; i < kLords.size(); ++i) {
            // The best has 2600 / 2 * 1.5 = 1950 points in the one list and 7050 in the other, and
            // the rest fall off as the divisor grows. It must be a floating-point division, or the
            // steps would be rounded twice.
            const int score = static_cast<int>((isOfAll ? 9400 : 2600) / (i + 2.0) * 1.5);
            rows.add(Dictionary{{"uid", std::to_string((isOfAll ? 72000 : 71000) + i)},
                                {"name", kLords[(i * 5 + (isOfAll ? 3 : 0)) % kLords.size()]},
                                {"socre", score}});
        }
        // A player without points isn't listed.
        if (score_ > 0) rows.add(Dictionary{{"uid", player["uid"]}, {"name", player["name"]}, {"socre", score_}});
        const Array list = rankedBy("socre", rows);
        const std::string place = std::to_string(placeIn(list, player.text("uid")));
        if (isOfAll) return Dictionary{{"allRank", list}, {"myGRank", place}};
        Dictionary reply{{"serverRanking", list}, {"myLrank", place}};
        if (place != "-1") reply.set("selfRanking", place);
        return reply;
    }

    /// The prizes that the rankings show.
    void end() {
        // Returns false for a place beyond the range, which lets the next range be tried.
        const auto pay = [this](bool isOfAll, const char* place, int last, const char* list) {
            const int own = Value(ranking(isOfAll).dictionary()[place]).integer();
            if (own > last) return false;
            payPlace(host_, "event_golden_eggs", own, prizesIn(host_.configuration().field("9051001", list)));
            return own > 0;
        };
        // One local prize at most: place 12 fails the first range and is paid from the second. The
        // list of all is paid besides.
        if (!pay(false, "myLrank", 10, "rewardtype1")) pay(false, "myLrank", 30, "rewardtype2");
        pay(true, "myGRank", 10, "rewardtype3");
    }

private:
    struct Box {
        int score;
        const char* reward;
    };
    // Claims name a box by its index here, and claimed_ keeps that index, so the order must stay.
    static constexpr std::array<Box, 7> kBoxes{{{50, "57501"},
                                                {150, "57502"},
                                                {300, "57503"},
                                                {600, "57504"},
                                                {1000, "57505"},
                                                {1600, "57506"},
                                                {2500, "57507"}}};
    static constexpr int kSmash = 50, kFlush = 30;

    int flushPrice() const { return isFlushFree_ ? 0 : kFlush; }
    void lay() {
        constexpr std::size_t kGoldenEggs = 3, kPainted = 9;
        // Three golden eggs, nine painted ones and eighteen plain ones. Assigning only the type
        // makes the egg whole again through the default of its other field.
        for (std::size_t i = 0; i < kEggs; ++i)
            eggs_[i] = {i < kGoldenEggs ? kGolden : i < kGoldenEggs + kPainted ? 1 : 0};
        std::ranges::shuffle(eggs_, random_);
    }
    Array board() const {
        Array list;
        for (std::size_t i = 0; i < kEggs; ++i) {
            const Egg& egg = eggs_[i];
            // The ids run from 1 to 30, while smash() takes positions from 0 to 29. A broken
            // golden egg has a state of its own.
            list.add(Dictionary{{"id", std::to_string(i + 1)},
                                {"type", egg.type},
                                {"state", egg.isWhole           ? 0
                                          : egg.type == kGolden ? 2
                                                                : 1}});
        }
        return list;
    }
    // A better egg brings more prizes: one, two or three for types 0, 1 and 2. The multiple raises
    // both the points and the number of each item, so a painted egg at three times scores 60.
    Array open(Egg& egg, int multiple) {
        struct Prize {
            const char* item;
            int count;
        };
        constexpr std::array<std::array<Prize, 4>, 3> kPrizes{
            {{{{"200201", 2}, {"200300", 1}, {"200500", 1}, {"200600", 1}}},
             {{{"200201", 5}, {"200301", 1}, {"200500", 2}, {"200603", 1}}},
             {{{"211301", 2}, {"211305", 1}, {"200603", 5}, {"200301", 5}}}}};
        constexpr std::array kScores{10, 20, 60};
        egg.isWhole = false;
        const auto type = static_cast<std::size_t>(egg.type);
        score_ += kScores[type] * multiple;
        Array prizes;
        const std::size_t first = random_() % kPrizes[type].size();
        for (std::size_t i = 0; i <= type; ++i) {
            // Prizes are taken in a row from a random start and wrap around: a golden egg that
            // starts at 3 brings 3, 0 and 1. As there are four to choose from, none comes twice.
            const Prize& prize = kPrizes[type][(first + i) % kPrizes[type].size()];
            prizes.add(itemReward(prize.item, prize.count * multiple));
        }
        return prizes;
    }
    // Called last, after rewards are given and prices paid, so that the gold and the score are the
    // new ones.
    Value told(Dictionary reply) const {
        reply.set("freetimes", free_);
        reply.set("allscore", score_);
        reply.set("gold", host_.player().gold());
        return reply;
    }

    LocalHost& host_;
    std::array<Egg, kEggs> eggs_;
    std::set<int> claimed_;
    // With a fixed seed, the boards and prizes come in the same order after each start.
    std::mt19937 random_{17};
    int free_ = 3, score_, smashed_ = 0;
    bool isFlushFree_ = true;
};

}  // namespace

static const ServerPart<GoldenEggs> part{{"goldeggs.info", &GoldenEggs::tell},
                                         {"goldeggs.flush", &GoldenEggs::renew},
                                         {"goldeggs.smashing", &GoldenEggs::smash},
                                         {"goldeggs.smashingall", &GoldenEggs::smashAll},
                                         {"goldeggs.scorereward", &GoldenEggs::claim},
                                         {"goldeggs.rank", [](GoldenEggs& eggs) { return eggs.ranking(false); }},
                                         {"goldeggs.rankAll", [](GoldenEggs& eggs) { return eggs.ranking(true); }}};
