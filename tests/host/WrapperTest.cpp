/*
 * Checks that the typed wrappers hand the host what it expects and read its answers rightly. Each
 * test works with fake host objects, which record their calls and can be given answers and
 * properties. One group of tests calls wrappers and compares the kinds of the recorded arguments,
 * another gives answers and reads them back through the wrappers. The rest covers observers, texts
 * and the layout of a question's button.
 */
#include "tests/FakeHost.h"

#include "CommonLib/Openers.h"
#include "client/Game.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/EquipmentController.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"
#include "host/ServerInfo.h"
#include "host/ToolController.h"
#include "host/YesNoDialog.h"

using WrapperTest = HostTest;

namespace {

/// Arguments as the journal shows them: those at the end that were left out don't count.
std::string kinds(const Values& arguments) {
    // One letter for each kind of value, picked by the kind's number, so the order has to follow
    // that of the kinds; the dash is the empty value.
    static constexpr char kLetters[] = "-tifdbDAOF";
    std::string result;
    for (const Value& value : arguments) result += kLetters[static_cast<int>(value.kind())];
    // If there are only dashes, the search gives npos, and adding 1 wraps to 0: the result is then
    // an empty text.
    return result.substr(0, result.find_last_not_of('-') + 1);
}

// Gives openFull a screen to open by name that needs no data.
const ScreenRows screens{{"PlainView", [](const Args&) { return Node::create(); }}};

}  // namespace

TEST_F(WrapperTest, ArgumentsKeepTheirPositionsAndKinds) {
    FakeObject& lua = host("LuaController");
    FakeObject& popups = host("PopupViewController");
    FakeObject& sheets = host("CCLoadSprite");
    FakeObject& notices = host("TemporaryViewNoticController");
    const NodePtr view = Node::create();

    // An empty text is an argument and shows as t, while {} is an empty value and shows as a dash.
    // The two must not be mixed up, which the next call checks.
    LuaController::flyHint("", "", "message");
    LuaController::flyHint("", {}, "message");
    LuaController::flyHint("icon", {}, {}, 3.0F, false);
    PopupViewController::addPopupView(view, false);
    PopupViewController::addPopupInView(view, true);
    PopupViewController::addPopupInView(view, {}, {}, {}, true);
    openFull("PlainView", {}, {.needLayout = false, .isHD = true});
    openFull("PlainView", {}, {.useAnimation = false});
    PopupViewController::addPopupView(nullptr);
    CCLoadSprite::doResourceByCommonIndex(101, true);
    YesNoDialog::show("text", [] {});
    YesNoDialog::show("text", {}, {.icon = "gold.png"});

    // The calls of each object stand in their order, but objects are mixed. In "t------t" the icon
    // is the eighth argument, so six empty ones have to keep its place.
    const std::pair<const FakeObject*, const char*> expected[] = {
        {&lua, "ttt"},    {&lua, "t-t"},      {&lua, "t--fb"},       {&popups, "Ob"},
        {&popups, "Ob"},  {&popups, "O---b"}, {&popups, "Ob--b"},    {&popups, "O-b"},
        {&sheets, "ibb"}, {&notices, "tF"},   {&notices, "t------t"}};
    // Counts separately for each object which of its calls comes next.
    std::map<const FakeObject*, std::size_t> next;
    for (const auto& [object, arguments] : expected) {
        // Stops before reading past the end if a wrapper made fewer calls than expected.
        ASSERT_LT(next[object], object->calls.size());
        EXPECT_EQ(kinds(object->calls[next[object]++].second), arguments);
    }
    EXPECT_EQ(popups.calls.size(), 5U) << "a missing view is no call";
}

TEST_F(WrapperTest, AnIdCrossesInTheKindThatTheHostTakes) {
    FakeObject& common = host("CCCommonUtilsForLua");
    FakeObject& tools = host("ToolController");
    FakeObject& rewards = host("RewardController");
    FakeObject& equipment = host("EquipmentController");
    // The same id once as a number and once as a text: the host has to get the same kinds both
    // times, whichever the caller holds.
    for (const ItemId& id : {ItemId(200021), ItemId("200021")}) {
        CCCommonUtilsForLua::getIcon(id);
        fieldOf(id, "name");
        ToolController::getSellItemInfoBySellId(id);
        ToolController::useTool(id);
        RewardController::getNameByType(R_GOODS, id);
        host::EquipmentController::getEquipInfoById(id);
        const std::pair<const FakeObject*, const char*> expected[] = {
            {&common, "t"}, {&common, "tt"}, {&tools, "t"}, {&tools, "i"}, {&rewards, "ii"}, {&equipment, "i"}};
        std::map<const FakeObject*, std::size_t> next;
        for (const auto& [object, arguments] : expected)
            EXPECT_EQ(kinds(object->calls[next[object]++].second), arguments);
        // The second round counts from the first call again, so those of this round have to go.
        for (FakeObject* object : {&common, &tools, &rewards, &equipment}) object->calls.clear();
    }
}

TEST_F(WrapperTest, RecordsAnswerFromObjectsAndDictionaries) {
    host("ToolController").answers["getToolInfoForLua"] = [](const Values& arguments) -> Value {
        if (arguments[0].integer() != 200021) return {};
        // One value is stored under a getter's name and one as a plain field, with a number
        // written as text; the record has to read both.
        return Dictionary{{"getCNT", 3}, {"price", "50"}};
    };
    const ToolInfo held = ToolController::getToolInfoForLua("200021");
    EXPECT_TRUE(held);
    EXPECT_EQ(held.getCNT(), 3);
    EXPECT_EQ(held.price(), 50);
    // The fake gives an empty value for other ids. The record is then false, and its fields answer
    // 0 or an empty text instead of failing.
    const ToolInfo none = ToolController::getToolInfoForLua(7);
    EXPECT_FALSE(none);
    EXPECT_EQ(none.getCNT(), 0);
    EXPECT_EQ(none.getName(), "");
}

TEST_F(WrapperTest, SharedNumbersAreReadFromNumbersAndNames) {
    // The host may give the number itself, its digits or the constant's name. An unknown name and
    // a missing value both become -1.
    const std::pair<Value, int> cases[] = {{8, SERVER_NEUTRAL_LAND},
                                           {"8", SERVER_NEUTRAL_LAND},
                                           {"SERVER_ARENA", SERVER_ARENA},
                                           {"nonsense", -1},
                                           {Value(), -1}};
    for (const auto& [value, number] : cases) {
        host("GlobalData").properties.set("serverType", value);
        EXPECT_EQ(static_cast<int>(GlobalData::serverType()), number) << value.text();
    }
}

TEST_F(WrapperTest, AnObserverThatIsGoneIsNotCalled) {
    Value handler;
    host("CCSafeNotificationCenter").answers["registerScriptObserver"] = [&](const Values& arguments) {
        // Keeps the function that the wrapper hands to the host, so that the test can call it as
        // the host would.
        handler = arguments[1];
        return Value();
    };
    std::vector<int> heard;
    auto observer = std::make_shared<Object>();
    CCSafeNotificationCenter::registerScriptObserver(
        observer.get(), [&](const Value& object) { heard.push_back(object.integer()); }, Notification{"x"});
    handler({5});
    host("CCSafeNotificationCenter").calls.clear();
    observer.reset();
    // The host still holds the function after the observer is gone, so the function itself has to
    // notice that and stay silent.
    handler({6});
    EXPECT_EQ(heard, std::vector<int>{5});
}

TEST_F(WrapperTest, AScreenIsRegisteredOnceUntilItCloses) {
    FakeObject& center = host("CCSafeNotificationCenter");
    int registered = 0;
    // Counts up for each registration and falls to 0 when one is ended; a second registration of
    // the same screen would show as 2.
    center.answers["registerScriptObserver"] = [&](const Values&) { return Value(++registered); };
    center.answers["unregisterScriptObserver"] = [&](const Values&) { return Value(registered = 0); };
    const auto scene = Node::create();
    const auto screen = std::make_shared<PopupBaseView>();
    Director::getInstance().runScene(scene);
    for (int covers = 0; covers < 2; ++covers) {
        scene->addChild(screen);
        CCSafeNotificationCenter::observe(screen.get(), Notification{"x"}, [] {});
        EXPECT_EQ(registered, 1);
        // Taking a screen out only covers it, and its registration stays for the second round.
        // Removing it, as below, closes it and ends the registration.
        scene->takeChild(screen.get());
        EXPECT_EQ(registered, 1) << "covered";
    }
    scene->addChild(screen);
    scene->removeChild(screen.get());
    EXPECT_EQ(registered, 0) << "closed";
    Director::getInstance().runScene(nullptr);
}

TEST(SplitTest, KeepsEveryPiece) {
    // Empty pieces at the end and between delimiters are kept, an empty text gives one empty
    // piece, and the dot is a plain character and not a pattern.
    const std::tuple<const char*, const char*, std::vector<std::string>> cases[] = {
        {"201070;", ";", {"201070", ""}}, {"", ";", {""}}, {"a||b", "|", {"a", "", "b"}}, {"1.2", ".", {"1", "2"}}};
    for (const auto& [text, delimiter, pieces] : cases)
        EXPECT_EQ(CCCommonUtilsForLua::splitString(text, delimiter), pieces);
}

TEST_F(WrapperTest, CaptionsStandInForTextsThatTheHostLacks) {
    findData();
    // This host knows one text and answers the others with an empty one, which is what makes the
    // caption step in.
    host("LuaController").answers["getLang"] = [](const Values& id) {
        return id[0].text() == "well" ? id[0] : Value("");
    };
    EXPECT_EQ(LuaController::getLang("consent_refuse", {}), "I refuse");
    EXPECT_EQ(LuaController::getLang("well", {}), "well");
}

TEST_F(WrapperTest, AQuestionsButtonHoldsItsWordAboveThePrice) {
    const auto question = std::make_shared<FakeObject>();
    const auto word = Label::create("", 20);
    const NodePtr price = Node::create(), coin = Node::create(), button = Node::create();
    // Hidden at first, so the check below shows that the call makes the word visible.
    word->setVisible(false);
    button->setContentSize(200, 80);
    button->setPosition(100, 50);
    question->properties = {{"m_btnText", word}, {"m_goldNum", price}, {"m_goldIcon", coin}, {"m_btnOk", button}};
    YesNoDialog(Value(question)).showPriceOnYesButton("Pay");
    EXPECT_TRUE(word->isVisible());
    EXPECT_EQ(word->getString(), "Pay");
    EXPECT_GT(word->getPositionY(), price->getPositionY());
    EXPECT_LT(coin->getPositionX(), price->getPositionX());
}
