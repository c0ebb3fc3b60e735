/*
 * Looks up an event's record anew at each call, so a changed end time counts from then on.
 * `whenOver` polls that end time on a timer and calls back once it has passed. For the prizes,
 * `rankedBy` sorts the rows, `placeIn` counts down to the player, and `payPlace` takes that place
 * and sends the letter.
 */
#include "local/Events.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "local/LocalHost.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/Tables.h"
#include "local/game/Mails.h"

Dictionary eventOf(LocalHost& host, std::string_view event) {
    for (const Dictionary& value : host.object("ActivityController")->data.array("activities").records()) {
        if (value.text("id") == event) return value;
    }
    return {};
}

Value refusalAfter(LocalHost& host, std::string_view event) {
    const double end = eventOf(host, event).number("endTime");
    // An end of 0 means no end. The end itself is already over: with 500, a request at 500 is
    // refused, and `whenOver` pays from 500 on too.
    return end > 0 && end <= host.worldTime() ? refusal("host_event_over") : Value();
}

void whenOver(LocalHost& host, const std::string& event, std::function<void()> end) {
    whenOver(
        host, [&host, event] { return eventOf(host, event).number("endTime"); }, std::move(end));
}

void whenOver(LocalHost& host, std::function<double()> endTime, std::function<void()> end) {
    constexpr float kOften = 1;
    host.timers().schedule(
        [&host, endTime = std::move(endTime), end = std::move(end), paid = 0.0]() mutable {
            const double due = endTime();
            // One that was over before the game began has been paid.
            if (paid == 0) paid = std::min(due, host.worldTime());
            // `paid` is the last end dealt with. First asked at 1000 with an end of 1060, it
            // starts as 1000; the first check from 1060 on sets it to 1060 and pays once. A next
            // run that ends at 2000 is later than that and pays again.
            if (due <= paid || host.worldTime() < due) return;
            paid = due;
            end();
        },
        kOften);
}

Array rankedBy(std::string_view key, const Array& rows) {
    Values sorted(rows.begin(), rows.end());
    // Stable, so rows with equal numbers keep the order they came in.
    std::ranges::stable_sort(sorted, std::greater(), [&](const Value& row) { return row.dictionary().number(key); });
    return Array(std::move(sorted));
}

int placeIn(const Array& ranking, std::string_view uid) {
    int place = 0;
    for (const Dictionary& row : ranking.records()) {
        ++place;
        if (row.text("uid") == uid) return place;
    }
    return -1;
}

Array prizesIn(const std::string& list) {
    Array prizes;
    for (const auto& [item, count] : pairsIn(list)) prizes.add(itemReward(item, count));
    return prizes;
}

void payPlace(LocalHost& host, const std::string& ranking, int place, const Array& prizes) {
    // `placeIn` gives -1 for who isn't ranked, and that ends here.
    if (place <= 0 || prizes.empty()) return;
    giveByLetter(host, host.text("host_place_won", host.text(ranking), place), prizes);
}
