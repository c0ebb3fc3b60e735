// What comes of the server's answers to a binding: the notifications, and what the device remembers.
#include <gtest/gtest.h>

#include <algorithm>
#include <string>
#include <vector>

#include "game/command/UserBindCmd.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/KeyValueStore.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// Answers are handed to the command directly, without a round trip to a server, and the
// notifications they cause are collected in the order they are posted.
class UserBindTest : public LocalHostTest {
protected:
    UserBindTest() {
        start(false);
        for (const Notification name : {kBindAnswered, kAccountBound, kBindCancelled}) {
            // One observer listens to all three names. Each entry is the name with the object's
            // text run on, so a cancelled binding of "fb" is heard as "UserBindCancelfb".
            CCSafeNotificationCenter::registerScriptObserver(
                observer_.get(),
                [this, name](const Value& object) { heard_.push_back(std::string(name.text()) + object.text()); },
                name);
        }
    }

    // The list is emptied first, so the result holds only what this one answer caused.
    std::vector<std::string> answer(const UserBindCmd::Input& input, const Dictionary& params) {
        heard_.clear();
        std::make_shared<UserBindCmd>(input)->handleReceive({{"cmd", "user.bind"}, {"params", params}});
        return heard_;
    }

    std::shared_ptr<Object> observer_ = std::make_shared<Object>();
    std::vector<std::string> heard_;
};

using Heard = std::vector<std::string>;

TEST_F(UserBindTest, OnlyABindingIsTakenForOne) {
    const UserBindCmd::Input facebook{.facebook = "fb"}, mail{.mail = "a@b.c", .pass = "x"};
    // An answer without an error is a success, even an empty one. E1 cancels, E100186 is announced
    // as answered and nothing more, and a gameUid in the answer also counts as a refusal.
    EXPECT_EQ(answer(facebook, {}), (Heard{"userBindBack1", "UserBindOK"}));
    EXPECT_EQ(answer(facebook, {{"errorCode", "E1"}}), (Heard{"userBindBack1", "UserBindCancelfb"}));
    EXPECT_EQ(answer(facebook, {{"errorCode", "E100186"}}), (Heard{"userBindBack1"}));
    EXPECT_EQ(answer(facebook, {{"gameUid", "8"}}), (Heard{"userBindBack1", "UserBindCancelfb"}));
    // Takes away the lines said so far, so that the search below meets only those of the mail
    // binding.
    said();
    EXPECT_EQ(answer(mail, {{"status", 1}}), (Heard{"userBindBack1", "UserBindOK"}));
    EXPECT_TRUE(std::ranges::any_of(said(), [](const std::string& line) {
        return line.find("email not confirm!") != std::string::npos;
    }));
    EXPECT_EQ(answer(mail, {{"status", 2}}), (Heard{"userBindBack1", "UserBindCancelcu"})) << "a wrong password";
}

TEST_F(UserBindTest, TheServerHearsFromWhichStoreTheGameComes) {
    for (const bool isIOS : {false, true}) {
        host.setDevice({{"isIOS", isIOS}});
        said();
        std::make_shared<UserBindCmd>(UserBindCmd::Input{.facebook = "fb"})->send();
        EXPECT_EQ(said().front().find("AppStore") != std::string::npos, isIOS);
    }
    // The loop ends with isIOS true, so the device is set back.
    host.setDevice({{"isIOS", false}});
}

TEST_F(UserBindTest, AFormerSignInIsBoundOnlyWhenNoAccountIsNamed) {
    KeyValueStore::set("facebookUserID", "");
    KeyValueStore::set("tmpFaceBook_uid", "fb_old");
    // Both answers are successes, but a mail address or a bindPf names an account, so the id kept
    // in tmpFaceBook_uid must not be taken over.
    answer({.mail = "a@b.c"}, {});
    answer({.bindPf = "vk", .bindId = "7"}, {});
    EXPECT_EQ(KeyValueStore::text("facebookUserID"), "");
    answer({}, {});
    EXPECT_EQ(KeyValueStore::text("facebookUserID"), "fb_old");
    // The id to unbind is compared with the stored one: "fb_other" leaves "fb_old" in place, and
    // only "fb_old" itself empties the key.
    answer({.optType = UserBindCmd::CancelBinding, .facebook = "fb_other"}, {});
    EXPECT_EQ(KeyValueStore::text("facebookUserID"), "fb_old");
    answer({.optType = UserBindCmd::CancelBinding, .facebook = "fb_old"}, {});
    EXPECT_EQ(KeyValueStore::text("facebookUserID"), "") << "who is unbound has none any more";
}

}  // namespace
