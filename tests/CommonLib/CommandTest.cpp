/*
 * Follows requests from sending to answer through the one shared LuaCmdController. A test sends
 * probes or callbacks, then fires the host's "lua_cmd_back" event by hand and looks at three
 * things: the log the handlers write, the number still pending, and the calls that the fake host
 * objects recorded. Since the controller outlives each test, the fixture purges it at the end.
 */
#include "tests/FakeHost.h"

#include "CommonLib/LuaCmdController.h"
#include "CommonLib/LuaCommand.h"
#include "CommonLib/Request.h"
#include "engine/Director.h"
#include "engine/Node.h"
#include "game/guiCommon.h"

namespace {

class CommandTest : public HostTest {
protected:
    CommandTest() {
        // Makes looked-up texts recognisable, so a test can tell which error code a hint was made
        // from.
        host("LuaController").answers["getLang"] = [](const Values& arguments) {
            return "text of " + arguments[0].text();
        };
    }
    // Runs before the log is destroyed, so no waiting probe is left with a reference to a log that
    // is gone.
    ~CommandTest() override { LuaCmdController::getInstance().purge(); }

    // Enters by the same event for success, refusal and broken answers; only the params differ.
    void reply(const char* command, const Value& params) {
        onFireEvent("lua_cmd_back", Dictionary{{"cmd", command}, {"params", params}});
    }
    std::size_t pending() const { return LuaCmdController::getInstance().pendingCount(); }

    std::vector<std::string> log;
};

// Writes its label and the answer's "n" to the log, so "second1" reads as answer 1 having reached
// the second probe.
class Probe : public LuaCommandBase {
public:
    Probe(std::string name, std::string label, std::vector<std::string>& log)
        : LuaCommandBase(std::move(name)), label_(std::move(label)), log_(log) {}

    // Runs inside the delivery of the answer, after the log entry, which lets a test send or purge
    // from there.
    std::function<void()> then;

private:
    void onReply(const Dictionary& params) override {
        log_.push_back(label_ + params.text("n"));
        if (then) then();
    }

    std::string label_;
    std::vector<std::string>& log_;
};

const Dictionary kRefusal{{"errorCode", "115463"}};

}  // namespace

// Three requests share a name and differ only in "page", so the order of the log shows how each
// answer was matched.
TEST_F(CommandTest, AnAnswerFindsItsRequest) {
    for (const char* label : {"first", "second", "third"}) {
        const auto probe = std::make_shared<Probe>("sevenday.info", label, log);
        probe->putParam("page", label);
        probe->putParam("count", 5);
        EXPECT_TRUE(probe->send());
    }
    EXPECT_EQ(host("LuaController").calls[0].second[1].dictionary().text("page"), "first");
    reply("sevenday.Info", Dictionary{{"n", 0}});
    EXPECT_EQ(pending(), 3U) << "names are compared exactly";
    // The parameters in "infoDic" pick the second request although the first has waited longer.
    // The count matches too, 5 having been sent as a number and coming back as text.
    reply("sevenday.info", Dictionary{{"n", 1}, {"infoDic", Dictionary{{"page", "second"}, {"count", "5"}}}});
    // Without "infoDic" the longest waiting request gets the answer. An empty error code does not
    // make it a refusal here.
    reply("sevenday.info", Dictionary{{"errorCode", ""}, {"n", 2}});
    reply("sevenday.info", Dictionary{{"n", 3}});
    // Nobody waits any more, so this answer is dropped without a log entry.
    reply("sevenday.info", Dictionary{{"n", 4}});
    EXPECT_EQ(log, (std::vector<std::string>{"second1", "first2", "third3"}));
    EXPECT_EQ(pending(), 0U);
}

TEST_F(CommandTest, CallbacksOfAScreenGoByName) {
    const auto callbacks = std::make_shared<LuaCommand::Callbacks>();
    // All orders share one set of callbacks, as those of one screen would.
    const auto order = [&](const char* name, const char* label) {
        LuaCommand::create(callbacks, name, [this, label](const Dictionary& params) {
            log.push_back(label + params.text("n"));
        })->send();
    };
    order("ad.info", "first");
    // The refusal ends the request but leaves its callback in the set, and the next "ad.info"
    // answer reaches it.
    reply("ad.info", kRefusal);
    EXPECT_EQ(pending(), 0U);
    order("ad.skillinfo", "skill");
    reply("ad.info", Dictionary{{"n", 1}});
    reply("ad.skillinfo", Dictionary{{"n", 2}});
    EXPECT_EQ(log, std::vector<std::string>{"first1"}) << "a refused one hears the next answer of its name";
    order("ad.info", "old");
    // The same name replaces the callback, so answer 3 goes to "new", and for answer 4 there is
    // none left.
    order("ad.info", "new");
    reply("ad.info", Dictionary{{"n", 3}});
    reply("ad.info", Dictionary{{"n", 4}});
    EXPECT_EQ(log, (std::vector<std::string>{"first1", "new3"}));
    EXPECT_EQ(pending(), 1U);
}

TEST_F(CommandTest, OneRequestAtATimeGoesOutAboutAThing) {
    // The ring differs between calls while the thing the request is about can stay the same, which
    // shows that the parameters do not decide.
    const auto wear = [this](const char* ring, const Sending& sending) {
        const auto request = std::make_shared<Probe>("hero.wear", "worn", log);
        request->putParam("ring", ring);
        return request->send(sending);
    };
    // Each of these must free the thing again. If one did not, the first request of the next round
    // would be held back and the test would name that round.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"success", [this] { reply("hero.wear", Dictionary()); }},
        {"refusal", [this] { reply("hero.wear", kRefusal); }},
        {"an answer without a word", [this] { reply("hero.wear", Value()); }},
        {"a new login", [] { LuaCmdController::getInstance().purge(); }},
    };
    for (const auto& [name, end] : ends) {
        const int hints = host("LuaController").count("flyHint");
        EXPECT_TRUE(wear("gold", {.about = "hero 7 ring"})) << name;
        // Held back while the first is unanswered, even though it asks for another ring.
        EXPECT_FALSE(wear("silver", {.about = "hero 7 ring"})) << name;
        EXPECT_EQ(host("LuaController").count("flyHint"), hints + 1) << "the player is told";
        end();
    }
    log.clear();
    // The last of the endings was the purge, so this answer finds no request.
    reply("hero.wear", Dictionary());
    EXPECT_TRUE(log.empty()) << "a new login ends what was asked before";
    EXPECT_TRUE(wear("gold", {.about = "hero 7 ring"}));
    EXPECT_TRUE(wear("gold", {.about = "hero 8 ring"}));
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(wear("gold", {})) << "whatever is about nothing";
}

// A sign is put up when a request goes out and has to come down once, whatever the answer is.
TEST_F(CommandTest, ASignStandsUntilAnyAnswer) {
    const NodePtr button = Node::create();
    // Hands out the same fake each time, so its count of "remove" adds up over the whole test.
    host("GameController").answers["showWaitInterface1"] = [this](const Values&) { return ref(&host("Sign")); };
    const auto order = [this](const Sending& sending) {
        std::make_shared<Probe>("shop.buy", "bought", log)->send(sending);
    };
    order({.sign = button.get()});
    EXPECT_EQ(host("Sign").count("remove"), 0);
    // An answer without content still takes the sign off, or the button would stay blocked.
    reply("shop.buy", Value());
    EXPECT_EQ(host("Sign").count("remove"), 1);
    order({.sign = button.get()});
    // Taken off before the answer comes. The count stays at 2 afterwards, so the late answer does
    // not remove a second time.
    takeSignOff(button.get());
    EXPECT_EQ(host("Sign").count("remove"), 2) << "something else stands there now";
    reply("shop.buy", Value());
    EXPECT_EQ(host("Sign").count("remove"), 2);
    // The cover over everything is removed by a call to the controller and not through the sign. A
    // refusal lifts it as well.
    order({.covers = true});
    EXPECT_EQ(host("GameController").count("removeWaitInterface"), 0);
    reply("shop.buy", kRefusal);
    EXPECT_EQ(host("GameController").count("removeWaitInterface"), 1);
}

TEST_F(CommandTest, OnlyAnAnswerReachesTheHandler) {
    // Nothing, plain text and a refusal: each ends the request without reaching the handler, and
    // only the refusal gives a hint.
    const std::tuple<Value, int> cases[] = {{Value(), 0}, {"text", 0}, {kRefusal, 1}};
    for (const auto& [params, hints] : cases) {
        const int before = host("LuaController").count("flyHint");
        std::make_shared<Probe>("a", "answered", log)->send();
        reply("a", params);
        EXPECT_EQ(pending(), 0U);
        EXPECT_EQ(host("LuaController").count("flyHint") - before, hints);
    }
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(host("LuaController").calls.back().second[2].text(), "text of 115463");
}

// For a strict request the mere presence of an error code refuses, where an ordinary one accepts
// an empty code. The hint also goes through another host object.
TEST_F(CommandTest, AnEmptyErrorRefusesAStrictOne) {
    const FakeObject& common = host("CCCommonUtilsForLua");
    // Kept alive through the answer, so the silence cannot come from a closed screen.
    const auto screen = std::make_shared<Object>();
    strictRequest(screen.get(), "a", {}, [this](const Dictionary&) { log.push_back("answered"); });
    reply("a", Dictionary{{"errorCode", ""}});
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(common.count("flyHint"), 1);
    EXPECT_EQ(host("LuaController").count("flyHint"), 0);
}

TEST_F(CommandTest, AHandlerMaySendAndPurge) {
    const auto probe = std::make_shared<Probe>("a", "one", log);
    // The follow-up has the same name as the answer being delivered. It must wait for an answer of
    // its own and not take this one.
    probe->then = [this] { std::make_shared<Probe>("a", "follow", log)->send(); };
    probe->send();
    reply("a", Dictionary());
    EXPECT_EQ(log, std::vector<std::string>{"one"});
    EXPECT_EQ(pending(), 1U);

    const auto last = std::make_shared<Probe>("b", "last", log);
    // Purging from inside a handler also discards the follow-up still waiting, so the later answer
    // to "a" adds nothing to the log.
    last->then = [] { LuaCmdController::getInstance().purge(); };
    last->send();
    reply("b", Dictionary());
    EXPECT_EQ(pending(), 0U);
    reply("a", Dictionary());
    EXPECT_EQ(log, (std::vector<std::string>{"one", "last"}));
}

TEST_F(CommandTest, NothingIsSentWithoutANameOrAnOwner) {
    EXPECT_FALSE(std::make_shared<Probe>("", "", log)->send());
    // No shared pointer owns this one, so it could not be kept until an answer comes.
    Probe onTheStack("a", "", log);
    EXPECT_FALSE(onTheStack.send());
    EXPECT_FALSE(LuaCmdController::getInstance().sendCmd(nullptr));
    EXPECT_EQ(host("LuaController").count("sendCMD"), 0);
}

TEST_F(CommandTest, ADoublePressIsNotToldThatItsSecondHalfWasRefused) {
    struct Case {
        const char* name;
        double apart;
        int secondId;
        bool isFirstGranted;
        int hints;
    };
    // Only the first case is silent: the same parameters, 0.2 seconds apart, and the first one
    // granted. A longer gap, another id or a refused first request each bring the hint back; with
    // both refused there are two.
    const Case cases[] = {{"double press", 0.2, 1, true, 0},
                          {"two presses", 0.6, 1, true, 1},
                          {"another thing", 0.2, 2, true, 1},
                          {"both refused", 0.2, 1, false, 2}};
    Director::getInstance().runScene(Node::create());
    for (const Case& c : cases) {
        const int before = host("LuaController").count("flyHint");
        request(&LuaCmdController::getInstance(), "box.claim", {{"id", 1}});
        // Moves the director's clock on between the two requests, with no real waiting.
        Director::getInstance().step(static_cast<float>(c.apart));
        request(&LuaCmdController::getInstance(), "box.claim", {{"id", c.secondId}});
        // The first answer belongs to the first request, so this line decides whether that one was
        // granted.
        reply("box.claim", c.isFirstGranted ? Dictionary() : kRefusal);
        reply("box.claim", kRefusal);
        EXPECT_EQ(host("LuaController").count("flyHint") - before, c.hints) << c.name;
    }
    Director::getInstance().runScene(nullptr);
}

// The test still holds the probe itself, so it is the end of the screen that silences it.
TEST_F(CommandTest, AClosedScreenGetsNoAnswer) {
    auto screen = std::make_shared<Object>();
    const auto probe = std::make_shared<Probe>("a", "late", log);
    probe->tieTo(screen.get());
    probe->send();
    request(screen.get(), "b", {}, [this](const Dictionary&) { log.push_back("later"); });
    screen.reset();
    reply("a", Dictionary());
    reply("b", kRefusal);
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(host("LuaController").count("flyHint"), 1) << "a refusal is told all the same";
    EXPECT_EQ(pending(), 0U);
}
