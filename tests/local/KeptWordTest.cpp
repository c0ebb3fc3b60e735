// What the local game promises is kept: state outlives a login, prices are taken once each, bonuses count, soldiers return.
#include "local/Effects.h"
#include "local/GameServer.h"
#include "local/LocalObject.h"
#include "local/Player.h"
#include "local/game/Marches.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// Lets a second of frames pass after the start, so that work due in that time is done before a
// test takes its first measurement.
class KeptWordTest : public LocalHostTest {
protected:
    KeptWordTest() {
        start(true);
        wait(1);
    }

    // Asks the server for a login answer on each call, so two calls can be compared. A hero who
    // isn't in the list counts as 0 stars.
    int starsAtLogin(const std::string& hero) {
        for (const Value& entry : host.server().login().array("generallist")) {
            if (entry.dictionary().text("id") == hero) return entry.dictionary().integer("star");
        }
        return 0;
    }
    // Reads the army list afresh on each call and sums the free soldiers of all its kinds.
    double freeSoldiers() const {
        double all = 0;
        for (const auto& [id, army] : host.object("GlobalData")->data.dictionary("armyList"))
            all += army.dictionary().number("free");
        return all;
    }
};

TEST_F(KeptWordTest, ALoginTellsWhatHasChanged) {
    const int before = starsAtLogin("53501");
    host.setItems({{"211301", 1000}});
    // No frame runs between this and the next login, so ask() has to apply the change before it
    // returns.
    host.server().ask("newgeneral.star", {{"id", "53501"}});
    EXPECT_EQ(starsAtLogin("53501"), before + 1);
}

TEST_F(KeptWordTest, TwoRequestsAtOnceArePaidTwice) {
    host.set("GlobalData", {{"playerInfo.gold", 100000}});
    const Dictionary pack{{"generalId", "53501"}, {"buyCountType", "1"}, {"buyCount", 1}};
    host.server().send("newgeneral.buy", pack, [](const Dictionary&) {});
    // The price is taken when the request is sent, not when the reply comes, so it can be measured
    // without a wait. The second, equal request must cost the same again rather than be merged
    // with the first.
    const double price = 100000 - host.player().gold();
    EXPECT_GT(price, 0);
    host.server().send("newgeneral.buy", pack, [](const Dictionary&) {});
    EXPECT_EQ(host.player().gold(), 100000 - 2 * price);
}

TEST_F(KeptWordTest, TotalsInAReplyAreThoseOfItsArrival) {
    host.set("GlobalData", {{"playerInfo.gold", 5000}});
    host.server().handle("test.pay", [this](const Dictionary&) -> Value {
        // A failed spend gives a filled value, which is passed on as the answer. On success it is
        // empty and the handler goes on.
        if (const Value no = host.player().spend({.gold = 100})) return no;
        return Dictionary{{"gold", host.player().gold()}};
    });
    double told = 0;
    host.server().send("test.pay", {}, [&](const Dictionary& reply) { told = reply.number("gold"); });
    // Spent while the reply is under way. The handler saw 5000 - 100 = 4900, but the reply must
    // tell 4000, the gold at its arrival.
    host.player().spend({.gold = 900});
    wait(1);
    EXPECT_EQ(told, 4000);
}

TEST_F(KeptWordTest, WhatASourceGivesTakesThePlaceOfWhatItGave) {
    constexpr int kMarches = 3005;
    const auto speed = [&] {
        return HostRef::named("CCCommonUtilsForLua").call<double>("getEffectValueByNum", kMarches);
    };
    const double before = speed();
    host.effects().give("test", {{kMarches, 10}});
    EXPECT_EQ(speed(), before + 10);
    // The same source gives again, so its 4 replaces its 10. The sum is before + 4, not before +
    // 14.
    host.effects().give("test", {{kMarches, 4}});
    EXPECT_EQ(speed(), before + 4);
}

TEST_F(KeptWordTest, SoldiersLeaveTheCityAndComeBack) {
    // Empties the march table, so that the march sent below is the only one in it.
    host.set("WorldController", {{"m_marchInfo", Dictionary()}});
    const double before = freeSoldiers();
    sendMarch(host, 724800, {});
    EXPECT_LT(freeSoldiers(), before);
    // Steps through 400 seconds of frames, which covers the way there and back.
    wait(400);
    EXPECT_EQ(freeSoldiers(), before);
}

}  // namespace
