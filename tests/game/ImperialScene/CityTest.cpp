/*
 * Checks the streets of the left city and the figures, boxes and particles on them, as well as the
 * rules that open this part of the city. Streets are pairs of numbered points, and figures walk
 * along them, fetch rewards or help at building sites. Most tests start the city on a local host,
 * add figures or send data as the server would, let time pass, and then compare states, positions
 * and the lines that went out to the host. The controllers are shared by the whole process and are
 * therefore purged around each of the fixture's tests.
 */
#include "game/ImperialScene/ImperialScene.h"

#include <set>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "engine/Effects.h"
#include "game/ImperialScene/ImperialFigures.h"
#include "game/ImperialScene/ImperialNotifications.h"
#include "game/ImperialScene/ImperialNpc.h"
#include "game/ImperialScene/ImperialSceneLuaManager.h"
#include "game/ImperialScene/ImperialSceneUsedClass.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class CityTest : public LocalHostTest {
protected:
    CityTest() { forget(); }
    ~CityTest() override { forget(); }

    static void forget() {
        citizens().purge();
        cityParts().purge();
        // Comes after the purge, so that the switches are read afresh and none set by an earlier
        // test stays in force.
        functionOpenKeyInit();
    }
    std::shared_ptr<ImperialScene> city() {
        // The city attaches to the host's scene and is given a moment before it is fetched.
        ImperialScene::initInLua(host::ImperialScene::getInstance());
        wait(0.1);
        return ImperialScene::getInstance();
    }
    template <class Npc>
    std::shared_ptr<Npc> addWalker(ImperialScene& city) {
        auto npc = ImperialNpcBase::create<Npc>();
        // A figure needs both: a place in the node tree, and an entry in the city's list, from
        // which figures are chosen for work.
        city.getParent()->addChild(npc);
        city.npcs.push_back(npc);
        return npc;
    }
    template <class T>
    std::vector<std::shared_ptr<T>> standing(const ImperialScene& city) {
        // Looks at direct children only, unlike a search of the whole tree. The shared pointers
        // keep a box usable after the city has removed it.
        std::vector<std::shared_ptr<T>> found;
        for (const NodePtr& node : city.getParent()->getChildren()) {
            if (auto one = std::dynamic_pointer_cast<T>(node)) found.push_back(std::move(one));
        }
        return found;
    }
    static void sendRewards(int count) {
        Array rewards;
        // Ids start at 101 while boxes are counted from 1, so the box with index 2 belongs to the
        // reward 102.
        for (int id = 1; id <= count; ++id) rewards.add(Dictionary{{"id", 100 + id}});
        citizens().onGetNewRwdData({{"rewardarray", rewards}});
    }
    void tap(Node& node) {
        // Touches the node's own origin, which has to be in view. Tests therefore move the camera
        // there first.
        const Vec2 at = node.convertToWorldSpace({});
        Director::getInstance().touches().began(0, at);
        Director::getInstance().touches().ended(0, at);
    }
    void lookAt(Vec2 at) {
        host::ImperialScene::getInstance().onMoveToPos(at.x, at.y);
        wait(0.1);
    }
};

TEST(CityStreets, LeadBackAndTheLinesAreTheLinksOfTheLeftCity) {
    std::set<std::pair<int, int>> links;
    for (int point = 1; point <= ImperialPointTable.count(); ++point) {
        // Points are numbered from 1. Ordering each pair makes 3-6 and 6-3 the same street, so
        // links noted at both ends count once.
        for (const int link : ImperialPointTable[point].linkPoint) links.insert(std::minmax(point, link));
    }
    std::set<std::pair<int, int>> lines;
    for (const StreetLine& line : ImperialLines()) lines.insert(std::minmax(line.first, line.second));
    EXPECT_EQ(lines.size(), 21u);
    EXPECT_EQ(lines, links);
    EXPECT_EQ(RighteImperialPointTable.count(), 27);
}

TEST(CityStreets, FindTheWayWithTheFewestStreets) {
    // Start and goal are part of the way. Neighbours give just the two of them, and a way from a
    // point to itself is empty.
    EXPECT_EQ(getRoutineByPtIdx(12, 17), (std::vector{12, 1, 2, 3, 6, 8, 17}));
    EXPECT_EQ(getRoutineByPtIdx(4, 5), (std::vector{4, 5}));
    EXPECT_TRUE(getRoutineByPtIdx(4, 4).empty());

    const Vec2 a = ImperialPointTable[4].pos, b = ImperialPointTable[5].pos;
    // Both places lie on one street, named once from either end. The way is found, passes no
    // point, and is as long as the straight line.
    const Route same = getNearearestRoute({4, 5}, a, {5, 4}, b);
    EXPECT_TRUE(same.found && same.points.empty());
    EXPECT_FLOAT_EQ(same.length, ccpDistance(a, b));
    const StreetLine next{5, 14};
    // From the middle of 4-5 to the middle of 5-14 only the shared point 5 has to be passed.
    EXPECT_EQ(getNearearestRoute({4, 5}, (a + b) * 0.5f, next, next.middle()).points, std::vector{5});
}

TEST_F(CityTest, FiguresStandBetweenTwoPointsAndLookWhereTheyGo) {
    // Street and place are drawn by chance, so one figure would prove little.
    for (int i = 0; i < 50; ++i) {
        const auto npc = ImperialNpcBase::create<ImperialCitizenNpc>();
        const Vec2 from = ImperialPointTable[npc->street().first].pos,
                   to = ImperialPointTable[npc->street().second].pos;
        // The share of the street that lies behind the figure: 0 would be on the first point and 1
        // on the second.
        const float share = ccpDistance(from, npc->getPosition()) / ccpDistance(from, to);
        EXPECT_GT(share, 0.005f);
        EXPECT_LT(share, 0.995f);
        EXPECT_EQ(npc->state(), NpcState::Free);
    }
    // The four directions are the diagonals: 1 is down left, 2 up left, 3 up right and 4 down
    // right. Without any sideways movement the answer is 1, even straight up.
    EXPECT_EQ(ImperialNpcBase::getDirectionBySpEp({0, 0}, {-1, -1}), 1);
    EXPECT_EQ(ImperialNpcBase::getDirectionBySpEp({0, 0}, {-1, 1}), 2);
    EXPECT_EQ(ImperialNpcBase::getDirectionBySpEp({0, 0}, {1, 1}), 3);
    EXPECT_EQ(ImperialNpcBase::getDirectionBySpEp({0, 0}, {1, -1}), 4);
    EXPECT_EQ(ImperialNpcBase::getDirectionBySpEp({0, 0}, {0, 1}), 1);
}

TEST_F(CityTest, FiguresKeepToTheStreets) {
    const auto scene = city();
    const auto npc = addWalker<ImperialHeadNpc>(*scene);
    for (int i = 0; i < 200; ++i) {
        wait(0.5);
        const Vec2 from = ImperialPointTable[npc->street().first].pos,
                   to = ImperialPointTable[npc->street().second].pos;
        const Vec2 at = npc->getPosition();
        // The distances to both ends add up to the length of the street only on the street itself;
        // any step aside makes the sum larger. The street is read anew each round, because the
        // figure turns into others.
        EXPECT_NEAR(ccpDistance(from, at) + ccpDistance(at, to), ccpDistance(from, to), 0.5f);
    }
}

TEST_F(CityTest, AListOfPicturesIsMadeOnce) {
    EXPECT_EQ(citizens().getCachedNpcFrames("pingmin", 1, "stand", 1).size(), 1u);
    // The list made before is returned, so the two last numbers don't tell lists apart. A
    // different second argument does, and the new list has 9 + 9 = 18 pictures.
    EXPECT_EQ(citizens().getCachedNpcFrames("pingmin", 1, "stand", 9, 9).size(), 1u);
    EXPECT_EQ(citizens().getCachedNpcFrames("pingmin", 2, "stand", 9, 9).size(), 18u);
}

TEST_F(CityTest, BoxesStandOnStreetsOfTheirOwnAndGoWithTheirReward) {
    const auto scene = city();
    // More rewards than the 21 streets, so no street may stay empty while another gets a second
    // box.
    sendRewards(30);
    std::set<std::pair<int, int>> streets;
    for (const auto& box : standing<ImperialRwdBox>(*scene)) streets.insert({box->line.first, box->line.second});
    EXPECT_EQ(streets.size(), 21u);

    // New data replaces the old: 3 boxes remain, not 33.
    sendRewards(3);
    EXPECT_EQ(standing<ImperialRwdBox>(*scene).size(), 3u);
    // Reading the lines also empties them, so the next reading starts with what follows here.
    said();
    citizens().onReceiveRwd({{"id", 102}});
    EXPECT_EQ(said()[0], R"({"notify":"remove_baoxiang_by_index","object":2})");
    EXPECT_EQ(standing<ImperialRwdBox>(*scene).size(), 2u);
    // The second reward is gone, but the third keeps its index: 3 still leads to the id 103.
    EXPECT_FALSE(citizens().receiveRwd(2));
    EXPECT_TRUE(citizens().receiveRwd(3));
    EXPECT_EQ(said()[0], R"({"command":"branchcity.takereward","params":{"id":103}})");
}

TEST_F(CityTest, ACitizenFetchesTheRewardOfATappedBoxAndTheCameraFollows) {
    const auto scene = city();
    sendRewards(1);
    const auto box = standing<ImperialRwdBox>(*scene).front();
    lookAt(box->getPosition());
    // Nobody is there to be sent yet. This tap must not use up the box, for the same tap has to
    // work once citizens have come.
    tap(*box);

    const auto citizen = addWalker<ImperialCitizenNpc>(*scene);
    const auto later = addWalker<ImperialCitizenNpc>(*scene);
    // Both stand on one spot, so either may be sent. The state tells which of them it was.
    later->setPosition(citizen->getPosition());
    said();
    tap(*box);
    const auto runner = citizen->state() == NpcState::Working ? citizen : later;
    ASSERT_EQ(runner->state(), NpcState::Working);
    wait(0.1);
    EXPECT_TRUE(said().back().starts_with(R"({"call":"ImperialScene.onMoveToPos")"));
    // The box sends nobody else: the touch reaches the city, and the player has his camera back.
    lookAt(box->getPosition());
    tap(*box);
    EXPECT_NE((runner == citizen ? later : citizen)->state(), NpcState::Working);
    said();
    wait(0.5);
    EXPECT_TRUE(said().empty());

    // Waits in steps of a quarter, 60 at most, so a runner that never arrives fails the test
    // instead of hanging it.
    for (int i = 0; i < 240 && runner->goRwdData().stage == GoRwdStage::StageRun; ++i) wait(0.25);
    // He stops 15 short of the box, not on top of it.
    EXPECT_NEAR(ccpDistance(runner->getPosition(), box->getPosition()), 15, 0.5f);
    said();
    wait(1.2);
    const auto lines = said();
    // Exactly one claim may go out, though the box was tapped three times.
    EXPECT_EQ(std::count(lines.begin(), lines.end(), R"({"command":"branchcity.takereward","params":{"id":101}})"), 1);
    EXPECT_NE(runner->state(), NpcState::Working);
}

TEST_F(CityTest, WorkersHelpAtABuildingSiteOneASide) {
    const auto scene = city();
    const auto first = addWalker<ImperialWorkerNpc>(*scene), second = addWalker<ImperialWorkerNpc>(*scene);
    // The site has a single side, on street 15, so one of the two workers stays free.
    EXPECT_TRUE(scene->sendWorkers(7, {{15}, {-1500, 1300}}));
    EXPECT_EQ(first->state(), NpcState::Working);
    EXPECT_NE(second->state(), NpcState::Working);
    // The next site leaves them at their work.
    EXPECT_TRUE(scene->sendWorkers(8, {{15, 16}, {-1500, 1300}}));
    EXPECT_EQ(first->helpBuildData().buildingId, 7);
    EXPECT_EQ(second->helpBuildData().buildingId, 8);
    for (int i = 0; i < 480 && first->helpBuildData().stage == HelpBuildStage::StageWalk; ++i) wait(0.25);
    // Streets are numbered from 1 and the list from 0, so street 15 is entry 14. The worker stops
    // in its middle.
    EXPECT_EQ(first->getPosition(), ImperialLines()[14].middle());
}

TEST_F(CityTest, TheLeftCityIsBuiltAndOpenedByLevelAndSwitch) {
    const auto level = [&](int wanted) { host.set("FunBuildController", {{"getMainCityLv", wanted}}); };
    const auto turn = [&](const char* name, bool on) {
        host.setSwitches({{name, on}});
        // A changed switch counts only after the switches have been read again.
        functionOpenKeyInit();
    };
    turn("subcity", true);
    level(19);
    EXPECT_FALSE(cityParts().isShowBuildFenCheng());
    // Level 20 is needed while only the first switch is on; with the second one on, 13 is enough.
    level(20);
    EXPECT_TRUE(cityParts().isShowBuildFenCheng());
    turn("hero_building", true);
    level(12);
    EXPECT_FALSE(cityParts().isShowBuildFenCheng());
    level(13);
    EXPECT_TRUE(cityParts().isShowBuildFenCheng());

    // The first state of a login waits for the city; later ones are too late for it.
    cityParts().initData({{"branchcityopen", 2}});
    cityParts().initData({{"branchcityopen", 1}});
    cityParts().setBranchOpenType();
    EXPECT_FALSE(cityParts().isLeftSceneOpened());
    // Level and switches would still allow building, so it is the stored state that forbids it.
    EXPECT_FALSE(cityParts().isShowBuildFenCheng());

    said();
    std::make_shared<OpenBranchCityCmd>(1)->handleReceive(
        {{"cmd", "branchcity.open"}, {"params", Dictionary{{"branchcityopen", 1}}}});
    EXPECT_EQ(said()[0], R"({"notify":"left_scene_opened"})");
    EXPECT_TRUE(cityParts().isLeftSceneOpened());
    // The state alone is not enough: without its switch the left city counts as closed again.
    turn("subcity", false);
    EXPECT_FALSE(cityParts().isLeftSceneOpened());
    EXPECT_EQ(ImperialSceneLuaManager::getPosIdByBuildingId("400000013"), 13);
}

TEST_F(CityTest, ParticlesOfOneTextureAndBlendModeShareABatch) {
    const auto layer = ParticelBatchLayer::create();
    const auto glowing = Particle::create("b");
    glowing->setBlendFunc({770, 1});
    // The first and third share a blend mode and so a batch, the glowing one gets its own, and the
    // empty pointer is passed over.
    for (const auto& particle : {Particle::create("a"), glowing, Particle::create("c"), std::shared_ptr<Particle>()}) {
        layer->addParticle(particle);
    }
    ASSERT_EQ(layer->getChildren().size(), 2u);
    EXPECT_EQ(layer->getChildren()[0]->getChildren().size(), 2u);
    layer->removeParticleByName("a");
    EXPECT_EQ(layer->getChildren()[0]->getChildren().size(), 2u);
}

TEST_F(CityTest, TheCrowdComesAndGoesWithTheCeremony) {
    const auto scene = city();
    const auto crowd = [&] {
        std::size_t figures = 0;
        for (const NodePtr& node : scene->getParent()->getChildren()) {
            // The crowd stands one level down, in a node of its own, so the children of each child
            // are counted.
            for (const NodePtr& child : node->getChildren())
                figures += dynamic_cast<KaiChengNpc*>(child.get()) != nullptr;
        }
        return figures;
    };
    host.postNotification(kHeroSceneOpened);
    EXPECT_EQ(crowd(), 0u);
    wait(4.2);
    EXPECT_EQ(crowd(), 33u);
    // This reaches 12.2 after the opening, with the crowd still complete. By 12.8 all 33 are gone.
    wait(8);
    EXPECT_EQ(crowd(), 33u);
    wait(0.6);
    EXPECT_EQ(crowd(), 0u);
}

}  // namespace
