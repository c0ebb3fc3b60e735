#include "game/WelfareIntegrate/WelfareIntegrateMainController.h"

#include <algorithm>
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

std::map<std::string, int, std::less<>>& tipCounts() {
    static std::map<std::string, int, std::less<>> counts;
    return counts;
}

const AtPurge forget(&WelfareIntegrateMainController::forgetTipCounts);

}  // namespace

WelfarePageRow::WelfarePageRow(std::string_view key, std::function<std::shared_ptr<WelfarePage>()> create) {
    pages()[key] = std::move(create);
}

std::vector<WelfareIntegrateMainController::Entry> WelfareIntegrateMainController::getAvailableCtrlTbl() {
    std::vector<Entry> open;
    for (const std::string_view key : kOrder) {
        const auto* page = findIn(pages(), key);
        if (!page) continue;
        const auto controller = (*page)();
        if (controller->checkOpen()) open.push_back({controller, false, static_cast<int>(open.size()) + 1, key, 0});
    }
    return open;
}

std::optional<double> WelfareIntegrateMainController::placeOf(std::string_view key) {
    for (const auto& [id, row] : getGroupByKey("activity_sort").records()) {
        if (row.text("name") == key && !row.text("order").empty()) return row.number("order");
    }
    return std::nullopt;
}

void WelfareIntegrateMainController::setCellCurrentTipCount(std::string_view key, int count) {
    tipCounts()[std::string(key)] = count;
}

void WelfareIntegrateMainController::forgetTipCounts() { tipCounts().clear(); }

bool WelfareIntegrateMainController::hasTipCount() {
    return std::any_of(tipCounts().begin(), tipCounts().end(), [](const auto& entry) { return entry.second > 0; });
}
