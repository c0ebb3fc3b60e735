#include "game/controller/LuaActivityController.h"

#include <array>

#include "CommonLib/Request.h"
#include "CommonLib/Tables.h"
#include "game/controller/ActivityNotifications.h"
#include "host/CCSafeNotificationCenter.h"

std::string LuaActivityController::find(const Texts& texts, const std::string& key) {
    const auto found = texts.find(key);
    return found == texts.end() ? std::string() : found->second;
}

void LuaActivityController::requestServerActValue(const std::string& key) {
    if (key.empty()) return;
    request("get.activity.value", {{"keys", key}}, [this](const Dictionary& reply) {
        const auto takeIn = [&](std::string_view name, Texts& texts) {
            for (const std::string& entry : splitString(reply.text(name), ";")) {
                const auto parts = splitString(entry, "=");
                if (parts.size() == 2) texts[parts[0]] = parts[1];
            }
        };
        takeIn("values", values_);
        takeIn("refreshTimes", times_);
        takeIn("refreshType", refreshTypes_);
        takeIn("refreshInterval", refreshIntervals_);
        CCSafeNotificationCenter::postNotification(kActivityValues, reply.text("keys"));
    });
}

std::optional<double> LuaActivityController::getRealRefreshIntervalByKey(const std::string& key) const {
    constexpr double kDay = 24 * 60 * 60;
    constexpr std::array<double, 6> units = {60, 60 * 60, kDay, 7 * kDay, 30 * kDay, 365 * kDay};
    const std::string count = find(refreshIntervals_, key);
    const int type = Value(find(refreshTypes_, key)).integer();
    if (count.empty() || type < 1 || type > static_cast<int>(units.size())) return {};
    return Value(count).number() * units[type - 1];
}

void LuaActivityController::onMonsterKillCntChange(const Dictionary& progress) {
    actValue = progress.integer("value");
    actMaxValue = progress.integer("max_value");
    actProType = progress.integer("type");
    CCSafeNotificationCenter::postNotification(kActivityProgress);
}

void LuaActivityController::retEggsData(const Dictionary& board) {
    eggs = board;
    CCSafeNotificationCenter::postNotification(kEggsArrived);
}
