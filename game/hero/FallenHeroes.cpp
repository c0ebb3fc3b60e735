/*
 * Looks once a second at the fallen heroes and asks the manager to check the revival of those
 * whose time has come. The entry point starts one repeating timer, and calling it again while that
 * runs changes nothing. Each look compares revive times with the clock and remembers per hero what
 * was last asked and when.
 */
#include "game/hero/FallenHeroes.h"

#include <map>
#include <string>
#include <utility>

#include "CommonLib/Controller.h"
#include "engine/Director.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroParts.h"
#include "host/GameClock.h"

namespace {

class FallenHeroes : public Controller<FallenHeroes> {
public:
    void watch() {
        if (timer_ == 0) timer_ = Director::getInstance().scheduler().schedule([this](float) { look(); }, 1);
    }
    /// The director holds the clock.
    void purge() {
        // The id is zeroed as it is handed over, so a later watch() can start a new timer.
        if (timer_ != 0) Director::getInstance().scheduler().unschedule(std::exchange(timer_, 0));
        asked_.clear();
    }

private:
    struct Asked {
        double due = 0, at = 0;
    };

    void look() {
        constexpr double kPause = 10;
        HeroManager& heroes = HeroManager::getInstance();
        const double now = getTimeStamp();
        for (const std::string& id : fallenHeroes()) {
            const double due = heroes.getHeroInfoById(id)->reviveTime;
            // A new entry has due 0, which no accepted time equals, so the first request isn't
            // held back. Once asked at 500, the same time is asked about again from 510 on, while
            // a changed time skips the pause.
            Asked& asked = asked_[id];
            // The server's clock may be behind, or it may refuse.
            if (due <= 0 || due > now || (due == asked.due && now < asked.at + kPause)) continue;
            asked = {due, now};
            heroes.heroCheckRelive(id);
        }
    }

    int timer_ = 0;
    std::map<std::string, Asked> asked_;
};

}  // namespace

void watchFallenHeroes() { FallenHeroes::getInstance().watch(); }
