// Attribution and advertising services.
#pragma once

#include <string_view>

#include "host/HostObject.h"
#include "host/PromotionType.h"

// Forwards reports of attribution and promotion events to the host object of the same name,
// keeping no state and returning nothing, so a caller can't learn here whether one went out.
class AppLibHelper {
public:
    static void sendAdjustStatistic(std::string_view token, std::string_view params, std::string_view result) {
        host().call("sendAdjustStatistic", token, params, result);
    }
    // Four of the five arguments are string views, so swapped ones still compile.
    static void reportWithConversionIdForAdwords(std::string_view conversionId, std::string_view label,
                                                 std::string_view value, bool isRepeatable, std::string_view currency) {
        host().call("reportWithConversionIdForAdwords", conversionId, label, value, isRepeatable, currency);
    }
    // Differs from the next method only in the host operation that it reaches.
    static void triggerEventPromotionForAdwords1(TriggerEventPromotionType event) {
        host().call("triggerEventPromotionForAdwords1", event);
    }
    static void triggerEventPromotionForAdwords(TriggerEventPromotionType event) {
        host().call("triggerEventPromotionForAdwords", event);
    }

private:
    static HostRef host() { return HostRef::named("AppLibHelper"); }
};
