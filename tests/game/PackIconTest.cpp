// The gift packs' icon takes its art from the package of the pack that heads the shop.
#include <filesystem>

#include "engine/Effects.h"
#include "game/LiBao/LibaoExchangeCommonIcon.h"
#include "game/controller/LiBaoController.h"
#include "local/ContentPackages.h"
#include "tests/local/LocalHostFixture.h"

namespace {

class PackIconTest : public LocalHostTest {
protected:
    // Lays out a package as a download would leave it, below a writable path of the test's own,
    // and announces it to the host with its digest.
    PackIconTest() {
        files::setWritablePath(root_.string());
        const auto folder = root_ / "packages" / "carnival";
        std::filesystem::create_directories(folder);
        // The plugins are found from the running program: for /build/tests/run the folder is
        // /build/plugins.
        const auto plugins = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path() / "plugins";
        std::filesystem::copy_file(plugins / "carnival.so", folder / "carnival.so");
        // The digest is taken after the copy, since the plugin has to be in the folder that it
        // covers.
        digest_ = *packageDigest(folder.string(), true);
        object("DynamicResourceController2").call("initAvatarResource", "carnival", digest_);
    }
    ~PackIconTest() override {
        LiBaoController::getInstance().purge();
        // The path is put back before the folder goes, so that later tests don't write into a
        // removed one.
        files::setWritablePath(writable_);
        std::filesystem::remove_all(root_);
    }

    /// The layer of its art.
    static Node* artOf(const std::string& digest) {
        LiBaoController::getInstance().insertNewLibao(
            {Dictionary{{"id", "1"}, {"type", "3"}, {"para4", "1"}, {"popup_image", "carnival"}, {"md5", digest}}});
        // The icon is held in a static, because the caller gets a bare pointer into its tree. The
        // next call replaces the icon, and with it the former pointer ends.
        icon_ = LibaoExchangeCommonIcon::create();
        return icon_ ? icon_->findByName("m_ani1Layer") : nullptr;
    }

    std::string digest_;

private:
    inline static NodePtr icon_;
    // Members are set before the constructor's body runs, so this still holds the path from before
    // the change.
    std::string writable_ = files::writablePath();
    // The process id keeps test programs that run side by side out of each other's folder.
    std::filesystem::path root_ =
        std::filesystem::temp_directory_path() / ("hearthwall-icon-" + std::to_string(getpid()));
};

TEST_F(PackIconTest, ThePackageSaysHowItsArtLies) {
    const Node* art = artOf(digest_);
    ASSERT_TRUE(art);
    // One particle, for a name can't lead out of the package, and the place of the picture over it.
    ASSERT_EQ(art->getChildren().size(), 2u);
    const auto particle = std::dynamic_pointer_cast<Particle>(art->getChildren()[0]);
    ASSERT_TRUE(particle);
    EXPECT_EQ(particle->getPosition().x, 12);
    EXPECT_EQ(particle->getPosition().y, 7);
    EXPECT_EQ(particle->getScale(), 1);
    EXPECT_EQ(art->getChildren()[1]->getZOrder(), 3);
}

TEST_F(PackIconTest, AnotherPackageThanAnnouncedIsLeftAlone) {
    // No package has this digest, so the art stays at its single default child.
    const Node* art = artOf("0123456789abcdef0123456789abcdef");
    ASSERT_TRUE(art);
    EXPECT_EQ(art->getChildren().size(), 1u) << "the chest";
}

}  // namespace
