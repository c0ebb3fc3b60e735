// Payments with real money: nobody pays twice for one thing, and what is sold again comes back in time.
#include <algorithm>

#include "host/GameClock.h"
#include "host/PayController.h"
#include "local/Deeds.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// Starts a host for each test and empties its activities and repay data, so that the gold can be
// compared to the last coin.
class PaymentsTest : public LocalHostTest {
protected:
    PaymentsTest() {
        start(true);
        // What events add to a purchase is theirs to test.
        host.object("ActivityController")->data.set("activities", Array());
        host.object("RepayController")->data.clear();
    }

    // The pack that comes back shares its contents with the one in the store's list: tests read
    // "bought" from it after the host has changed it.
    Dictionary sell(const Dictionary& pack) {
        host.object("LiBaoController")->data.array("packs").add(pack);
        return pack;
    }
    static void pay(const std::string& id) { HostRef::named("LuaController").call("callPayment", id); }
    double bought(const std::string& id) { return host.deeds().total(Did::BoughtPack, id); }
};

TEST_F(PaymentsTest, TwoPaymentsOnTheirWayBringOnePackOrCard) {
    sell({{"id", "p"}, {"type", "3"}, {"bought", "0"}, {"gold_doller", 70}});
    const double gold = host.player().gold();
    // All four payments go out before the wait, so each second one starts while the first is under
    // way. The pack's 70 gold must come once, not as 140.
    for (const char* id : {"p", "p", "9402", "9402"}) pay(id);
    wait(1);
    EXPECT_EQ(host.player().gold(), gold + 70);
    EXPECT_EQ(bought("p"), 1);
    EXPECT_EQ(bought("9402"), 1);
}

TEST_F(PaymentsTest, SomePacksAreSoldAgainAfterADayOrAWeek) {
    const Dictionary daily = sell({{"id", "d"}, {"type", "3"}, {"soldAgain", "day"}, {"bought", "0"}});
    const Dictionary weekly = sell({{"id", "w"}, {"type", "3"}, {"soldAgain", "week"}, {"bought", "0"}});
    const Dictionary once = sell({{"id", "o"}, {"type", "3"}, {"bought", "0"}});
    for (const char* id : {"d", "w", "o"}) pay(id);
    wait(1);
    // The clock starts on a Friday.
    host.setClock(host.worldTime() + SEC_OF_DAY);
    wait(0.1);
    EXPECT_FALSE(daily.boolean("bought"));
    EXPECT_TRUE(weekly.boolean("bought"));
    // Friday and one day is Saturday, and three more make Tuesday. That is four days in all, so
    // the weekly pack returns with the new week and not seven days after it was bought.
    host.setClock(host.worldTime() + 3 * SEC_OF_DAY);
    wait(0.1);
    EXPECT_FALSE(weekly.boolean("bought"));
    EXPECT_TRUE(once.boolean("bought"));
}

TEST_F(PaymentsTest, APackWhoseTimeIsOverComesBack) {
    // The end is in milliseconds, the host's clock in seconds.
    const Dictionary pack = sell({{"id", "p"}, {"type", "3"}, {"end", (host.worldTime() + 60) * 1000}});
    pay("p");
    wait(1);
    EXPECT_TRUE(pack.boolean("bought"));
    host.setClock(host.worldTime() + 60);
    wait(1.1);
    EXPECT_FALSE(pack.boolean("bought"));
    // Coming back needs a new end, or the pack would be over again at once.
    EXPECT_GT(secondsOf(pack["end"]), host.worldTime());
}

TEST_F(PaymentsTest, AStageThatTheStoreDoesNotSellBringsWhatItsRecordSays) {
    const double gold = host.player().gold();
    const Dictionary stage{{"id", "s1"}, {"stage", "1"}, {"gold_doller", "300"}, {"item", "200201;2"}};
    // Each round makes a new item from the same record, yet 300 gold come and not 600, with a
    // single notice.
    for (int i = 0; i < 2; ++i) PayController::callPayment(GoldExchangeItem::create1(stage));
    wait(1);
    EXPECT_EQ(host.player().gold(), gold + 300);
    const auto lines = said();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), R"({"notify":"SevenDayPayFinish"})"), 1);
}

}  // namespace
