// Lines of a session are kept and passed on: no secret may stand in them.
#include "tests/local/LocalHostFixture.h"

namespace {

using Lines = std::vector<std::string>;

// Masking goes by key, in nested dictionaries too: mail and Email are both hidden, and so is
// password1 inside sub. Keys that merely resemble these stay readable, such as errorCode, mails
// and itemCode, since a journal without them would be of little use for following a session.
TEST_F(LocalHostTest, TheJournalHidesWhatOnlyThePlayerMayKnow) {
    Journal::getInstance().command("user.bind", {{"pass", "123"},
                                                 {"verifCode", "4711"},
                                                 {"code", "AB"},
                                                 {"mail", "a@b.c"},
                                                 {"Email", "a@b.c"},
                                                 {"errorCode", "E1"}});
    Journal::getInstance().command(
        "shop.list", {{"page", 2}, {"mails", 3}, {"itemCode", 7}, {"sub", Dictionary{{"password1", "9"}}}});
    EXPECT_EQ(
        said(),
        (Lines{
            R"({"command":"user.bind","params":{"pass":"***","verifCode":"***","code":"***","mail":"***","Email":"***","errorCode":"E1"}})",
            R"({"command":"shop.list","params":{"page":2,"mails":3,"itemCode":7,"sub":{"password1":"***"}}})"}));
}

// For the two stores the first argument, the key, stays readable and the value is masked, even for
// a plain game_uid. An address keeps everything up to its question mark, and the whole query
// becomes one mask, so harmless parameters such as uid disappear together with the signature.
TEST_F(LocalHostTest, TheJournalHidesStoredKeysAndSignedAddresses) {
    const Value stored[] = {"game_uid", "100200"};
    Journal::getInstance().call("DESUserDefault", "setValueForKey", stored);
    const Value kept[] = {"account_uuid", "f00d"};
    Journal::getInstance().call("KeyValueStore", "set", kept);
    const Value page[] = {"https://shop.example/pay?uid=7&sign=abc"};
    Journal::getInstance().call("GameController", "goTurntoUrl", page);
    EXPECT_EQ(said(), (Lines{R"({"call":"DESUserDefault.setValueForKey","args":["game_uid","***"]})",
                             R"({"call":"KeyValueStore.set","args":["account_uuid","***"]})",
                             R"({"call":"GameController.goTurntoUrl","args":["https://shop.example/pay?***"]})"}));
}

}  // namespace
