/*
 * Keeps the login steps of the features in one sorted list and runs those of a given moment. Rows
 * are sorted in as they are added, so running is a plain walk.
 */
#include "CommonLib/Lifecycle.h"

#include <algorithm>
#include <string>
#include <vector>

#include "engine/Log.h"

namespace {

/// By moment and order.
std::vector<LifecycleRow>& steps() {
    static std::vector<LifecycleRow> steps;
    return steps;
}

bool isBefore(const LifecycleRow& a, const LifecycleRow& b) {
    return a.moment != b.moment ? a.moment < b.moment : a.order < b.order;
}

}  // namespace

void lifecycle::add(std::span<const LifecycleRow> rows) {
    for (const LifecycleRow& row : rows) {
        // A step with a taken place is still added, in front of the one that is there, and so runs
        // before it.
        const auto at = std::lower_bound(steps().begin(), steps().end(), row, isBefore);
        if (at != steps().end() && !isBefore(row, *at)) {
            logging::warn("two steps of a login have the place " + std::to_string(row.order));
        }
        steps().insert(at, row);
    }
}

void lifecycle::run(Moment moment, const Dictionary& data) {
    // A step must not add rows: the insertion would invalidate this walk.
    for (const LifecycleRow& step : steps()) {
        if (step.moment == moment) step.run(data);
    }
}
