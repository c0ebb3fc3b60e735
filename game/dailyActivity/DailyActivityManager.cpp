#include "game/dailyActivity/DailyActivityManager.h"

#include <algorithm>

#include "CommonLib/Config.h"

bool DailyActivityManager::showTip() {
    initConfig();
    return std::any_of(rows_.begin(), rows_.end(), [](const Dictionary& row) {
        const std::string functionOn = row.text("function_on");
        return functionOn.empty() || isFunOpenByKey(functionOn);
    });
}

void DailyActivityManager::initConfig() {
    if (!rows_.empty()) return;
    for (const auto& [id, row] : getGroupByKey("event_conform")) {
        if (row.dictionary().text("open") == "1") rows_.push_back(row.dictionary());
    }
    std::stable_sort(rows_.begin(), rows_.end(),
                     [](const Dictionary& a, const Dictionary& b) { return a.number("order") < b.number("order"); });
}
