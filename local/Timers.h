// The timers of one account's game. They rest while another account is played, and go on when the player is back.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <vector>

class Timers {
public:
    /// Again and again, in seconds; 0 for each frame. Answers the timer's number, never 0: it ends with that or with the game.
    int schedule(std::function<void()> act, double interval = 0);
    void unschedule(int timer);
    /// Once. What came due while the player was away is made up for, the earliest first, and what follows from it counts from
    /// when it was due: so nothing that goes on may start itself anew.
    void scheduleOnce(std::function<void()> act, double delay);

    /// The program's clock. For who acts late it is still the moment when that was due.
    double now() const;
    /// Does what is due.
    void run();

private:
    struct Repeated {
        int id;
        double interval, due;
        std::function<void()> act;
    };

    std::multimap<double, std::function<void()>> once_;
    std::vector<std::shared_ptr<Repeated>> repeated_;
    std::optional<double> due_;
    int lastId_ = 0;
};
