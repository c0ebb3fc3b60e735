/*
 * Runs the whole game against the local host and looks at the icons around the main screen. The
 * fixture logs in and waits until the layer of icons is there; the tests then change host data,
 * switches or the scene, let game time pass or send a notification, and check what is visible.
 * Host, Director and stored values are shared, so the fixture stops the host and resets its
 * features and the window size afterwards.
 */
#include <gtest/gtest.h>

#include "CommonLib/Config.h"
#include "CommonLib/Screens.h"
#include "client/Game.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "engine/Label.h"
#include "game/Arena/ArenaIcon.h"
#include "game/CommonPopup/UiCompoentLuaLayer.h"
#include "game/UIComponent/ActivityPageListIcon.h"
#include "game/UIComponent/GoldActivityBoxIcon.h"
#include "game/UIComponent/TalentPointTip.h"
#include "game/blog/NewsIcon.h"
#include "game/hero/HeroRouletteIcon.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/SceneId.h"
#include "local/Journal.h"
#include "local/LocalHost.h"
#include "local/Notifications.h"

namespace {

// Counts the node itself and everything below it, so a node without children gives 1.
std::size_t countNodes(const Node& node) {
    std::size_t count = 1;
    for (const NodePtr& child : node.getChildren()) count += countNodes(*child);
    return count;
}

class HudTest : public testing::Test {
protected:
    HudTest() {
        files::setDataPath("data");
        Game::getInstance().start({}, true);
        Game::getInstance().wait(1.5);
    }
    // A test may have switched to a tablet, which changes the window. The next one expects the
    // phone's size again.
    ~HudTest() override {
        host.stop();
        host.features = {};
        Director::getInstance().setWinSize({640, 1136});
    }

    Node* find(std::string_view name) const { return host.hudLayer()->findByName(name); }
    // An icon that does not exist counts as not shown.
    bool isShown(std::string_view name) const { return find(name) && find(name)->isShown(); }
    // Asks the main screen anew on every call, since a login replaces the layer. Null if there is
    // none.
    static std::shared_ptr<UiCompoentLuaLayer> layer() {
        return std::dynamic_pointer_cast<UiCompoentLuaLayer>(mainScreen().getCompoentLayer());
    }
    static void notify(std::string_view name, const Value& object = {}) {
        CCSafeNotificationCenter::postNotification(Notification::fromOutside(name), object);
    }

    LocalHost& host = LocalHost::getInstance();
};

// What a login could leave behind. Equality compares all four numbers, so a leak in one is not
// hidden by the others.
struct Counts {
    std::size_t nodes, ticking, observers;
    int timers;
    bool operator==(const Counts&) const = default;
};

// googletest finds this by its name and prints it when two Counts differ; it has to stay in the
// namespace of the type.
void PrintTo(const Counts& counts, std::ostream* out) {
    *out << counts.nodes << " nodes, " << counts.ticking << " ticking, " << counts.observers << " observers, "
         << counts.timers << " timers";
}

Counts countAll() {
    LocalHost& host = LocalHost::getInstance();
    const auto center = std::dynamic_pointer_cast<Notifications>(host.object("CCSafeNotificationCenter"));
    const Director& director = Director::getInstance();
    return {countNodes(*director.getScene()), director.tickingCount(), center->count(),
            Director::getInstance().scheduler().count()};
}

}  // namespace

TEST_F(HudTest, AHundredLoginsLeaveNothingBehind) {
    const auto logInAgain = [] {
        Game::getInstance().logInAgain();
        Game::getInstance().wait(1.5);
    };
    logInAgain();
    // Taken after one repeated login, not after the first start, so that both sides of the
    // comparison have gone through the same steps and the same wait.
    const Counts first = countAll();
    for (int i = 0; i < 100; ++i) logInAgain();
    EXPECT_EQ(countAll(), first);
}

// A purge makes the main screen forget its layer, but the layer itself stays in the scene until
// the next login puts a new one in its place.
TEST_F(HudTest, APurgeForgetsTheLayerAndTheNextOneTakesItsPlace) {
    // Holding the old layer also keeps its address from being used again, so the comparison at the
    // end is reliable.
    const auto old = mainScreen().getCompoentLayer();
    host.fireEvent("purge_controller");
    EXPECT_FALSE(mainScreen().getCompoentLayer());
    EXPECT_FALSE(mainScreen().checkHasInitData());
    EXPECT_TRUE(old->isRunning());
    Game::getInstance().logInAgain();
    EXPECT_FALSE(old->isRunning());
    ASSERT_TRUE(mainScreen().getCompoentLayer());
    EXPECT_NE(mainScreen().getCompoentLayer(), old);
}

// Goes through phone and tablet, each in both scenes. From one setting to the next either the
// device or the scene changes, never both, so the entries have to move on each kind of change.
TEST_F(HudTest, EntriesNeverShareAPlace) {
    constexpr const char* kNames[] = {"m_rechargeNode",      "m_activityCarnivalNode", "m_activityPanelNode",
                                      "m_randomNode",        "WelfareIntegrateIcon",   "m_luckyDayNode",
                                      "m_subscribeNode",     "m_kingCompensateNode",   "m_mergeServerNode",
                                      "m_17_wkNode",         "m_NeutralNode",          "m_chapterNode",
                                      "m_timeLimitBuffNode", "m_newKingdomWarNode",    "m_monsterProNode"};
    const std::pair<bool, int> settings[] = {
        {false, SCENE_ID_MAIN}, {false, SCENE_ID_WORLD}, {true, SCENE_ID_WORLD}, {true, SCENE_ID_MAIN}};
    // Marches push the progress bar aside, right up to the frames of the entries.
    HostRef::named("WorldController").set("m_marchInfo", Dictionary());
    for (const auto& [isTablet, scene] : settings) {
        Game::getInstance().setDevice({{"tablet", isTablet}});
        // Read after the device is set, because the window depends on it.
        const Size window = Director::getInstance().getWinSize();
        HostRef::named("SceneController").call("gotoScene", scene);
        Game::getInstance().wait(1.5);
        std::vector<std::pair<std::string, Rect>> places;
        for (const char* name : kNames) {
            if (!isShown(name)) continue;
            const Size size = find(name)->getContentSize();
            // The entry's rectangle in the window, with the position and scale of all its parents.
            const Rect area = find(name)->nodeToWorld().bounds({0, 0, size.width, size.height});
            EXPECT_TRUE(area.x >= 0 && area.y >= 0 && area.x + area.width <= window.width &&
                        area.y + area.height <= window.height)
                << name;
            for (const auto& [other, place] : places) {
                // Apart if one lies wholly to the left, right, above or below the other. Touching
                // edges are allowed: one from 0 to 90 and one starting at 90 do not overlap.
                const bool apart = area.x + area.width <= place.x || place.x + place.width <= area.x ||
                                   area.y + area.height <= place.y || place.y + place.height <= area.y;
                EXPECT_TRUE(apart) << name << " and " << other << " in scene " << scene
                                   << (isTablet ? " on a tablet" : "");
            }
            // Added after its own comparison, so an entry is not compared with itself and each
            // pair is looked at once.
            places.emplace_back(name, area);
        }
        // Hidden entries are skipped above; without this, a screen with none would pass.
        EXPECT_GE(places.size(), scene == SCENE_ID_MAIN ? 11u : 7u);
    }
}

TEST_F(HudTest, NewsArenaAndRouletteShowOnceTheyAreMade) {
    host.setSwitches({{"kingdom_news_ui", true}, {"blog", true}, {"fight_arena", true}, {"hero_roulette", true}});
    // Has to follow setSwitches(), as the nodes reset below depend on the switches just set.
    functionOpenKeyInit();
    StoredValues::shared().remove("blogPreTime");
    resetBlogNode();
    resetArenaNode();
    resetHeroRouletteNode();
    const auto icon = [](std::string_view name) { return dynamic_cast<HudIcon*>(layer()->findByName(name)); };
    HudIcon *const news = icon("m_blogNode"), *const arena = icon("m_arenaNode"),
                   *const roulette = icon("m_heroRouletteNode");
    // Made but still hidden; the icon appears as time passes.
    EXPECT_FALSE(news->isVisible());
    Game::getInstance().wait(1);
    EXPECT_TRUE(news->isVisible());
    news->touchEvent();
    EXPECT_FALSE(news->isVisible());
    Game::getInstance().wait(1);
    EXPECT_FALSE(arena->isVisible());
    host.set("GlobalData", {{"serverType", "SERVER_ARENA"}});
    // The new server type alone does not show the icon; the change of scene makes it look again.
    arena->onSceneChanged(SCENE_ID_MAIN);
    EXPECT_TRUE(arena->isVisible());
    // With chapter and subscription there is room for it, with the expedition there is none.
    EXPECT_TRUE(roulette->isVisible());
    host.set("ActivityController", {{"m_neutralState", 0}});
    Game::getInstance().wait(1);
    EXPECT_FALSE(roulette->isVisible());
    resetBlogNode();
    // Resetting once more must keep the icon there is, not put a second one beside it.
    EXPECT_EQ(icon("m_blogNode"), news);
}

// The icon shows itself as soon as it is in the scene. After 9.5 seconds it has turned to the next
// page, and a refresh takes it back to the first.
TEST_F(HudTest, TheActivityIconTurnsFromPageToPage) {
    const auto icon = ActivityPageListIcon::create({90, 80});
    EXPECT_FALSE(icon->isVisible());
    host.hudLayer()->addChild(icon);
    EXPECT_TRUE(icon->isVisible());
    const auto* time = dynamic_cast<const Label*>(icon->findByName("timeLabel"));
    const std::string first = time->getString();
    // Compares up to the tens digit only, so that the seconds running down don't matter.
    EXPECT_EQ(first.substr(0, 4), "00:4");
    Game::getInstance().wait(9.5);
    // The neutral land's phase is shorter than the expedition's stage.
    EXPECT_EQ(time->getString().substr(0, 4), "00:2");
    notify("msg.activityPage.refresh");
    EXPECT_EQ(time->getString().substr(0, 4), "00:4");
}

// Nobody tells the mark about new points. It looks for itself, and 1.1 seconds are enough for it
// to have done so.
TEST_F(HudTest, TheTalentMarkShowsWhilePointsAreLeft) {
    const auto mark = TalentPointTip::create({90, 80}, layer()->getContentSize());
    layer()->addChild(mark);
    host.set("GeneralManager", {{"getTotalFreeSkillPoint", 0}});
    Game::getInstance().wait(1.1);
    EXPECT_FALSE(mark->isVisible());
    host.set("GeneralManager", {{"getTotalFreeSkillPoint", 2}});
    Game::getInstance().wait(1.1);
    EXPECT_TRUE(mark->isVisible());
}

TEST_F(HudTest, TheGiftBoxIconFollowsThePacks) {
    const auto icon = GoldActivityBoxIcon::create({90, 80});
    host.hudLayer()->addChild(icon);
    EXPECT_TRUE(icon->isVisible());
    // An empty list of packs. The notification that follows makes the icon look again, and it
    // hides at once, without any time passing.
    host.fireEvent("push_insertNewLibao", Array{});
    notify("GoldExchange.Change");
    EXPECT_FALSE(icon->isVisible());
}
