/*
 * Sends events to the game's log and attribution records to the host library. An event with
 * parameters is written to the log as JSON first and then goes on through `sendAdjustStatistic`,
 * which turns both of its values into text before the host gets them. The AdWords report is handed
 * on unchanged.
 */
#include "CommonLib/Analytics.h"

#include <optional>
#include <string>

#include "engine/Log.h"
#include "host/AppLibHelper.h"
#include "host/CommonConfig.h"
#include "host/Json.h"
#include "host/LogController.h"

namespace {

/// Asked once: it can't change while the game runs.
const std::string& buildCode() {
    static const std::string code = CCCommonUtilsForLua::getVersionCode();
    return code;
}

/// Nothing for a value that can't be reported.
std::optional<std::string> reportText(const Value& value) {
    // No value counts as valid and becomes an empty text, so leaving out `params` or `result` is
    // no error.
    if (!value) return "";
    if (value.isText()) return value.text();
    if (value.isDictionary() || value.isArray()) return json::write(value);
    return std::nullopt;
}

}  // namespace

void postEventLog(std::string_view key, Dictionary params, bool sendAdjust) {
    // A bare event ends here: it gets no build code and reaches no attribution service, even with
    // `sendAdjust` true.
    if (params.empty()) {
        LogController::postEventLog(key);
        return;
    }
    // A record that is used again must not carry the former event's key.
    params.remove("logKey");
    params.set("buildCode", buildCode());
    LogController::postEventLogWithJstr("postEventLog", key, json::write(params));
    if (!sendAdjust) return;
    // Set only after the JSON was written, so the log's record goes without "logKey" and only the
    // attribution record has it.
    params.set("logKey", key);
    sendAdjustStatistic("ViewPackageInfo", params);
}

void sendAdjustStatistic(std::string_view token, const Value& params, const Value& result) {
    const auto paramText = reportText(params);
    const auto resultText = reportText(result);
    // Checked in this order, so two unusable values give one line in the log, about the
    // parameters.
    if (!paramText) {
        logging::line("sendAdjustStatistic error! param is invalid!");
    } else if (!resultText) {
        logging::line("sendAdjustStatistic error! result is invalid!");
    } else {
        AppLibHelper::sendAdjustStatistic(token, *paramText, *resultText);
    }
}

void reportWithConversionIdForAdwords(std::string_view conversionId, std::string_view label, std::string_view value,
                                      bool isRepeatable, std::string_view currencyCode) {
    AppLibHelper::reportWithConversionIdForAdwords(conversionId, label, value, isRepeatable, currencyCode);
}
