/*
 * Lets a page look once a second at whether something has changed, and calls back only when there
 * is a reason to. What a watcher remembers between looks lives in its scheduled function, so pages
 * don't affect each other.
 */
#include "CommonLib/UpToDate.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "engine/Director.h"
#include "engine/Press.h"
#include "host/DayEnd.h"

namespace {

/// Longer after each try, so that a server in trouble isn't asked by everybody all the time.
class Pause {
public:
    // True before the first `begin`, so the first try isn't held up. The pauses then last 5, 10,
    // 20, 40 and 60 seconds, and stay at 60.
    bool isOver() const { return Director::getInstance().now() >= until_; }
    void begin() {
        constexpr double kLongest = 60;
        until_ = Director::getInstance().now() + length_;
        length_ = std::min(2 * length_, kLongest);
    }
    void forget() { *this = {}; }

private:
    double until_ = 0;
    double length_ = 5;
};

constexpr float kLook = 1;

}  // namespace

void askUntilKnown(Node* page, std::function<bool()> isKnown, std::function<void()> ask) {
    // The flag is shared because the function is copied: the scheduled copy has to know that the
    // direct call below has already asked.
    const auto look = [isKnown = std::move(isKnown), ask = std::move(ask), isAsked = std::make_shared<bool>(false)] {
        // Goes on only when the page's knowledge has just gone missing: the old flag was false and
        // the new one is true. While an answer is awaited the old flag is true, so nothing is
        // asked twice; once it is known the flag falls back.
        if (std::exchange(*isAsked, !isKnown()) || !*isAsked) return;
        // Lasts while `ask` runs, so that the request isn't put down to a press of the player's.
        const Press nobodys = Press::none();
        ask();
    };
    page->scheduleInScene([look](float) { look(); }, kLook);
    // The first look is made at once, without waiting for the timer's first second.
    look();
}

void followEnd(Node* page, std::function<bool()> isOver, std::function<void()> renew) {
    page->scheduleInScene(
        [isOver = std::move(isOver), renew = std::move(renew), pause = Pause()](float) mutable {
            // Once the state has passed, the pause starts anew at 5 seconds, so the next end is
            // answered without delay.
            if (!isOver()) return pause.forget();
            if (!pause.isOver()) return;
            pause.begin();
            renew();
        },
        kLook);
}

void followDay(Node* page, std::function<void()> renew) {
    page->scheduleInScene(
        [day = GlobalData::endOfDay(), renew = std::move(renew)](float) mutable {
            const double next = GlobalData::endOfDay();
            // The new end is stored in the same step as it is compared, so each change calls
            // `renew` once.
            if (std::exchange(day, next) != next) renew();
        },
        kLook);
}
