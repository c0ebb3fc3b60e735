/*
 * Writes small XML layouts into a temporary folder and checks what is made of them: places and
 * sizes, elements, layouts within layouts, timelines and error messages. Tests reach the code in
 * two ways: loadLayout() builds a node tree from a name, while layout::Library reads the files and
 * reports their mistakes. The data path, the log listener and the Director are shared by the whole
 * program, so the fixture sets or resets them around each test. Timelines are played by making the
 * loaded root the running scene and stepping the Director by hand.
 */
#include "engine/Layout.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/AnimationManager.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "engine/Log.h"
#include "engine/ScrollView.h"

namespace {

namespace fs = std::filesystem;

/// Layout files of the test's own.
class LayoutTest : public ::testing::Test {
protected:
    // The folder comes first because write() doesn't create it. What was loaded earlier is
    // forgotten since tests reuse names such as Page, and a remembered layout would hide the new
    // text.
    void SetUp() override {
        fs::create_directories(folder / "layouts");
        files::setDataPath(folder.string());
        forgetLayouts();
    }
    // A listener set by a test refers to that test's local variables, so it is taken away here
    // before more is logged.
    void TearDown() override {
        Director::getInstance().runScene(nullptr);
        logging::setListener(nullptr);
        files::setDataPath(before);
        forgetLayouts();
        fs::remove_all(folder);
    }
    // The name may lead into a subfolder, as in "shared/Cell", which has to exist already: a
    // stream that can't open its file drops the text silently. The stream closes at the end of the
    // statement, so the text can be read right after.
    void write(const std::string& name, const std::string& text) {
        std::ofstream(folder / "layouts" / (name + ".xml")) << text;
    }
    // Gives the messages without the path in front, which differs from run to run: cutting up to
    // the end of "Tried.xml", nine letters long, leaves ":2: error: ...". Just the first mention
    // is cut, so a second path later in the message stays.
    std::vector<std::string> errorsOf(const std::string& text) {
        write("Tried", text);
        auto errors = layout::Library(folder / "layouts").read("Tried").errors;
        for (std::string& error : errors) error.erase(0, error.find("Tried.xml") + 9);
        return errors;
    }
    // The name must be in the layout. A node of another class makes the cast throw std::bad_cast,
    // which fails the test, so each use checks the element's class as well. The reference points
    // into the loaded tree and is good as long as that lives.
    template <class T>
    T& member(const LoadedLayout& loaded, std::string_view name) {
        return dynamic_cast<T&>(*loaded.root->findByName(name));
    }

    // Read while the fixture is constructed, before SetUp changes the path, so that TearDown can
    // put it back.
    const std::string before = files::dataPath();
    const fs::path folder = fs::temp_directory_path() / ("layouts" + std::to_string(::getpid()));
};

TEST_F(LayoutTest, LaysOutAgainstTheGivenArea) {
    write("Page", R"(<layout>
        <panel id="m_top" at="10,100%-60" size="100%-20x50">
            <label id="m_title" at="center" string="Title" font="30"/>
        </panel>
        <fill id="m_rest" color="#11223380"/>
    </layout>)");
    // Percentages count from the parent's size and the rest is added to them. Without an area the
    // window's 640x1136 is used: 100%-60 of the height is 1076 and 100%-20 of the width is 620. In
    // 600x400 the same text gives 340 and 580.
    struct {
        std::optional<Size> area;
        Size root;
        Vec2 top;
        Size topSize;
    } const cases[] = {
        {{}, {640, 1136}, {10, 1076}, {620, 50}},
        {Size{600, 400}, {600, 400}, {10, 340}, {580, 50}},
    };
    for (const auto& c : cases) {
        // The folder and the ending of the name don't count: this finds layouts/Page.xml.
        const LoadedLayout loaded = loadLayout("ccbi/Page.ccbi", c.area);
        ASSERT_TRUE(loaded);
        EXPECT_EQ(loaded.root->getContentSize(), c.root);
        EXPECT_EQ(member<Node>(loaded, "m_top").getPosition(), c.top);
        EXPECT_EQ(member<Node>(loaded, "m_top").getContentSize(), c.topSize);
        EXPECT_EQ(member<Label>(loaded, "m_title").getPosition(), (Vec2{c.topSize.width / 2, 25}));
        EXPECT_EQ(member<Label>(loaded, "m_title").getString(), "Title");
        EXPECT_EQ(member<Node>(loaded, "m_rest").getColor(), (Color3{0x11, 0x22, 0x33}));
        // The fourth pair of digits in #11223380 becomes the opacity, not a part of the colour.
        EXPECT_EQ(member<Node>(loaded, "m_rest").getOpacity(), 0x80);
    }
}

TEST_F(LayoutTest, TabletsHaveMeasuresOfTheirOwn) {
    // Measures behind the bar hold for tablets and are divided by 2.4 there: 1500x240 becomes
    // 625x100, x is 48 / 2.4 = 20 and y is (240 - 24) / 2.4 = 90. The panel's size has no second
    // measure and stays 40x30 on both.
    write("Row", R"(<layout size="600x100|1500x240"><panel id="m_part" at="10,5|48,100%-24" size="40x30"/></layout>)");
    // The layout may name its own divisor: with 2 in place of 2.4, 1500x240 becomes 750x120.
    write("Twice", R"(<layout tablet="2" size="600x100|1500x240"/>)");
    const Size phone = Director::getInstance().getWinSize();
    EXPECT_EQ(loadLayout("Row").root->getContentSize(), (Size{600, 100}));
    Director::getInstance().setWinSize({1536, 2048});
    const LoadedLayout row = loadLayout("Row"), twice = loadLayout("Twice");
    // The Director outlives this test, so the window gets its old size back before the results are
    // looked at.
    Director::getInstance().setWinSize(phone);
    EXPECT_FLOAT_EQ(row.root->getContentSize().width, 625);
    EXPECT_FLOAT_EQ(row.root->getContentSize().height, 100);
    EXPECT_FLOAT_EQ(member<Node>(row, "m_part").getPosition().x, 20);
    EXPECT_FLOAT_EQ(member<Node>(row, "m_part").getPosition().y, 90);
    EXPECT_EQ(member<Node>(row, "m_part").getContentSize(), (Size{40, 30}));
    EXPECT_EQ(twice.root->getContentSize(), (Size{750, 120}));
}

TEST_F(LayoutTest, MakesEveryKindOfElement) {
    // The pictures and the model named here aren't in the test's folder, and the layout has to
    // load all the same. The label inside the scroll view isn't a child of the root, which leaves
    // 14.
    write("All", R"(<layout size="600x900">
        <layer/><sprite frame="a_icon.png" flip="yes"/><frame size="100x50" insets="8"/>
        <bar frame="a_bar.png" size="200x20" value="40"/><rich string="[color=ff0000]x[/color]" size="200x50"/>
        <marquee string="news" size="200x30"/>
        <slider id="m_slider" size="200x30" min="2" max="8" value="5" step="1"/>
        <edit id="m_edit" size="200x40" hintString="name" limit="12" input="number"/>
        <button id="m_button" string="Go" enabled="no" z="3" tag="7" opacity="100" rotation="90" scale="2,0.5"/>
        <scroll id="m_scroll" size="300x200" content="100%x500"><label id="m_low" at="50%,0" string="low"/></scroll>
        <table id="m_table" size="300x200" direction="horizontal"/>
        <particle/><spine/><model model="dragon.c3b" action="idle"/>
    </layout>)");
    const LoadedLayout loaded = loadLayout("All");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(loaded.root->getChildren().size(), 14u);
    EXPECT_EQ(member<Slider>(loaded, "m_slider").getValue(), 5);
    EXPECT_EQ(member<EditBox>(loaded, "m_edit").getPlaceHolder(), "name");
    const Button& button = member<Button>(loaded, "m_button");
    EXPECT_EQ(button.getTitle(), "Go");
    EXPECT_FALSE(button.isEnabled());
    EXPECT_EQ(button.getZOrder(), 3);
    EXPECT_EQ(loaded.root->getChildByTag(7), &button);
    EXPECT_EQ(button.getScaleY(), 0.5f);
    const ScrollView& scroll = member<ScrollView>(loaded, "m_scroll");
    // The content is 100% of the view's 300 wide and 500 high. Showing its top in a view 200 high
    // takes an offset of 200 - 500 = -300. The label's 50% counts from the content's width, which
    // gives 150.
    EXPECT_EQ(scroll.getScrollSize(), (Size{300, 500}));
    EXPECT_EQ(scroll.getContentOffset(), (Vec2{0, -300})) << "a scroll view starts at the top";
    EXPECT_EQ(member<Label>(loaded, "m_low").getPosition(), (Vec2{150, 0}));
    EXPECT_EQ(member<TableView>(loaded, "m_table").getDirection(), Direction::Horizontal);
}

TEST_F(LayoutTest, PutsSubLayoutsIn) {
    // Braces mark values that the using layout may give, with a default behind the equals sign.
    // Nobody gives {font} and it has no default, which must not keep the layout from loading.
    write("Box", R"(<layout size="300x200">
        <label id="m_name" string="{title=untitled}" font="{font}"/>
        <button id="m_ok" click="{ok=onOk}"/>
        <panel size="200x100" slot="yes"/>
    </layout>)");
    // The suffix keeps the members of two boxes apart, so m_name of the second becomes m_name2.
    // The sprite belongs to Page and keeps its name, but lands in the panel marked as slot, hence
    // the parent of 200x100.
    write("Page", R"(<layout>
        <Box id="m_first" at="20,30" title="One" ok="onFirst"/>
        <Box size="400x200" suffix="2"><sprite id="m_inside"/></Box>
    </layout>)");
    const LoadedLayout loaded = loadLayout("Page");
    ASSERT_TRUE(loaded);
    EXPECT_EQ(member<Label>(loaded, "m_name").getString(), "One");
    EXPECT_EQ(member<Label>(loaded, "m_name2").getString(), "untitled");
    EXPECT_EQ(member<Node>(loaded, "m_first").getPosition(), (Vec2{20, 30}));
    EXPECT_EQ(member<Node>(loaded, "m_ok2").getParent()->getContentSize(), (Size{400, 200}));
    EXPECT_EQ(member<Node>(loaded, "m_inside").getParent()->getContentSize(), (Size{200, 100}));
    // The first box replaces onOk by onFirst; onOk is in the list because the second box falls
    // back to the default.
    EXPECT_EQ(loaded.document->functions, (std::vector<std::string_view>{"onFirst", "onOk"}));
}

TEST_F(LayoutTest, PlaysTimelines) {
    // Keys are written time:value. Before its first key a value stands still, so the opacity is 0
    // from the start although that key is at 0.5.
    write("Moving", R"(<layout size="100x100">
        <panel id="m_box" size="10x10"/>
        <timeline name="open">
            <animate member="m_box" at="0:0,0 1:100%,50" opacity="0.5:0 1:200"/>
            <call at="0.5" function="onHalf"/>
        </timeline>
        <timeline name="turn" loop="yes" seconds="0.5"><animate member="m_box" rotation="0:0 0.5:90"/></timeline>
    </layout>)");
    const LoadedLayout loaded = loadLayout("Moving");
    ASSERT_TRUE(loaded);
    Node& box = member<Node>(loaded, "m_box");
    AnimationManager& animations = *loaded.animations.front();
    int halves = 0, ends = 0;
    animations.setCallFunction("onHalf", false, [&] { ++halves; });
    animations.setAnimationCompletedCallback([&] { ++ends; });
    Director& director = Director::getInstance();
    director.runScene(loaded.root);

    EXPECT_FALSE(animations.runAnimationsForSequenceNamed("close"));
    EXPECT_TRUE(animations.runAnimationsForSequenceNamed("open"));
    EXPECT_EQ(box.getOpacity(), 0) << "the first frame shows at once";
    director.step(0.25f);
    EXPECT_EQ(box.getPosition(), (Vec2{25, 12.5f}));
    EXPECT_EQ(halves, 0);
    // At 0.75 seconds the opacity is halfway from its key at 0.5 to the one at 1, so 100 of 200,
    // and the call at 0.5 has been passed once.
    director.step(0.5f);
    EXPECT_EQ(box.getOpacity(), 100);
    EXPECT_EQ(halves, 1);
    EXPECT_EQ(ends, 0);
    // This step goes far past the end: the box must stop at its last key, and the end is told
    // once.
    director.step(1);
    EXPECT_EQ(box.getPosition(), (Vec2{100, 50}));
    EXPECT_EQ(ends, 1);

    animations.runAnimationsForSequenceNamed("turn");
    // A round takes 0.5 seconds, so one has ended and the remaining 0.25 count for the next: half
    // of 90 degrees is 45.
    director.step(0.75f);
    EXPECT_EQ(ends, 2) << "told at each round";
    director.step(0);
    EXPECT_EQ(box.getRotation(), 45);
    animations.stop();
    director.step(1);
    EXPECT_EQ(box.getRotation(), 45);
}

TEST_F(LayoutTest, NamesFileAndLineOfEachMistake) {
    struct {
        const char* layout;
        const char* error;
    } const cases[] = {
        {"<layout>\n<panel>\n</layout>", ":3: error: Start-end tags mismatch"},
        {"<layout>\n<lable/></layout>", ":2: error: there is no element and no layout lable"},
        {"<layout>\n<label fnt=\"3\"/></layout>", ":2: error: unknown attribute fnt"},
        {"<layout>\n<panel font=\"3\"/></layout>", ":2: error: <panel> has no attribute font"},
        {"<layout>\n<panel\n at=\"3\"/></layout>", ":3: error: at=\"3\" is not center or a point such as 40,50%-10"},
        {"<layout><panel size=\"3,4\"/></layout>", ":1: error: size=\"3,4\" is not a size such as 100%-40x300"},
        {"<layout><panel size=\"nanx4\"/></layout>", ":1: error: size=\"nanx4\" is not a size such as 100%-40x300"},
        {"<layout><label color=\"red\"/></layout>",
         ":1: error: color=\"red\" is not a colour such as muted, #ffcc00 or #00000080"},
        {"<layout><label align=\"middle\"/></layout>", ":1: error: align=\"middle\" is not left center right"},
        {"<layout><panel id=\"m a\"/></layout>", ":1: error: id=\"m a\" is not a name of letters, digits and _"},
        {"<layout><panel id=\"owner\"/></layout>", ":1: error: the name owner belongs to the binding itself"},
        {"<layout><button hide=\"m_x\"/></layout>", ":1: error: there is no member m_x"},
        {"<layout>\n<Tried/></layout>", ":2: error: the layout Tried holds itself"},
        {"<layout><fill><panel/></fill></layout>", ":1: error: <fill> holds no other elements"},
        {"<layout><table cell=\"Row\"/></layout>", ":1: error: there is no layout Row"},
        {"<layout>words</layout>", ":1: error: text between elements"},
        {"<layout sheets=\"1 a\"/>", ":1: error: sheets=\"1 a\" is not a list of numbers"},
        {"<screen/>", ":1: error: a layout file holds one <layout> element"},
        {"<layout><timeline name=\"a\">\n<animate member=\"m_x\" at=\"0:1,1\"/></timeline></layout>",
         ":2: error: there is no member m_x to animate"},
        {"<layout><panel id=\"m_x\"/><timeline name=\"a\"><animate member=\"m_x\" scale=\"1:1 "
         "0:2\"/></timeline></layout>",
         ":1: error: scale=\"1:1 0:2\" is not a list of time:value"},
    };
    for (const auto& c : cases) EXPECT_EQ(errorsOf(c.layout), std::vector<std::string>{c.error}) << c.layout;

    const auto twice = errorsOf("<layout><panel id=\"m_x\"/>\n<panel id=\"m_x\"/></layout>");
    ASSERT_EQ(twice.size(), 1u);
    EXPECT_EQ(twice[0].find(":2: error: the member m_x stands twice, first at "), 0u);
    EXPECT_TRUE(twice[0].ends_with("Tried.xml:1"));

    write("Inner", "<layout><label font=\"{font}\"/></layout>");
    // The value fails where Inner uses it, but the message names the line in Tried that gave it.
    EXPECT_EQ(errorsOf("<layout>\n<Inner font=\"big\"/></layout>"),
              std::vector<std::string>{":2: error: font=\"big\" is not a number"});

    fs::create_directories(folder / "layouts/other");
    write("other/Tried", "<layout/>");
    EXPECT_EQ(layout::Library(folder / "layouts").errors().size(), 1u) << "two layouts of one name";
}

// By name, arena comes before shared and tavern after it, so the result can't hang on sorted order
// either.
TEST_F(LayoutTest, ALayoutBesideItsScreenWinsOverASharedOne) {
    // Whichever is found first.
    for (const char* own : {"arena", "tavern"}) {
        fs::create_directories(folder / "layouts/shared");
        fs::create_directories(folder / "layouts" / own);
        write("shared/Cell", "<layout/>");
        write(std::string(own) + "/Cell", "<layout/>");
        const layout::Library library(folder / "layouts");
        EXPECT_TRUE(library.errors().empty());
        EXPECT_EQ(library.files().at("Cell"), (folder / "layouts" / own / "Cell.xml").generic_string());
        // Otherwise the next round would have two Cells outside shared.
        fs::remove_all(folder / "layouts" / own);
    }
}

TEST_F(LayoutTest, GivesNothingForAMissingOrBrokenFile) {
    std::vector<std::string> lines;
    logging::setListener([&](std::string_view line) { lines.emplace_back(line); });
    write("Broken", "<layout>\n<panel size=\"wide\"/></layout>");
    EXPECT_FALSE(loadLayout("Broken"));
    // The second try gives nothing again but must not log again, so two lines remain for three
    // calls.
    EXPECT_FALSE(loadLayout("Broken"));
    EXPECT_FALSE(loadLayout("Missing"));
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_NE(lines[0].find("Broken.xml:2: error: size"), std::string::npos);
    EXPECT_NE(lines[1].find("Missing"), std::string::npos);
}

TEST_F(LayoutTest, RefusesFilesThatWouldBreakTheReader) {
    std::string deep;
    for (int i = 0; i < 50000; ++i) deep += "<panel>";
    // Each panel is closed, which leaves the depth as the one thing to complain about. A reader
    // that calls itself for each level could run out of stack here.
    for (int i = 0; i < 50000; ++i) deep += "</panel>";
    EXPECT_EQ(errorsOf("<layout>" + deep + "</layout>"),
              std::vector<std::string>{":1: error: elements are nested too deeply"});

    // Two bytes a letter, with a mistake behind what the same text would fill in one.
    std::string wide = "\xff\xfe";
    for (const char letter : std::string("<layout><label id=\"a\" nothing=\"1\"/><label id=\"a\"/></layout>"))
        wide += {letter, '\0'};
    EXPECT_EQ(errorsOf(wide).size(), 1u);
}

}  // namespace
