/*
 * Picks the one moment the contest counts down to, be it the start, the end of the current round
 * or the end of the event, and returns the caption with the time left.
 */
#include "game/CommonPopup/ContestClock.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/GameClock.h"

std::optional<ContestClock> ContestClock::of(const ActivityObj& event) {
    const double now = getWorldTime();
    const auto until = [now](const char* caption, double moment) {
        return ContestClock{getLang(caption, ""), format_time(moment - now)};
    };
    const int round = host::ActivityController::getCurRound(), last = host::ActivityController::getMaxRound();
    const double roundEnd = host::ActivityController::getCurRdEndTime();
    const double length = host::ActivityController::getFreshInterval() * SEC_OF_HOUR;
    if (now < event.startTime()) return until("150283", event.startTime());
    if (now > event.endTime()) return ContestClock{getLang("105800"), ""};
    if (round == last) return until("150284", event.endTime());
    if (now <= roundEnd) return until("153037", roundEnd);
    // Without a length the division below has no meaning, so nothing is returned.
    if (length <= 0) return {};
    // The host tells each round once; those that have passed since are counted here.
    const double passed = std::ceil((now - roundEnd) / length);
    // With round 3 of 10 ended at 1000, a length of 7200 and now at 10000, 1.25 rounds up to 2:
    // round 5 runs until 15400.
    if (round + passed >= last) return until("150284", event.endTime());
    return until("153037", roundEnd + passed * length);
}
