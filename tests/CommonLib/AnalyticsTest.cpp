/*
 * Checks which events go on from the log to a second service, and with what arguments. Fake host
 * objects record each call by name and arguments, and the tests read those records back. One
 * caller's record is sent twice to show that sending leaves no trace in it.
 */
#include "CommonLib/Analytics.h"

#include "host/Json.h"
#include "tests/FakeHost.h"

using AnalyticsTest = HostTest;

TEST_F(AnalyticsTest, OnlyEventsWithParametersReachTheAttributionService) {
    FakeObject& log = host("LogController");
    FakeObject& services = host("AppLibHelper");
    host("CCCommonUtilsForLua");
    postEventLog("plain");
    postEventLog("empty", Dictionary());
    EXPECT_EQ(log.count("postEventLog"), 2);
    // The last argument keeps an event from the service even though it has parameters.
    postEventLog("first", {{"itemId", 7}}, false);
    EXPECT_TRUE(services.calls.empty());

    const Dictionary record{{"itemId", 7}};
    postEventLog("first", record);
    const Dictionary reported = json::parse(services.calls.at(0).second[1].text())->dictionary();
    EXPECT_EQ(services.calls[0].second[0].text(), "ViewPackageInfo");
    EXPECT_EQ(reported.text("logKey"), "first");
    EXPECT_TRUE(reported.has("itemId") && reported.has("buildCode"));

    postEventLog("second", record, false);
    EXPECT_FALSE(json::parse(log.calls.back().second[2].text())->dictionary().has("logKey"))
        << "a record that is used again carried the former event's key";
}

TEST_F(AnalyticsTest, WhatCannotBeReportedIsDropped) {
    FakeObject& services = host("AppLibHelper");
    // Parameters that are a bare number, or empty while the last argument is true, stop the whole
    // report. A token by itself goes out with two empty texts.
    sendAdjustStatistic("token", 5);
    sendAdjustStatistic("token", {}, true);
    EXPECT_TRUE(services.calls.empty());
    sendAdjustStatistic("token");
    EXPECT_EQ(services.calls.at(0).second, (Values{"token", "", ""}));
    reportWithConversionIdForAdwords("id", "label", "1");
    EXPECT_EQ(services.calls.at(1).second, (Values{"id", "label", "1", true, "vantor"}));
}
