// The entry: the way of an event, the debug switch and the random seed.
#include "game/guiCommon.h"

#include <array>

#include "CommonLib/Events.h"
#include "CommonLib/Random.h"
#include "CommonLib/debug.h"
#include "CommonLib/pushBaseEvent.h"
#include "engine/Log.h"
#include "tests/FakeHost.h"

namespace {

std::string passed;

void inner(const Value&, std::string_view) { passed += "inner "; }
void firstStage(const Value& data, std::string_view key) {
    passed += "first(" + std::string(key) + ") ";
    if (data.isDictionary()) data.dictionary().set("by", "first");
    onFireEvent("entryTest.inner");
}
void secondStage(const Value& data, std::string_view) {
    passed += "second(" + data.dictionary().text("by") + ") ";
    if (data.isDictionary()) data.dictionary().set("by", "second");
}

const EventRow firstRows[] = {{"entryTest", firstStage}, {"entryTest.inner", inner}};
const EventRows first(EventTable::first(), firstRows);
const EventRow secondRows[] = {{"entryTest", secondStage}};
const EventRows second(EventTable::second(), secondRows);

struct LogLines {
    LogLines() {
        logging::setListener([this](std::string_view line) { text += std::string(line) + "\n"; });
    }
    ~LogLines() { logging::setListener({}); }
    std::string text;
};

}  // namespace

TEST(EntryTest, AnEventPassesEveryStage) {
    passed.clear();
    setDynamicEventHook([](std::string_view event, const Value&) { passed += "hook(" + std::string(event) + ") "; });
    const Dictionary data;
    onFireEvent("entryTest", data, "key");
    onFireEvent("entryTest.unknown");
    setDynamicEventHook(nullptr);
    onFireEvent("entryTest.unknown");
    // The hook sees the inner event before the outer one goes on.
    EXPECT_EQ(passed, "first(key) inner hook(entryTest.inner) second(first) hook(entryTest) hook(entryTest.unknown) ");
    EXPECT_EQ(data.text("by"), "second");
}

TEST(EntryTest, TheSeedIsTheTimeReadBackwards) {
    EXPECT_EQ(randomness::seedFromTime(1712345678), 8765432u);
    EXPECT_EQ(randomness::seedFromTime(1712340000), 432u);
    EXPECT_EQ(randomness::seedFromTime(0), 0u);
}

TEST(EntryTest, SecretsStayOutOfTheLog) {
    const Dictionary push{{"gold", 5}, {"account", Dictionary{{"loginToken", "abc"}, {"name", "Ann"}}}};
    LogLines log;
    onPushBaseEvent("push.entryTest", push);
    EXPECT_EQ(log.text, "onPushBaseEvent: push.entryTest\n");
    log.text.clear();
    LUA_DEBUG = 1;
    onPushBaseEvent("push.entryTest", push);
    MyPrint("shown", 1.5, push["account"]);
    LUA_DEBUG = 0;
    MyPrint("hidden");
    EXPECT_NE(log.text.find("Ann"), std::string::npos);
    EXPECT_NE(log.text.find("shown"), std::string::npos);
    EXPECT_EQ(log.text.find("abc"), std::string::npos);
    EXPECT_EQ(log.text.find("hidden"), std::string::npos);
}
