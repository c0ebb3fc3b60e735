/*
 * Turns the server's reply about the feast into a model of weeks, each with its boxes and task
 * rows. The reply brings scores and what is taken; needs, rewards and task rows come from the
 * configuration and are joined by id.
 */
#include "game/anniversary3/anniversary3help.h"

#include <algorithm>
#include <limits>

#include "CommonLib/Config.h"
#include "CommonLib/Tables.h"
#include "game/utility/navigation.h"
#include "host/CommonConfig.h"

namespace {

/// "points;reward|points;reward"
std::vector<FeastBox> boxesOf(const std::string& week, const Array& taken) {
    constexpr std::size_t kBoxes = 5;
    // Capping each need at a fifth of the largest int, 429496729, keeps the sum of five within
    // range.
    constexpr int kMost = std::numeric_limits<int>::max() / int{kBoxes};
    std::vector<FeastBox> boxes;
    int threshold = 0;
    for (const auto& fields : splitRows(Anniversary3help::findXmlItem(week, "score_reward"), "|", ";")) {
        // A malformed entry ends the list instead of being skipped, because boxes are matched with
        // `taken` by position.
        if (fields.size() != 2 || boxes.size() == kBoxes) break;
        const int need = std::clamp(Value(fields[0]).integer(), 0, kMost);
        // Needs are steps, not totals: 10, 20 and 30 give thresholds of 10, 30 and 60.
        threshold += need;
        boxes.push_back({need, threshold, fields[1], taken[boxes.size()].integer() == 1});
    }
    return boxes;
}

std::vector<FeastRow> rowsOf(const Array& tasks, const Dictionary& group) {
    std::vector<FeastRow> rows;
    for (const Dictionary& task : tasks.records()) {
        rows.push_back({.isMain = true, .xml = group.dictionary(task.text("master_task_id"))});
        // Marks where this task's steps begin, so that the sort below leaves its main row and
        // earlier tasks in place.
        const auto first = static_cast<std::ptrdiff_t>(rows.size());
        for (const Dictionary& step : task.array("task_array").records()) {
            if (!group.has(step.text("task_id"))) continue;
            rows.push_back({.xml = group.dictionary(step.text("task_id")),
                            .score = step.integer("task_score"),
                            .target = step.integer("task_score_max")});
        }
        std::stable_sort(rows.begin() + first, rows.end(), [](const FeastRow& a, const FeastRow& b) {
            return a.xml.number("master") < b.xml.number("master");
        });
    }
    return rows;
}

}  // namespace

// Boxes have equal shares of the bar whatever they need. With needs of 10 and 20 and a score of
// 20, the first is full and the second half full, so the result is 1.5 / 2 = 0.75. A need of 0
// never reaches the division, as no score lies between its two equal bounds.
float FeastWeek::progress() const {
    if (boxes.empty()) return 0;
    float filled = 0;
    for (const FeastBox& box : boxes) {
        const int before = box.threshold - box.need;
        if (score >= box.threshold) ++filled;
        else if (score > before) filled += static_cast<float>(score - before) / static_cast<float>(box.need);
    }
    return filled / static_cast<float>(boxes.size());
}

std::optional<FeastModel> Anniversary3help::cmdDataToLua(const Dictionary& reply) {
    const Dictionary group = getXmlTaskData();
    FeastModel model{.isCakeTaken = reply.integer("cake_already_taken") == 1};
    for (const Dictionary& week : reply.array("anniversary_array").records()) {
        if (model.weeks.size() == kWeeks) break;
        model.weeks.push_back({week.integer("box_score"),
                               boxesOf(week.text("week_id"), week.array("box_already_taken")),
                               rowsOf(week.array("task_data"), group)});
    }
    // A reply without weeks gives no model, so callers must check the result.
    if (model.weeks.empty()) return {};
    return model;
}

Dictionary Anniversary3help::getXmlTaskData() { return getGroupByKey("3th_anniversary"); }

std::string Anniversary3help::findXmlItem(const std::string& row, std::string_view field) {
    return fieldOf(row, field);
}

void Anniversary3help::jumpTo(const Value& type, const Value& target) { jumpToTarget(type, target); }

// Weeks count from 1: week 1 is row 9055501 and week 3 is 9055503.
std::string Anniversary3help::idxToXmlID(int week) {
    constexpr int kFirst = 9055501;
    return std::to_string(kFirst + week - 1);
}
