// The widgets of the screen editor, and the loading screens.
#include "CommonLib/HostFunctions.h"
#include "CommonLib/global_func.h"
#include "Editor/EditorButton.h"
#include "engine/Director.h"
#include "engine/Sprite.h"
#include "game/loading/actMainPluaStatic.h"
#include "tests/FakeHost.h"

namespace {

// Buttons and layers become children of one parent, because a button names its target and the
// handlers have to find it by that name.
class EditorWidgetTest : public testing::Test {
protected:
    std::shared_ptr<EditorButton> button(const char* name, const char* target, int group) {
        const auto made = std::make_shared<EditorButton>();
        made->setName(name);
        made->targetName = target;
        made->checkGroup = group;
        parent->addChild(made);
        return made;
    }
    std::shared_ptr<Layer> layer(const char* name) {
        const auto made = Layer::create();
        made->setName(name);
        parent->addChild(made);
        return made;
    }

    NodePtr parent = Node::create();
};

TEST_F(EditorWidgetTest, ATabShowsItsLayerAndHidesThoseOfItsGroup) {
    const auto a = button("a", "pageA", 1);
    const auto pageA = layer("pageA");
    const auto b = button("b", "pageB", 1);
    const auto pageB = layer("pageB");
    // This button shares both group and page with the first. Hiding the pages of all other tabs in
    // the group would therefore hide the page just opened.
    const auto sharing = button("c", "pageA", 1);
    const auto stranger = button("d", "pageD", 2);
    const auto pageD = layer("pageD");
    // Only the page of the same group disappears. The one in group 2 stays visible.
    global_tabButtonPress(b.get());
    EXPECT_FALSE(pageA->isVisible());
    EXPECT_TRUE(pageB->isVisible() && pageD->isVisible());
    global_tabButtonPress(a.get());
    // Another tab of the group leads to the same page, which stays.
    EXPECT_TRUE(pageA->isVisible());
    EXPECT_FALSE(pageB->isVisible());
    // The pressed tab is disabled to mark it as current, and the others of its group are enabled.
    EXPECT_FALSE(a->isEnabled());
    EXPECT_TRUE(b->isEnabled() && sharing->isEnabled() && stranger->isEnabled());
    // Hidden by hand to show that pressing the current tab again does nothing: the page stays
    // hidden.
    pageA->setVisible(false);
    global_tabButtonPress(a.get());
    EXPECT_FALSE(pageA->isVisible());
}

TEST_F(EditorWidgetTest, AMenuOpensWhereThereIsRoom) {
    // A sibling that is not the target, so taking just any layer would fail.
    layer("other");
    const auto box = button("box", "menu", 0);
    box->setContentSize(100, 30);
    const auto menu = layer("menu");
    menu->setVisible(false);
    global_comboboxAddItem(box.get(), "one");
    global_comboboxAddItem(box.get(), "two");
    struct Case {
        float y;
        float menu;
        float first;
        float second;
    };
    // Two entries 30 high need 60. At 200 the menu opens downwards to 140 with the first entry on
    // top. At 59 there is no room below, so it opens upwards at 59 + 30 = 89, the first entry
    // lowest and next to the box. At 60 it just fits.
    for (const Case& c : {Case{200, 140, 30, 0}, Case{59, 89, 0, 30}, Case{60, 0, 30, 0}}) {
        box->setPosition(10, c.y);
        // A press on an open menu closes it, so each round has to begin with a closed one.
        menu->setVisible(false);
        global_comboboxPress(box.get());
        EXPECT_TRUE(menu->isVisible());
        EXPECT_EQ(menu->getPositionY(), c.menu);
        EXPECT_EQ(menu->getChildren()[0]->getPositionY(), c.first);
        EXPECT_EQ(menu->getChildren()[1]->getPositionY(), c.second);
        EXPECT_EQ(menu->getContentSize().width, 100);
    }
    // The last round left the menu open, so this press closes it.
    global_comboboxPress(box.get());
    EXPECT_FALSE(menu->isVisible());
}

TEST_F(EditorWidgetTest, ACheckBoxTogglesAndARadioButtonIsTheOnlyOne) {
    const auto a = button("a", "", 1);
    const auto b = button("b", "", 1);
    global_checkBoxPress(a.get());
    EXPECT_TRUE(a->isSelected() && a->isHighlighted());
    global_checkBoxPress(a.get());
    EXPECT_FALSE(a->isSelected() || a->isHighlighted());
    // Radio buttons mark the chosen one by disabling it. Choosing the second enables the first
    // again, as they share a group.
    global_radioButtonPress(a.get());
    global_radioButtonPress(b.get());
    EXPECT_TRUE(a->isEnabled());
    EXPECT_FALSE(b->isEnabled());
    // A missing button has to be tolerated without a crash.
    global_tabButtonPress(nullptr);
}

TEST_F(EditorWidgetTest, TheHostReachesTheHandlersByName) {
    const auto a = button("a", "", 1);
    // The additional argument does not keep the handler from being found and run.
    callHostFunction("global_checkBoxPress", {Value(a), 32});
    EXPECT_TRUE(a->isSelected());
    callHostFunction("global_radioButtonPress", {Value(a)});
    EXPECT_FALSE(a->isEnabled());
    EXPECT_EQ(callHostFunction("isCurrentViewIsSpecified", {"QuestMainView"}), Value(false));
    // An unknown player is answered with side "-1" and not with an empty result.
    EXPECT_EQ(callHostFunction("getArenaInfo", {Dictionary{{"uid", "nobody"}}}).dictionary().text("side"), "-1");
    // Handlers with a name of their own.
    for (const char* name : {"openChapterAni", "onOpenReportNickName", "getIconNameByLevel", "openAllStoreView"})
        EXPECT_TRUE(isHostFunction(name)) << name;
}

// Needs the fake host objects, since the pictures and particles of these screens come from the
// host.
class LoadingScreenTest : public HostTest {};

TEST_F(LoadingScreenTest, EachCivilizationHasItsOwn) {
    host("CCLoadSprite").answers["createSprite"] = [](const Values&) {
        // A fixed size of 400 by 1000 makes the positions checked below predictable.
        const auto picture = Sprite::create("loading.png");
        picture->setContentSize(400, 1000);
        return Value(picture);
    };
    std::vector<std::string> effects;
    host("ParticleController").answers["createParticle"] = [&](const Values& arguments) {
        effects.push_back(arguments[0].text());
        return Value(Node::create());
    };
    Director::getInstance().setWinSize({1280, 2000});
    const NodePtr parent = Node::create();
    // Types 5 and -1 have no screen of their own and fall back to that of type 0.
    const std::pair<int, const char*> cases[] = {
        {0, "zhongshiji1"}, {5, "zhongshiji1"}, {-1, "zhongshiji1"}, {1, "weijing1"}, {2, "riben1"}};
    for (const auto& [type, effect] : cases) {
        effects.clear();
        EXPECT_TRUE(createStaticLoadingUi(parent.get(), type));
        EXPECT_EQ(effects.front(), effect);
    }
    // A picture narrower than the window keeps to its left edge, 8.5 points of it beyond.
    const Node& screen = *parent->getChildren().front();
    // 8.5 points at a scale of 2 give -17.
    EXPECT_FLOAT_EQ(screen.getChildren()[0]->getBoundingBox().x, -17);
    EXPECT_FLOAT_EQ(screen.getChildren()[1]->getScale(), 2);
    // A name that leads out of its folder and a name that does not exist both give false.
    EXPECT_FALSE(createDynamicLoadingUi(parent.get(), "../x"));
    EXPECT_FALSE(createDynamicLoadingUi(parent.get(), "missing"));
    // The director is shared, so the changed window size must not reach other tests.
    Director::getInstance().setWinSize({640, 1136});
}

}  // namespace
