// Whoever can fight has a figure that knows all the moves of a fight. A missing one would hold each of his blows for seconds.
#include "CommonLib/Config.h"
#include "engine/Files.h"
#include "engine/Skeleton.h"
#include "game/ecs/AnimationComponent.h"
#include "game/empireHero/battle/UtilHeroTable.h"
#include "tests/local/LocalHostFixture.h"

TEST_F(LocalHostTest, EveryFighterHasAFigureWithAllMoves) {
    using namespace enumAnimationStatus;
    start(true);
    int fighters = 0;
    for (const char* group : {"new_hero_list", "new_monster"}) {
        for (const auto& [id, row] : getGroupByKey(group)) {
            const FighterModel model = UtilHeroTable::getJsonAndAtlas(id);
            const auto bones = files::findArt(model.json);
            ASSERT_TRUE(bones && files::findArt(model.atlas)) << id;
            const auto skeleton = SkeletonData::load(*bones);
            ASSERT_TRUE(skeleton) << id;
            for (const auto move : {born, idle, attack, damage, dead}) {
                const auto found = skeleton->animations.find(std::string(move));
                ASSERT_NE(found, skeleton->animations.end()) << id << " " << move;
                EXPECT_GT(found->second.seconds, 0) << id << " " << move;
            }
            ++fighters;
        }
    }
    EXPECT_GT(fighters, 12);
}
