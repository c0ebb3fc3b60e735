// What the game server answers to wishes at the fountain of gold.
#include <cmath>

#include "local/ServerPart.h"

namespace {

// The wishes are counted here, while the levels come anew with each login. A wish pays the price
// of the level that the count points at and gives back a percentage of it.
class GoldFountain {
public:
    explicit GoldFountain(LocalHost& host) : host_(host) {
        host.server().addToLogin([this](const Dictionary& login) { fillLogin(login); });
    }

    void fillLogin(Dictionary login) {
        Dictionary fountain = login.dictionary("newcomerFountain");
        levels_ = fountain.array("confArr");
        // A count of -1 means that no login has been filled yet. Only the first one gives the
        // start values; later ones are overwritten with what is kept here, or a new login would
        // bring back used wishes.
        if (wished_ < 0) {
            wished_ = fountain.integer("wished");
            remain_ = fountain.integer("remain");
            // The login data has milliseconds, but worldTime() is compared in seconds.
            endTime_ = fountain.number("endTime") / 1000;
        }
        if (host_.worldTime() >= endTime_ || remain_ <= 0) return login.remove("newcomerFountain");
        fountain.set("wished", wished_);
        fountain.set("remain", remain_);
        fountain.set("endTime", endTime_ * 1000);
    }

    Value wish() {
        const auto next = static_cast<std::size_t>(std::max(0, wished_));
        if (remain_ <= 0 || next >= levels_.size() || host_.worldTime() >= endTime_) return refusal("fountain_rests");
        const Dictionary level = levels_[next].dictionary();
        const double cost = level.number("gold_num");
        if (const Value no = host_.player().spend({.gold = cost})) return no;
        ++wished_;
        --remain_;
        const auto won = std::lround(cost * level.number("percent") / 100);
        host_.player().addGold(static_cast<double>(won));
        const bool isLast = remain_ == 0 || next + 1 >= levels_.size();
        // Levels are told from one: after the first wish the next is "2", and -1 means that none
        // is left.
        return Dictionary{{"addGold", std::to_string(won)}, {"nextLv", isLast ? "-1" : std::to_string(wished_ + 1)}};
    }

private:
    LocalHost& host_;
    Array levels_;
    int wished_ = -1, remain_ = 0;
    double endTime_ = 0;
};

const ServerPart<GoldFountain> part{{"newcomer.wish", &GoldFountain::wish}};

}  // namespace
