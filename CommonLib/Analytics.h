// What players do, reported to the game's event log and to the attribution services.
#pragma once

#include <string_view>

#include "host/Value.h"

constexpr char LOG_GOLD_TOUCH_MORE_INFO[] = "logGoldTouchMoreInfo";
constexpr char LOG_LIBAO_PAGE[] = "logLibaoPage";
constexpr char LOG_LIBAO_PAY[] = "logLibaoPay";
constexpr char LOG_TIME_REWARD_ENTERANCE[] = "logTimeRewardEntrance";
constexpr char LOG_MONTH_CARD_DETAIL[] = "logMonthCardDetail";
constexpr char LOG_SHOW_GIFT[] = "showgift";
constexpr char LOG_SHOW_GIFT_ID[] = "showGiftId";

/// Logs an event. One with parameters gets "buildCode" among them and, unless `sendAdjust` is false, goes to the
/// attribution service too, with the event's key as "logKey".
void postEventLog(std::string_view key, Dictionary params = {}, bool sendAdjust = true);

/// `params` and `result` are texts or records; anything else drops the event and says so in the log.
void sendAdjustStatistic(std::string_view token, const Value& params = {}, const Value& result = {});

void reportWithConversionIdForAdwords(std::string_view conversionId, std::string_view label, std::string_view value,
                                      bool isRepeatable = true, std::string_view currencyCode = "vantor");
