/*
 * Checks how texts, switches and column names are fetched from the host. Fake host objects count
 * the calls, which shows when an answer was remembered and when it was asked for again. The
 * switches depend on the shared main screen: answers are kept only between setInitData and purge,
 * so the test leads it through both states.
 */
#include "tests/FakeHost.h"

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "game/controller/UiCompoentControoller.h"

using ConfigTest = HostTest;

TEST_F(ConfigTest, TextsTakeUpToFiveArguments) {
    FakeObject& lua = host("LuaController");
    getLang("107517");
    getLang(107517, 3);
    getLang("a", 2.5, true, std::string("x"), Value());
    getLangWithTable("a", Array());
    // Seven values are cut to five, and the number of values chooses the function, here getLang5.
    getLangWithTable("a", Array{1, 2, 3, 4, 5, 6, 7});
    // Text in place of a table gives an empty result without asking the host, so it has no row
    // below.
    EXPECT_EQ(getLangWithTable("a", "text"), "");
    const std::pair<const char*, Values> expected[] = {{"getLang", {"107517"}},
                                                       {"getLang1", {"107517", "3"}},
                                                       {"getLang4", {"a", "2.5", "true", "x", "nil"}},
                                                       {"getLang", {"a"}},
                                                       {"getLang5", {"a", 1, 2, 3, 4, 5}}};
    ASSERT_EQ(lua.calls.size(), std::size(expected));
    for (std::size_t i = 0; i < std::size(expected); ++i) {
        EXPECT_EQ(lua.calls[i].first, expected[i].first);
        EXPECT_EQ(lua.calls[i].second, expected[i].second);
    }
}

TEST_F(ConfigTest, SwitchesAreRememberedWhileTheLoginDataStands) {
    FakeObject& utils = host("CCCommonUtilsForLua");
    Value answer = true;
    utils.answers["isFunOpenByKey"] = [&](const Values&) { return answer; };
    // Asks twice and returns how often the host was called: 2 when nothing is remembered, 1 when
    // the first answer is, and -1 if the two answers differ.
    const auto asks = [&](const char* name) {
        const int before = utils.count("isFunOpenByKey");
        const bool same = isFunOpenByKey(name) == isFunOpenByKey(name);
        return same ? utils.count("isFunOpenByKey") - before : -1;
    };
    mainScreen().purge();
    EXPECT_EQ(asks("bank"), 2);
    functionOpenKeyInit();
    mainScreen().setInitData();
    EXPECT_EQ(asks("bank"), 1);
    answer = false;
    // The host now says false, but the answer from before still stands.
    EXPECT_TRUE(isFunOpenByKey("bank"));
    EXPECT_EQ(asks("off"), 1) << "false is an answer too";
    answer = Value();
    EXPECT_EQ(asks("unknown"), 2) << "no answer is not";
    // The host gives no answer at this point, so a true here could only be a remembered one. New
    // login data must not bring it back either.
    mainScreen().purge();
    EXPECT_FALSE(isFunOpenByKey("bank"));
    functionOpenKeyInit();
    mainScreen().setInitData();
    EXPECT_FALSE(isFunOpenByKey("bank"));
    mainScreen().purge();
}

TEST_F(ConfigTest, CurrentValuesMayStandInAColumnOfTheirOwn) {
    bool on = false;
    host("CCCommonUtilsForLua").answers["isFunOpenByKey"] = [&](const Values& arguments) -> Value {
        // Only this one switch turns the suffix on, so asking about another would leave the name
        // unchanged.
        return on && arguments[0].text() == "vq_newvalue";
    };
    EXPECT_EQ(getNewColName("information"), "information");
    on = true;
    EXPECT_EQ(getNewColName("information"), "information1");
}
