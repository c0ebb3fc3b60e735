// Rounds and stages on a scene without pictures: nobody reports the end of an animation unless a test does.
#include <gtest/gtest.h>

#include "game/ecs/World.h"
#include "game/empireHero/battle/FightScene.h"

namespace {

// Opens the protected steps of a fight to the tests and counts how often its end is reported.
class Scene : public FightScene {
public:
    // The world is shared, so the fighters are removed by the prefix that getEntityId gives them.
    ~Scene() override { World::getInstance().removeEntities("test"); }

    std::string getEntityId(int seat, CampType camp) const override {
        return "test" + std::to_string(static_cast<int>(camp)) + "_" + std::to_string(seat);
    }
    // The fighter owns the component, so the reference holds only while the entity is in the
    // world.
    LifeComponent& add(int seat, CampType camp, double hp) {
        Entity& fighter = World::getInstance().createOrGetEntity(getEntityId(seat, camp));
        fighter.lc = std::make_unique<LifeComponent>(hp);
        return *fighter.lc;
    }
    void onFightFinished() override { ++ended; }

    using FightScene::currentStage;
    using FightScene::nextRound;
    using FightScene::setRounds;
    int ended = 0;
};

const StageData kBlow{.attackSeatId = 1,
                      .beattackSeatId = 2,
                      .damage = 30,
                      .attackCamp = CampType::Player,
                      .beattackCamp = CampType::Monster};

}  // namespace

TEST(Fight, EndsAStageWhenBothCampsHaveMovedOrAfterFiveSeconds) {
    Scene scene;
    LifeComponent& target = scene.add(2, CampType::Monster, 50);
    // Two blows in the first round, none in the second, one in the third.
    scene.setRounds({{kBlow, kBlow}, {}, {kBlow}});
    ASSERT_TRUE(scene.nextRound());
    EXPECT_EQ(target.getHp(), 20);
    scene.currentStage()->setSeatPlayFinished(1, true);
    scene.update(0.1f);
    EXPECT_EQ(target.getHp(), 20) << "the target's camp is still awaited";
    scene.currentStage()->setSeatPlayFinished(2, true);
    // Seat 7 has no part in this blow, and its report must do no harm.
    scene.currentStage()->setSeatPlayFinished(7, true);
    scene.update(0.1f);
    EXPECT_EQ(target.getHp(), -10) << "the next blow falls in the same tick";
    // These ticks add up to 4.9 seconds, just short of the limit. The 0.15 below steps clearly
    // over it, without relying on a float sum of exactly 5.
    for (int tick = 0; tick < 49; ++tick) scene.update(0.1f);
    EXPECT_EQ(target.getHp(), -10);
    scene.update(0.15f);
    EXPECT_EQ(target.getHp(), -40) << "an empty round holds nobody up";
    scene.update(5);
    // The fight is already over, and a further tick must not report its end again.
    scene.update(5);
    EXPECT_EQ(scene.ended, 1);
}

TEST(Fight, HurtsOnlyTheTargetsOfATraining) {
    Scene scene;
    LifeComponent& hero = scene.add(1, CampType::None, 100);
    // Both fighters have camp None, so the seat alone tells them apart. The blow at seat 1 costs
    // nothing, while the one at seat 11 takes 10.
    LifeComponent& straw = scene.add(kMonsterSeatIdxBegin, CampType::None, 100);
    scene.setRounds({{{.attackSeatId = 2, .beattackSeatId = 1, .damage = 10},
                      {.attackSeatId = 1, .beattackSeatId = 11, .damage = 10}}});
    scene.nextRound();
    EXPECT_EQ(hero.getHp(), 100);
    scene.update(5);
    EXPECT_EQ(straw.getHp(), 90);
}
