// The anniversary feast as its screen shows it: the weeks that have opened, each with its tasks and its boxes.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "host/Value.h"

/// A task, or one of its steps, which follow it.
struct FeastRow {
    bool isMain = false;
    /// Its row of the configuration.
    Dictionary xml;
    int score = 0, target = 0;

    bool isCake() const { return xml.text("special") == "1"; }
};

struct FeastBox {
    /// Points beyond the box before, and altogether.
    int need = 0, threshold = 0;
    std::string reward;
    bool isTaken = false;
};

struct FeastWeek {
    int score = 0;
    std::vector<FeastBox> boxes;
    std::vector<FeastRow> rows;

    /// How far the bar is filled, which gives each box an equal part of it.
    float progress() const;
};

struct FeastModel {
    bool isCakeTaken = false;
    /// The last one is going on.
    std::vector<FeastWeek> weeks = {};
};

namespace Anniversary3help {

constexpr int kWeeks = 4;

/// Nothing when no week has opened.
std::optional<FeastModel> cmdDataToLua(const Dictionary& reply);
/// The rows of all tasks, by their ids.
Dictionary getXmlTaskData();
std::string findXmlItem(const std::string& row, std::string_view field);
/// The row of the configuration that names a week, counted from 1.
std::string idxToXmlID(int week);
/// Leads to where a step is done.
void jumpTo(const Value& type, const Value& target);

}  // namespace Anniversary3help
