/*
 * Sends links through followLink in a running game and judges them by what the journal tells. The
 * fixture starts the game on the sample data; follow opens the news, follows one link and returns
 * the journal's lines from that moment. A name found in those lines shows where a link led, and an
 * empty text shows that it did nothing. Game, journal, host and director are shared instances, so
 * the destructor takes back the listener, the features and the window size.
 */
#include "game/utility/Links.h"

#include <gtest/gtest.h>

#include "CommonLib/Openers.h"
#include "client/Game.h"
#include "engine/Director.h"
#include "engine/Files.h"
#include "host/Json.h"
#include "local/Journal.h"
#include "local/LocalHost.h"

namespace {

class LinksTest : public testing::Test {
protected:
    LinksTest() {
        files::setDataPath("data");
        Game::getInstance().start({}, true);
        Game::getInstance().wait(1);
    }
    ~LinksTest() override {
        Journal::getInstance().setListener({});
        host.stop();
        host.features = {};
        Director::getInstance().setWinSize({640, 1136});
    }

    /// What a tap in the news does, a line for each thing.
    std::string follow(const std::string& link) {
        openFull("BlogView");
        Game::getInstance().wait(0.5);
        // Lines from opening the news go out before the listener is set, or they would count among
        // the link's effects.
        Journal::getInstance().flush();
        std::string lines;
        Journal::getInstance().setListener([&](const Dictionary& line) { lines += json::write(line) + "\n"; });
        followLink(link);
        // The flush comes while the listener is still set; the listener refers to the local text
        // and has to go before the return.
        Journal::getInstance().flush();
        Journal::getInstance().setListener({});
        host.closeAll();
        return lines;
    }

    LocalHost& host = LocalHost::getInstance();
};

}  // namespace

TEST_F(LinksTest, LeadWhereTheySay) {
    struct Case {
        const char* link;
        const char* does;
        bool leavesNews = true;
    };
    for (const Case& each :
         {Case{"1;57153;hyperJump", "GoldBoxView"}, Case{"2;401000;hyperJump", "onMoveToBuildAndPlay"},
          Case{"4;hyperJump", "StoreView"}, Case{"4;;hyperJump", "StoreView"}, Case{"5;hyperJump", "LibaoTabGroupView"},
          Case{"7;https://hearthwall.example/news;hyperJump", "goTurntoUrl", false},
          Case{"http://hearthwall.example", "goTurntoUrl", false}, Case{"3;120,80;hyperJump", "gotoScene"}}) {
        SCOPED_TRACE(each.link);
        const std::string lines = follow(each.link);
        EXPECT_NE(lines.find(each.does), std::string::npos) << lines;
        // Comparing two truths checks both directions: a link marked false has to leave the news
        // open, the others have to close it.
        EXPECT_EQ(lines.find(R"({"close":"BlogView"})") != std::string::npos, each.leavesNews) << lines;
    }
}

TEST_F(LinksTest, LeadNowhereWhenTheyMakeNoSense) {
    for (const char* link : {"", "5", "99;1", "web;http://hearthwall.example", "1;99999;hyperJump", "3;120;hyperJump",
                             "3;1,2,3;hyperJump", "7;file:///etc/http;hyperJump", "script:http://hearthwall.example"})
        EXPECT_EQ(follow(link), "") << link;
}

TEST_F(LinksTest, OpenAnEventWhileTheHostHasAListOfThem) {
    host.set("ActivityController", {{"getSortedActivityIds", Array()}});
    EXPECT_NE(follow("1;57153;hyperJump").find("GoldBoxView"), std::string::npos);
    // An empty list above is still a list and lets the link through; false in its place stops the
    // same link.
    host.set("ActivityController", {{"getSortedActivityIds", false}});
    EXPECT_EQ(follow("1;57153;hyperJump").find("GoldBoxView"), std::string::npos);
}
