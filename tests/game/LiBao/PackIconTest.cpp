// The gift packs' icon is put together as the art of the pack that heads the shop says.
#include <filesystem>

#include "engine/Effects.h"
#include "game/LiBao/LibaoExchangeCommonIcon.h"
#include "game/controller/LiBaoController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class PackIconTest : public LocalHostTest {
protected:
    PackIconTest() {
        files::setWritablePath(root_.string());
        const auto resources = root_ / "packages" / "resources";
        std::filesystem::create_directories(resources);
        for (const char* art : {"pack_hero", "unknown"})
            files::write((resources / art).string() + ".json",
                         R"({"spineHide": true, "iconOrder": "3",
                             "particle": {"parPosX": 12, "parPosY": "7", "parName": ["Star_1", "../Star_2"]}})");
    }
    ~PackIconTest() override {
        packs().purge();
        files::setWritablePath(writable_);
        std::filesystem::remove_all(root_);
    }

    /// The layer of its art.
    static Node* artOf(const std::string& image) {
        packs().insertNewLibao({Dictionary{{"id", "1"}, {"type", "3"}, {"para4", "1"}, {"popup_image", image}}});
        icon_ = LibaoExchangeCommonIcon::create();
        return icon_ ? icon_->findByName("m_ani1Layer") : nullptr;
    }

private:
    inline static NodePtr icon_;
    std::string writable_ = files::writablePath();
    std::filesystem::path root_ =
        std::filesystem::temp_directory_path() / ("hearthwall-icon-" + std::to_string(getpid()));
};

TEST_F(PackIconTest, TheArtSaysHowItLies) {
    const Node* art = artOf("pack_hero");
    ASSERT_TRUE(art);
    // One particle, for a name can't lead out of the folder, and the place of the picture over it.
    ASSERT_EQ(art->getChildren().size(), 2u);
    const auto particle = std::dynamic_pointer_cast<Particle>(art->getChildren()[0]);
    ASSERT_TRUE(particle);
    EXPECT_EQ(particle->getPosition().x, 12);
    EXPECT_EQ(particle->getPosition().y, 7);
    EXPECT_EQ(particle->getScale(), 1);
    EXPECT_EQ(art->getChildren()[1]->getZOrder(), 3);
}

TEST_F(PackIconTest, ArtThatTheHostHasNotCheckedIsLeftAlone) {
    const Node* art = artOf("unknown");
    ASSERT_TRUE(art);
    EXPECT_TRUE(art->getChildren().empty());
}

}  // namespace
