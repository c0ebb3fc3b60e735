#include "tests/FakeHost.h"

#include "CommonLib/LuaCmdController.h"
#include "CommonLib/LuaCommand.h"
#include "CommonLib/Request.h"
#include "game/guiCommon.h"

namespace {

class CommandTest : public HostTest {
protected:
    CommandTest() {
        host("LuaController").answers["getLang"] = [](const Values& arguments) { return "text of " + arguments[0].text(); };
    }
    ~CommandTest() override { LuaCmdController::getInstance().purge(); }

    void reply(const char* command, const Value& params) {
        onFireEvent("lua_cmd_back", Dictionary{{"cmd", command}, {"params", params}});
    }
    std::size_t pending() const { return LuaCmdController::getInstance().pendingCount(); }

    std::vector<std::string> log;
};

class Probe : public LuaCommandBase {
public:
    Probe(std::string name, std::string label, std::vector<std::string>& log)
        : LuaCommandBase(std::move(name)), label_(std::move(label)), log_(log) {}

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

TEST_F(CommandTest, TheNewestOfOneNameIsAnsweredFirst) {
    for (const char* label : {"first", "second"}) {
        const auto probe = std::make_shared<Probe>("sevenday.info", label, log);
        probe->putParam("page", label);
        EXPECT_TRUE(probe->send());
    }
    EXPECT_EQ(host("LuaController").calls[0].second[1].dictionary().text("page"), "first");
    reply("sevenday.Info", Dictionary{{"n", 0}});
    EXPECT_EQ(pending(), 2U) << "names are compared exactly";
    reply("sevenday.info", Dictionary{{"errorCode", ""}, {"n", 1}});
    reply("sevenday.info", Dictionary{{"n", 2}});
    reply("sevenday.info", Dictionary{{"n", 3}});
    EXPECT_EQ(log, (std::vector<std::string>{"second1", "first2"}));
    EXPECT_EQ(pending(), 0U);
}

TEST_F(CommandTest, OnlyAnAnswerReachesTheHandler) {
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

TEST_F(CommandTest, AHandlerMaySendAndPurge) {
    const auto probe = std::make_shared<Probe>("a", "one", log);
    probe->then = [this] { std::make_shared<Probe>("a", "follow", log)->send(); };
    probe->send();
    reply("a", Dictionary());
    EXPECT_EQ(log, std::vector<std::string>{"one"});
    EXPECT_EQ(pending(), 1U);

    const auto last = std::make_shared<Probe>("b", "last", log);
    last->then = [] { LuaCmdController::getInstance().purge(); };
    last->send();
    reply("b", Dictionary());
    EXPECT_EQ(pending(), 0U);
    reply("a", Dictionary());
    EXPECT_EQ(log, (std::vector<std::string>{"one", "last"}));
}

TEST_F(CommandTest, NothingIsSentWithoutANameOrAnOwner) {
    EXPECT_FALSE(std::make_shared<Probe>("", "", log)->send());
    Probe onTheStack("a", "", log);
    EXPECT_FALSE(onTheStack.send());
    EXPECT_FALSE(LuaCmdController::getInstance().sendCmd(nullptr));
    EXPECT_EQ(host("LuaController").count("sendCMD"), 0);
}

TEST_F(CommandTest, AClosedScreenGetsNoAnswer) {
    auto screen = std::make_shared<Object>();
    const auto probe = std::make_shared<Probe>("a", "late", log);
    probe->tieTo(screen.get());
    probe->send();
    request(screen.get(), "a", {}, [this](const Dictionary&) { log.push_back("later"); });
    screen.reset();
    reply("a", Dictionary());
    reply("a", kRefusal);
    EXPECT_TRUE(log.empty());
    EXPECT_EQ(host("LuaController").count("flyHint"), 0);
    EXPECT_EQ(pending(), 0U);
}

TEST_F(CommandTest, EachCallbackIsAnsweredOnce) {
    const auto send = [this](const char* label) {
        LuaCommand::create("ad.info", [=, this](const Dictionary& params) { log.push_back(label + params.text("n")); })->send();
    };
    send("first");
    send("second");
    reply("ad.info", Dictionary{{"n", 1}});
    reply("ad.info", Dictionary{{"n", 2}});
    EXPECT_EQ(log, (std::vector<std::string>{"second1", "first2"}));
    EXPECT_EQ(pending(), 0U);

    send("refused");
    reply("ad.info", kRefusal);
    EXPECT_EQ(pending(), 1U);
    reply("ad.info", Dictionary{{"n", 3}});
    EXPECT_EQ(log.back(), "refused3");
    EXPECT_EQ(pending(), 0U);
}
