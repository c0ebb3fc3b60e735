#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"

#include <algorithm>
#include <limits>
#include <map>

#include "CommonLib/Config.h"
#include "CommonLib/Controller.h"

namespace {

constexpr std::string_view kOrder[] = {
    "integrateDailyRecharge", "integrateGoldVow",        "integrateNewPlayerSignin",
    "integrateSevenSignIn",   "integrateGrowthFundView", "integrateDragonGift",
    "integrateMonthCard",     "integrateRewardShow",     "integrateFreshRecharge",
};

using Pages = std::map<std::string_view, std::function<std::shared_ptr<WelfarePage>()>>;
Pages& pages() {
    static Pages pages;
    return pages;
}

std::map<int, int>& tipCounts() {
    static std::map<int, int> counts;
    return counts;
}

const AtPurge forget([] { tipCounts().clear(); });

}  // namespace

WelfarePageRow::WelfarePageRow(std::string_view key, std::function<std::shared_ptr<WelfarePage>()> create) {
    pages()[key] = std::move(create);
}

std::vector<WelfareIntegrateMainController::Entry> WelfareIntegrateMainController::getAvailableCtrlTbl() {
    std::vector<Entry> open;
    for (const std::string_view key : kOrder) {
        const auto page = pages().find(key);
        if (page == pages().end()) continue;
        const auto controller = page->second();
        if (controller->checkOpen()) open.push_back({controller, false, static_cast<int>(open.size()) + 1, key});
    }
    return open;
}

double WelfareIntegrateMainController::placeOf(std::string_view key) {
    for (const auto& [id, entry] : getGroupByKey("activity_sort")) {
        const Dictionary row = entry.dictionary();
        if (row.text("name") == key && !row.text("order").empty()) return row.number("order");
    }
    return std::numeric_limits<double>::infinity();
}

void WelfareIntegrateMainController::setCellCurrentTipCount(int index, int count) { tipCounts()[index] = count; }

bool WelfareIntegrateMainController::hasTipCount() {
    return std::any_of(tipCounts().begin(), tipCounts().end(), [](const auto& entry) { return entry.second > 0; });
}
