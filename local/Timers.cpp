/*
 * Runs the callbacks whose time has come whenever run() is called: first the single ones by due
 * time, then the repeated ones. While a single one acts, due_ holds the moment it was due, so what
 * it schedules counts from there: due at 10 and run at 15, it can start another with a delay of 2
 * that still runs in the same call, as of 12.
 */
#include "local/Timers.h"

#include <utility>

#include "engine/Director.h"

namespace {

/// A whole number of frames has to make up a second in spite of rounding.
constexpr double kSlack = 1e-4;

}  // namespace

int Timers::schedule(std::function<void()> act, double interval) {
    repeated_.push_back(std::make_shared<Repeated>(Repeated{++lastId_, interval, now() + interval, std::move(act)}));
    return lastId_;
}

void Timers::unschedule(int timer) {
    std::erase_if(repeated_, [timer](const auto& entry) {
        if (entry->id != timer) return false;
        // run() may hold this entry in its copy of the list; the 0 tells it to pass the entry
        // over.
        entry->id = 0;
        return true;
    });
}

void Timers::scheduleOnce(std::function<void()> act, double delay) { once_.emplace(now() + delay, std::move(act)); }

double Timers::now() const { return due_.value_or(Director::getInstance().now()); }

void Timers::run() {
    const double now = Director::getInstance().now();
    while (!once_.empty() && once_.begin()->first <= now + kSlack) {
        const auto next = once_.extract(once_.begin());
        due_ = next.key();
        next.mapped()();
    }
    due_.reset();
    // A copy, because a callback may schedule or unschedule timers and so change the list during
    // the loop.
    const auto repeated = repeated_;
    for (const auto& timer : repeated) {
        if (timer->id == 0 || timer->due > now + kSlack) continue;
        // The next time is set before the callback acts. With an interval of 1, due at 10 and run
        // at 15.5, it becomes 11 and then 16.5.
        timer->due += timer->interval;
        // What the player has missed is done once.
        if (timer->due <= now) timer->due = now + timer->interval;
        timer->act();
    }
}
