// What the game server knows of the torn painting: which pieces lie on the board, and how many whole paintings wait to be
// paid. The pieces' own rows say which deed brings them; "painting_whole" is what a painting is worth.
#include <algorithm>
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "local/Events.h"
#include "local/ServerPart.h"
#include "local/Tables.h"
#include "local/game/Mails.h"
#include "local/game/Tasks.h"

namespace {

constexpr const char* kEvent = "58003";
constexpr const char* kReward = "painting_whole";
// Compared with found_, which goes back to zero each day.
constexpr int kMostADay = 20;

// Pieces come in through find, when a task is completed, and leave the player's items through lay.
// A full board turns into one more waiting painting, which claim pays out, or end once the event
// is over.
class TornPainting {
public:
    explicit TornPainting(LocalHost& host)
        : host_(host), pieces_(split(host.configuration().field(kEvent, "item_show"), ',')) {
        // The board, today's finds and the waiting paintings start from the sample answer to the
        // same request that tell serves later.
        const Dictionary begun = host.server().canned("puzzleActivity.getActivityInfo");
        for (const Value& piece : begun.array("place")) laid_.push_back(piece.text());
        found_ = begun.integer("total");
        waiting_ = begun.integer("cnt");
        ways_ = Tasks::create(host, [this](const Tasks::Task& way) { find(way); });
        // A piece's id is also the id of its task, which is why find can give way.id as the item.
        for (const std::string& piece : pieces_) ways_->add(piece);
        host.player().eachDay([this] { found_ = 0; });
        whenOver(host, kEvent, [this] { end(); });
    }

    Value tell() const {
        Array place;
        for (const std::string& piece : laid_) place.add(piece);
        return Dictionary{{"total", found_}, {"limit", kMostADay}, {"cnt", waiting_}, {"place", place}};
    }

    Value lay(const std::string& piece) {
        if (const Value no = refusalAfter(host_, kEvent)) return no;
        if (std::find(pieces_.begin(), pieces_.end(), piece) == pieces_.end()) return refusal();
        if (std::find(laid_.begin(), laid_.end(), piece) != laid_.end()) return refusal("painting_laid");
        // Spending comes last, so a piece that is unknown or already laid costs the player
        // nothing.
        if (const Value no = host_.player().spend({.items = {{piece, 1}}})) return no;
        laid_.push_back(piece);
        // Comparing the counts is enough, because only known pieces are let in and none is laid
        // twice.
        const bool isWhole = laid_.size() == pieces_.size();
        if (isWhole) {
            laid_.clear();
            ++waiting_;
        }
        return Dictionary{{"compose", isWhole ? 1 : 0}};
    }

    Value rewards() const { return Dictionary{{"rewardInfo", host_.player().rewardsOf(kReward)}, {"cnt", waiting_}}; }

    Value claim() {
        if (waiting_ == 0) return refusal("painting_none_waits");
        --waiting_;
        return Dictionary{{"award", host_.player().give(kReward)}, {"cnt", waiting_}};
    }

    /// Nobody loses a painting that he has mended.
    void end() {
        // Sends one letter for each waiting painting and counts down to zero, so a second call
        // would send nothing.
        for (; waiting_ > 0; --waiting_)
            giveByLetter(host_, host_.text("event_puzzle"), host_.player().rewardsOf(kReward));
    }

private:
    void find(const Tasks::Task& way) {
        if (way.state != Tasks::Complete) return;
        // It goes on bringing them.
        ways_->add(way.id, Tasks::Open, std::fmod(way.over, way.target));
        // "Every third item" counts each; a training brings one piece, however many soldiers it counts.
        const int more = way.target > 1 ? static_cast<int>(way.over / way.target) : 0;
        // With a target of 3 and 7 over, this makes 1 + 2 = 3 pieces, and the remaining 1 counts
        // towards the next. If 19 were found today already, the limit cuts the 3 down to 1.
        const int found = std::min(1 + more, kMostADay - found_);
        // The task has been opened again by now, so deeds go on being counted on a full day or
        // after the event, but bring nothing.
        if (found <= 0 || refusalAfter(host_, kEvent)) return;
        found_ += found;
        const Array award = host_.player().give({itemReward(way.id, found)});
        host_.answerLater([this, award] { host_.push("push.jigsawpuzzle.new", Dictionary{{"award", award}}); });
    }

    LocalHost& host_;
    std::vector<std::string> pieces_;
    std::vector<std::string> laid_;
    // Pieces found today, not pieces held.
    int found_;
    // Whole paintings that have not been paid yet.
    int waiting_;
    std::shared_ptr<Tasks> ways_;
};

const ServerPart<TornPainting> part{{"puzzleActivity.getActivityInfo", &TornPainting::tell},
                                    {"puzzleActivity.plance", &TornPainting::lay, "itemId"},
                                    {"puzzleActivity.getRewardInfo", &TornPainting::rewards},
                                    {"puzzleActivity.getReward", &TornPainting::claim}};

}  // namespace
