/*
 * Writes skeleton files for three heroes and checks that a moving body is made only when both the
 * atlas and the bones are there.
 */
#include "game/utility/HeroPictures.h"

#include "engine/Effects.h"
#include "engine/Files.h"
#include "tests/local/LocalHostFixture.h"

namespace {

using HeroPicturesTest = LocalHostTest;

TEST_F(HeroPicturesTest, ABrokenSkeletonLeavesTheStillPicture) {
    const std::string before = files::writablePath();
    files::setWritablePath(before + "/heroes");
    const std::string art = files::writablePath() + "/dresource/";
    const auto moves = [](const char* hero) {
        // A still picture is also a node, so only the type tells the two apart.
        return std::dynamic_pointer_cast<SkeletonAnimation>(HeroPictures::createHeroBody(hero)) != nullptr;
    };
    const std::string bones = R"({"parts": [{"name": "body"}]})";
    files::write(art + "hero_spine_1.json", bones);
    files::write(art + "sk_hero_spine_1.atlas", "-");
    files::write(art + "hero_spine_2.json", bones);
    files::write(art + "hero_spine_3.json", "{}");
    files::write(art + "sk_hero_spine_3.atlas", "-");
    EXPECT_TRUE(moves("1"));
    EXPECT_FALSE(moves("2")) << "without its atlas";
    EXPECT_FALSE(moves("3")) << "without bones";
    // The path is shared by the whole process and has to be put back for later tests.
    files::setWritablePath(before);
}

}  // namespace
