// The entry: the way of an event, the debug switch and the random seed.
#include "game/guiCommon.h"

#include <unistd.h>

#include <filesystem>

#include "CommonLib/Events.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/Random.h"
#include "CommonLib/debug.h"
#include "CommonLib/pushBaseEvent.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "game/loading/actMainPluaStatic.h"
#include "tests/FakeHost.h"

namespace {

// Shared by all tests of the process. Any test that fires "entryTest" adds to it, so it must be
// cleared before it is compared.
std::string passed;

void inner(const Value&, std::string_view) { passed += "inner "; }
void outer(const Value& data, std::string_view key) {
    passed += "outer(" + std::string(key) + ") ";
    // Raised in the middle of the handler, to show that the nested event runs at once and isn't
    // queued until this one returns.
    onFireEvent("entryTest.inner");
    if (data.isDictionary()) data.dictionary().set("by", "outer");
}

// Nothing refers to these rows by name. Constructing them is what makes the handlers known, after
// which the tests reach them through the event names alone.
const EventRows rows{{"entryTest", outer}, {"entryTest.inner", inner}};

// Collects the log for as long as it lives. The listener holds a pointer to this object, so it
// must not be moved or copied, and the destructor withdraws the listener.
struct LogLines {
    LogLines() {
        logging::setListener([this](std::string_view line) { text += std::string(line) + "\n"; });
    }
    ~LogLines() { logging::setListener({}); }
    std::string text;
};

}  // namespace

TEST(EntryTest, AHandlerAnswersIntoTheEvent) {
    passed.clear();
    // Constant, and still the handler's answer arrives in it: the dictionary's contents are shared
    // with the value that is passed on, not copied.
    const Dictionary data;
    onFireEvent("entryTest", data, "key");
    onFireEvent("entryTest.unknown");
    // An event that a handler raises is over before the handler goes on.
    EXPECT_EQ(passed, "outer(key) inner ");
    EXPECT_EQ(data.text("by"), "outer");
}

/// The package "carnival" lies in its folder, and the host vouches for it or not.
class PackageTest : public HostTest {
protected:
    PackageTest() {
        files::setWritablePath(root_.string());
        const std::filesystem::path folder = root_ / "packages" / "carnival";
        std::filesystem::create_directories(folder);
        // Found from the running program, not from the working directory: a program at
        // /build/tests/entry looks for /build/plugins/carnival.so.
        const auto plugin =
            std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "plugins" / "carnival.so";
        // One plugin plays all three parts, copied under each of the file names.
        for (const char* name : {"dynamicEvent.so", "loadinguiPlus.so", "avatarGroundPlus.so"}) {
            std::filesystem::copy_file(plugin, folder / name);
        }
        host("CCCommonUtilsForLua");
        // Reads the flag at the moment of the call, so a test can withdraw the approval halfway
        // through.
        host("DynamicResourceController2").answers["checkDynamicResource"] = [this](const Values&) {
            return Value(isVerified);
        };
    }
    ~PackageTest() override {
        takeDynamicEventHook("");
        files::setWritablePath(writable_);
        std::filesystem::remove_all(root_);
    }

    bool isVerified = true;

private:
    // Initialised before the constructor's body changes the path, so it holds the one to put back.
    std::string writable_ = files::writablePath();
    // The process id keeps test programs that run side by side out of each other's folder.
    std::filesystem::path root_ =
        std::filesystem::temp_directory_path() / ("hearthwall-entry-" + std::to_string(getpid()));
};

TEST_F(PackageTest, ItsHookSeesEveryEventLast) {
    ASSERT_TRUE(takeDynamicEventHook("carnival"));
    const Dictionary data;
    onFireEvent("entryTest", data);
    EXPECT_EQ(data.text("hook"), "entryTest after outer");
    // No handler knows this event, but the hook still sees it. The "outer" in its answer is left
    // in the dictionary from the first event.
    onFireEvent("entryTest.unknown", data);
    EXPECT_EQ(data.text("hook"), "entryTest.unknown after outer");
    isVerified = false;
    // A refused package also loses the hook it already had: the event that follows leaves the old
    // answer untouched.
    EXPECT_FALSE(takeDynamicEventHook("carnival"));
    onFireEvent("entryTest", data);
    EXPECT_EQ(data.text("hook"), "entryTest.unknown after outer");
}

TEST_F(PackageTest, ItBringsALoadingScreenAndAGround) {
    const NodePtr parent = Node::create();
    EXPECT_TRUE(createDynamicLoadingUi(parent.get(), "carnival"));
    EXPECT_EQ(parent->getChildren().size(), 1u);
    const Dictionary data{{"name", "carnival"}};
    onFireEvent("show_avatar_ground", data);
    EXPECT_TRUE(data.boolean("ret"));
    isVerified = false;
    EXPECT_FALSE(createDynamicLoadingUi(parent.get(), "carnival"));
    // The dictionary still says true from before, so the refusal must be written into it and not
    // merely left unsaid.
    onFireEvent("show_avatar_ground", data);
    EXPECT_FALSE(data.boolean("ret"));
}

TEST(EntryTest, TheSeedIsTheTimeReadBackwards) {
    // The last seven digits count, read from the end: 2345678 gives 8765432. In the next case
    // 2340000 gives 0000432, and the leading zeros vanish.
    EXPECT_EQ(randomness::seedFromTime(1712345678), 8765432u);
    EXPECT_EQ(randomness::seedFromTime(1712340000), 432u);
    EXPECT_EQ(randomness::seedFromTime(0), 0u);
}

TEST(EntryTest, SecretsStayOutOfTheLog) {
    // The token lies one level down, so hiding it only at the top of the data would not be enough.
    const Dictionary push{{"gold", 5}, {"account", Dictionary{{"loginToken", "abc"}, {"name", "Ann"}}}};
    LogLines log;
    onPushBaseEvent("push.entryTest", push);
    EXPECT_NE(log.text.find("onPushBaseEvent: push.entryTest"), std::string::npos);
    // The name beside the token must appear. Otherwise a log that left out the whole account would
    // pass as well.
    EXPECT_NE(log.text.find("Ann"), std::string::npos);
    LUA_DEBUG = 1;
    callHostFunction("MyPrint", {"shown", push["account"]});
    LUA_DEBUG = 0;
    callHostFunction("MyPrint", {"hidden"});
    EXPECT_NE(log.text.find("shown"), std::string::npos);
    EXPECT_EQ(log.text.find("abc"), std::string::npos);
    EXPECT_EQ(log.text.find("hidden"), std::string::npos);
}
