/*
 * Tests the local host through the same objects and wrappers that the game's features use. A test
 * puts data, texts, configuration or switches into the host, calls an object by its name or
 * through a wrapper, and compares the answer or the journal's lines that said() returns. Replies,
 * clock and notifications depend on time, which tests let pass with wait. The fixture at the end
 * builds a content package on disk and checks when its code may be loaded.
 */
#include "CommonLib/ContentPackage.h"
#include "CommonLib/commonPlus.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"
#include "local/ContentPackages.h"
#include "local/GameServer.h"
#include "local/LocalObject.h"
#include "tests/local/LocalHostFixture.h"

#include <filesystem>

namespace {

using Lines = std::vector<std::string>;

constexpr Notification kA{"a"}, kB{"b"}, kC{"c"}, kX{"x"};

TEST_F(LocalHostTest, EffectsHaveOneStore) {
    host.set("CCCommonUtilsForLua", {{"getEffectValueByNum", Dictionary{{"66", 5}}}});
    // One effect comes from the data of one object and the other is written through a second
    // object; both objects have to know both.
    object("GlobalData").call("setEffectValueByNum", 67, 2.5);
    for (const char* name : {"GlobalData", "CCCommonUtilsForLua"}) {
        EXPECT_EQ(object(name).call<double>("getEffectValueByNum", 66), 5) << name;
        EXPECT_EQ(object(name).call<double>("getEffectValueByNum", 67), 2.5) << name;
    }
}

TEST_F(LocalHostTest, AnObjectAnswersFromItsData) {
    // A dotted key reaches into a nested object. A dictionary under an operation's name answers by
    // the first argument, with "*" for those not listed, and "@now+60" is a time reckoned from the
    // world clock.
    host.set("GlobalData", {{"playerInfo.gold", 500},
                            {"getEndTimeByStatus", Dictionary{{"501", 7}, {"*", -1}}},
                            {"worldConfig", Dictionary{{"stamineMax", 120}}},
                            {"ends", "@now+60"}});
    EXPECT_EQ(GlobalData::playerInfo().gold(), 500);
    // The getter finds the plain property of that name, and shared, in the next line, gives the
    // object itself.
    EXPECT_EQ(object("GlobalData").call<HostRef>("getPlayerInfo").get<int>("gold"), 500);
    EXPECT_EQ(object("GlobalData").call<HostRef>("shared").call<int>("getEndTimeByStatus", 501), 7);
    EXPECT_EQ(object("GlobalData").call<int>("getEndTimeByStatus", 502), -1);
    EXPECT_EQ(object("GlobalData").get<HostRef>("worldConfig").get<int>("stamineMax"), 120);
    EXPECT_EQ(object("GlobalData").get<double>("ends"), host.worldTime() + 60);
    // What a feature writes is what the next one reads.
    GlobalData::playerInfo().setGold(20);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 20);
}

TEST_F(LocalHostTest, WhatASessionSaysCountsBeforeCode) {
    EXPECT_FALSE(CCCommonUtilsForLua::isIosAndroidPad());
    // The operation already had an answer from code, which was false; the value set here has to
    // win over it.
    host.set("CCCommonUtilsForLua", {{"isIosAndroidPad", true}});
    EXPECT_TRUE(CCCommonUtilsForLua::isIosAndroidPad());
    host.set("UIComponent", {{"getThing", 5}});
    EXPECT_EQ(object("UIComponent").call<int>("getThing"), 5);
}

TEST_F(LocalHostTest, UnknownOperationsAreCountedOnce) {
    start(true);
    object("GuideController").call("doWhatNobodyKnows", 1);
    // Other arguments don't make it another operation: the set holds the name of the object and
    // the operation only.
    object("GuideController").call("doWhatNobodyKnows", 2);
    EXPECT_EQ(host.unknownOperations(), std::set<std::string>{"GuideController.doWhatNobodyKnows"});
}

TEST_F(LocalHostTest, OrdersAreToldAndLookUpsOnlyToTracers) {
    // Opening a view is an order and is told, with the empty arguments at its end left out. The
    // look-up after it changes nothing and is told only while tracing is on.
    object("UIComponent").call("showPopupView", 4, Value(), Value());
    object("CCCommonUtilsForLua").call("getPropById", "1", "name");
    EXPECT_EQ(said(), (Lines{R"({"call":"UIComponent.showPopupView","args":[4]})"}));
    Journal::getInstance().setTracing(true);
    object("CCCommonUtilsForLua").call("getPropById", "1", "name");
    Journal::getInstance().setTracing(false);
    EXPECT_EQ(said(), (Lines{R"({"call":"CCCommonUtilsForLua.getPropById","args":["1","name"]})"}));
}

TEST_F(LocalHostTest, TextsConfigurationAndSwitches) {
    host.setTexts({{"104933", "Hot {0} {1} {2}"}, {"7", "Name"}});
    // An inserted "{0}" is not filled in again, and {2} stays as it is, having no argument.
    EXPECT_EQ(LuaController::getLang("104933", {3, "{0}"}), "Hot 3 {0} {2}");
    // An id without a text comes back as it was given.
    EXPECT_EQ(LuaController::getLang("9"), "9");
    host.setConfig({{"a", Dictionary{{"5", Dictionary{{"name", 7}, {"k1", 2}}}}},
                    {"b", Dictionary{{"5", Dictionary{{"k2", "x"}}}}}});
    // A second call adds to the first: k1 changes from 2 to 3, while k2, from another group with
    // the same id, can still be found.
    host.setConfig({{"a", Dictionary{{"5", Dictionary{{"k1", 3}}}}}});
    EXPECT_EQ(fieldOf(5, "k1"), "3");
    EXPECT_EQ(fieldOf(5, "k2"), "x");
    EXPECT_EQ(fieldOf(6, "k2"), "");
    // The row's name field holds 7, the id of a text, and the answer is that text.
    EXPECT_EQ(CCCommonUtilsForLua::getNameById(5), "Name");
    EXPECT_FALSE(object("DBXMLManager").call("getGroupByKey", "c"));
    EXPECT_FALSE(CCCommonUtilsForLua::isFunOpenByKey("bank"));
    host.setSwitches({{"bank", true}});
    EXPECT_TRUE(CCCommonUtilsForLua::isFunOpenByKey("bank"));
    EXPECT_FALSE(CCCommonUtilsForLua::isFunOpenByKey("other"));
}

TEST_F(LocalHostTest, TheWorldClockRunsOnFromWhereItIsSet) {
    host.setClock(1000);
    wait(2);
    EXPECT_EQ(getWorldTime(), 1002);
    // The controller counts in milliseconds, getWorldTime in seconds.
    EXPECT_EQ(object("WorldController").call<std::int64_t>("getTime"), 1002000);
}

TEST_F(LocalHostTest, BuildingsFollowFromTheirRecords) {
    // A building's id is its type followed by three digits: 410000001 and 410000002 are two
    // buildings of type 410000.
    host.set("GlobalData", {{"imperialInfo", Dictionary{{"400000000", Dictionary{{"level", 18}}},
                                                        {"410000001", Dictionary{{"level", 3}}},
                                                        {"410000002", Dictionary{{"level", 9}, {"uuid", "u"}}}}}});
    const HostRef city = object("FunBuildController");
    EXPECT_EQ(city.call<int>("getMainCityLv"), 18);
    // Gives the id of the highest building of a type and not its level: level 9 beats 3. A type
    // without buildings gives 0.
    EXPECT_EQ(city.call<int>("getMaxLvBuildByType", 410000), 410000002);
    EXPECT_EQ(city.call<int>("getMaxLvBuildByType", 411000), 0);
    EXPECT_EQ(city.call<HostRef>("getFunBuildInfoByUuid", "u").get<int>("level"), 9);
    EXPECT_FALSE(city.call<HostRef>("getFunbuildForLua", 5));
    EXPECT_TRUE(city.call<bool>("isExistBuildByTypeLv", 410000, 9));
    EXPECT_FALSE(city.call<bool>("isExistBuildByTypeLv", 410000, 10));
}

TEST_F(LocalHostTest, AScreenObservesWhileItIsInTheScene) {
    const auto screen = std::make_shared<Node>();
    Lines heard;
    host.hudLayer()->addChild(screen);
    CCSafeNotificationCenter::observe(screen.get(), {kA, kB}, [&] { heard.push_back("plain"); });
    CCSafeNotificationCenter::observe(screen.get(), kC, [&](const Value& object) { heard.push_back(object.text()); });
    for (const Notification name : {kA, kB, kC}) CCSafeNotificationCenter::postNotification(name, 7);
    // Emptying the list here makes the check at the end see only what comes after the screen has
    // left.
    EXPECT_EQ(std::exchange(heard, {}), (Lines{"plain", "plain", "7"}));
    host.hudLayer()->takeChild(screen.get());
    // Posted while the screen is out of the scene; coming back must not deliver it late.
    for (const Notification name : {kA, kB, kC}) CCSafeNotificationCenter::postNotification(name);
    host.hudLayer()->addChild(screen);
    wait(0.1);
    EXPECT_TRUE(heard.empty()) << "nobody tells it afterwards";
}

TEST_F(LocalHostTest, ACoveredScreenStillHearsTheAnswersToItsOrders) {
    const auto screen = std::make_shared<PopupBaseView>(), another = std::make_shared<PopupBaseView>();
    const auto row = Node::create(), alone = Node::create();
    for (const NodePtr& each : {row, alone}) screen->addChild(each);
    PopupViewController::addPopupInView(screen);
    std::string heard;
    // Called again whenever the screen is back in view. Registering twice must not make a handler
    // run twice, so each name appears once in the results.
    const auto enter = [&] {
        CCSafeNotificationCenter::observe(screen.get(), kA, [&] { heard += "screen "; });
        CCSafeNotificationCenter::observe(row.get(), kA, [&] { heard += "row "; });
    };
    const auto hears = [&] {
        CCSafeNotificationCenter::postNotification(kA);
        // Hands over what was heard and starts the next check with an empty text.
        return std::exchange(heard, "");
    };
    enter();
    CCSafeNotificationCenter::observe(alone.get(), kA, [&] { heard += "alone "; });
    EXPECT_EQ(hears(), "screen row alone ");
    // The screen itself is still in view, so a part taken out of it goes silent at once, without
    // the delay that a covered screen gets.
    screen->takeChild(alone.get());
    EXPECT_EQ(hears(), "screen row ") << "a row left the list";

    PopupViewController::addPopupInView(another);
    // Covered for 11 seconds, the screen still hears, so that a late answer to its order reaches
    // it.
    wait(11);
    EXPECT_EQ(hears(), "screen row ");
    PopupViewController::removePopupView(another.get());
    enter();
    wait(5);
    EXPECT_EQ(hears(), "screen row ") << "in view again, it hears as long as it stays there";
    // Covered a second time. Counted from the first cover 11 seconds would be long past the limit,
    // so the time has to start anew; it runs out between 11 and 13 seconds.
    PopupViewController::addPopupInView(another);
    wait(11);
    EXPECT_EQ(hears(), "screen row ") << "the time counts from the last cover";
    wait(2);
    EXPECT_EQ(hears(), "") << "no answer takes that long";

    PopupViewController::removePopupView(another.get());
    enter();
    PopupViewController::addPopupInView(another);
    // The delay is for covered screens only: one that is closed while covered goes silent at once.
    PopupViewController::removePopupView(screen.get());
    EXPECT_EQ(hears(), "") << "closed while covered";
}

TEST_F(LocalHostTest, WhatAScreenAsksForIsNotForItsLikeBehindIt) {
    // A class of its own, since likeness goes by the class of the observer; the plain Node in the
    // first screen has no match in the second.
    class Row : public Node {};
    std::string heard;
    const auto open = [&](const std::string& name, const std::vector<NodePtr>& children) {
        const auto screen = std::make_shared<PopupBaseView>();
        for (const NodePtr& child : children) screen->addChild(child);
        PopupViewController::addPopupInView(screen);
        for (const NodePtr& child : children)
            CCSafeNotificationCenter::observe(child.get(), kA, [&heard, name] { heard += name; });
    };
    open("a", {std::make_shared<Row>(), std::make_shared<Row>(), Node::create()});
    open("b", {std::make_shared<Row>()});
    // Both rows of the first screen stay silent because the second has a row too. Its plain node
    // is heard, which gives one "a" before the "b".
    CCSafeNotificationCenter::postNotification(kA);
    EXPECT_EQ(heard, "ab") << "of the first one only what the second has nothing like";
}

TEST_F(LocalHostTest, ObserversMayEndWhileANotificationGoesRound) {
    auto first = std::make_shared<Node>(), second = std::make_shared<Node>(), third = std::make_shared<Node>();
    Lines heard;
    const auto observe = [&](const NodePtr& node, const char* name, std::function<void()> also) {
        // The name and the extra action are copied into the handler, which is called long after
        // this function has returned.
        CCSafeNotificationCenter::registerScriptObserver(
            node.get(),
            [&heard, name, also](const Value& object) {
                heard.push_back(name + object.text());
                also();
            },
            kX);
    };
    observe(first, "first", [] {});
    observe(second, "second", [] {});
    observe(third, "third", [] {});
    // Registering again replaces the handler.
    observe(first, "again", [&] {
        // One observer is destroyed and another unregistered while the round is under way. Neither
        // may be called any more, though both were registered when it began.
        second.reset();
        CCSafeNotificationCenter::unregisterScriptObserver(third.get(), kX);
    });
    CCSafeNotificationCenter::postNotification(kX, 5);
    EXPECT_EQ(heard, (Lines{"again5"}));
    EXPECT_EQ(said(), (Lines{R"({"notify":"x","object":5})"}));
}

TEST_F(LocalHostTest, TheServerAnswersLaterOrRefuses) {
    Lines replies;
    // The city fires events of its own meanwhile.
    host.features.onFireEvent = [&](std::string_view event, const Value& data, std::string_view) {
        if (event == "lua_cmd_back") replies.push_back(std::string(event) + json::write(data));
    };
    GameServer& server = host.server();
    server.handle("a", [](const Dictionary& params) { return Dictionary{{"twice", params.integer("n") * 2}}; });
    LuaController::sendCMD("a", {{"n", 2}});
    // The answer never comes within the call itself; a feature can count on finishing its own work
    // first.
    EXPECT_TRUE(replies.empty());
    wait(1);
    EXPECT_EQ(replies, (Lines{R"(lua_cmd_back{"cmd":"a","params":{"twice":4,"infoDic":{"n":2}}})"}));

    replies.clear();
    // Refuses one command only: the first of the two that follow gets the error, the second the
    // handler's answer. Both replies carry the sent parameters in infoDic.
    server.refuse("a", "115463");
    LuaController::sendCMD("a", {});
    LuaController::sendCMD("a", {{"n", 1}});
    // No handler exists for this one, so no reply comes, but the order is still told, with the
    // token masked.
    LuaController::sendCMD("unanswered", {{"accessToken", "abc"}});
    EXPECT_TRUE(replies.empty());
    wait(1);
    EXPECT_EQ(replies, (Lines{R"(lua_cmd_back{"cmd":"a","params":{"errorCode":"115463","infoDic":{}}})",
                              R"(lua_cmd_back{"cmd":"a","params":{"twice":2,"infoDic":{"n":1}}})"}));
    EXPECT_EQ(said().back(), R"({"command":"unanswered","params":{"accessToken":"***"}})");
}

TEST_F(LocalHostTest, ARewardDefinitionArrivesWhenItWasAskedFor) {
    start(true);
    EXPECT_EQ(GlobalData::getCachedRewardData(90001).size(), 3u);
    // Known to the server but not yet held: the definition stays empty until it is requested and
    // the answer has arrived.
    EXPECT_TRUE(GlobalData::getCachedRewardData(90003).empty());
    GlobalData::requestRewardData(90003);
    // Drops the lines told so far, so that the check sees only the notification of the answer.
    said();
    wait(1);
    EXPECT_EQ(GlobalData::getCachedRewardData("90003").size(), 2u);
    EXPECT_EQ(said(), (Lines{R"({"notify":"MSG_GET_REWARD_DETAIL_BACK","object":"90003"})"}));
}

TEST_F(LocalHostTest, ItStartsAgainWithoutTheFormerState) {
    start(true);
    host.set("GlobalData", {{"playerInfo.gold", 1}});
    host.setSwitches({{"a_switch", true}});
    // Starting again with the sample data brings back its 12500 gold and forgets the switch.
    // Starting without them below leaves neither gold nor item names.
    start(true);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 12500);
    EXPECT_FALSE(CCCommonUtilsForLua::isFunOpenByKey("a_switch"));
    start(false);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 0);
    EXPECT_EQ(fieldOf(200021, "name"), "");
}

/// A package's code runs only when the package is the one that the server announced.
class ContentPackageTest : public LocalHostTest {
protected:
    // Lays out a package as if it had been downloaded, with the plugin under the module's name and
    // a text file beside it. The process id in the folder's name keeps test programs that run at
    // the same time apart, and the former writable path is kept for the destructor.
    ContentPackageTest()
        : root_(std::filesystem::temp_directory_path() / ("hearthwall-packages-" + std::to_string(getpid()))) {
        before_ = files::writablePath();
        files::setWritablePath(root_.string());
        folder_ = root_ / "packages" / "harvest";
        std::filesystem::create_directories(folder_ / "art");
        std::filesystem::copy_file(plugins_ / "harvest.so", folder_ / "loadinguiPlus.so");
        files::write((folder_ / "art" / "field.txt").string(), "wheat");
    }
    ~ContentPackageTest() override {
        files::setWritablePath(before_);
        std::filesystem::remove_all(root_);
    }
    // Announces the digest of the folder as it is at this moment, so it has to be called again
    // after each intended change. The flag picks MD5 or the other kind of digest.
    void announce(bool md5) {
        object("DynamicResourceController2")
            .call("initAvatarResource", "harvest", *packageDigest(folder_.string(), md5));
    }
    static int crops() {
        // Gives -1 when the package doesn't yield the function; the harvest plugin turns 3 into 6.
        const auto count = contentPackage::function<int(int)>("harvest", "loadinguiPlus", "crops");
        return count ? count(3) : -1;
    }

    // Plugins are looked for beside the folder of the running program, two levels up from its
    // file, so tests don't depend on the working directory for them.
    const std::filesystem::path plugins_ =
        std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "plugins";
    std::filesystem::path root_, folder_;
    std::string before_;
};

TEST_F(ContentPackageTest, OnlyAVerifiedPackageIsLoaded) {
    EXPECT_EQ(crops(), -1) << "nothing was announced";
    for (const bool md5 : {true, false}) {
        announce(md5);
        EXPECT_EQ(crops(), 6);
        EXPECT_TRUE(checkModule("", "harvest.loadinguiPlus"));
    }
    // Just the text file changes and not the code, yet the whole package has to be refused,
    // because the digest covers all of the folder.
    files::write((folder_ / "art" / "field.txt").string(), "weeds");
    EXPECT_EQ(crops(), -1) << "a file was changed";
    announce(false);
    // The new announcement fits the changed folder again; what stops the package now is the
    // archive still lying beside it.
    files::write((root_ / "tmpZR_harvest.zip").string(), "half");
    EXPECT_EQ(crops(), -1) << "it is still being unpacked";
}

TEST_F(ContentPackageTest, NewerCodeTakesThePlaceOfTheOld) {
    announce(false);
    EXPECT_EQ(crops(), 6);
    // Other code under the same file name: after the new announcement the old function must be
    // gone and the new one found, so code loaded earlier may not be used on.
    std::filesystem::copy_file(plugins_ / "carnival.so", folder_ / "loadinguiPlus.so",
                               std::filesystem::copy_options::overwrite_existing);
    announce(false);
    EXPECT_EQ(crops(), -1);
    EXPECT_TRUE(contentPackage::find("harvest", "loadinguiPlus", "createLoadingUi"));
}

TEST_F(ContentPackageTest, AFolderThatIsALinkIsNoPackage) {
    announce(false);
    // The content is the same and would match the digest; it is the link in the folder's place
    // that has to be refused.
    std::filesystem::rename(folder_, root_ / "elsewhere");
    std::filesystem::create_directory_symlink(root_ / "elsewhere", folder_);
    EXPECT_FALSE(contentPackage::folder("harvest"));
    EXPECT_EQ(crops(), -1);
}

TEST_F(ContentPackageTest, ANameCannotLeadOutOfTheFolder) {
    announce(false);
    // Several of these lead back to the real folder, so a check that only asks whether the target
    // exists would accept them. The name itself has to be judged.
    for (const char* name : {"", ".", "..", "../packages/harvest", "harvest/../harvest", "/tmp", "harvest/"}) {
        EXPECT_FALSE(contentPackage::folder(name)) << name;
        EXPECT_FALSE(contentPackage::find("harvest", std::string("../harvest/") + name, "crops")) << name;
    }
    // Shows that the plain name still works, or the refusals above could have any other cause.
    EXPECT_TRUE(contentPackage::folder("harvest"));
}

}  // namespace
