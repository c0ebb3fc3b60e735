// The small game under the local host: prices, rewards, works that take time, and what they count as.
#include <map>
#include <string>
#include <utility>

#include "host/FunBuildController.h"
#include "host/PlayerInfo.h"
#include "host/QueueController.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/RewardController.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "local/Deeds.h"
#include "local/GameServer.h"
#include "local/LocalObject.h"
#include "local/Queues.h"
#include "local/game/CityBuildings.h"
#include "local/game/Mails.h"
#include "tests/local/LocalHostFixture.h"

namespace {

constexpr char kSpeedUp[] = "200201";

class LocalGameTest : public LocalHostTest {
protected:
    LocalGameTest() { start(true); }
    // A refusal is a dictionary with an errorCode. A price that was paid gives an empty value
    // instead, which is what EXPECT_FALSE checks below.
    static std::string errorOf(const Value& answer) { return answer.dictionary().text("errorCode"); }
};

TEST_F(LocalGameTest, APriceIsPaidWholeOrNotAtAll) {
    const double gold = host.player().gold(), items = host.player().items(kSpeedUp);
    // The gold would suffice, but one item is missing, so neither part may be taken.
    EXPECT_EQ(errorOf(host.player().spend({.gold = 100, .items = {{kSpeedUp, items + 1}}})), "host_lacks_items");
    // A negative price would add gold if it were simply subtracted, so it is refused like one that
    // can't be paid.
    EXPECT_EQ(errorOf(host.player().spend({.gold = -100})), "host_lacks_gold");
    EXPECT_EQ(host.player().gold(), gold);
    EXPECT_FALSE(host.player().spend({.gold = 100, .items = {{kSpeedUp, items}}}));
    EXPECT_EQ(GlobalData::playerInfo().gold(), gold - 100);
    EXPECT_EQ(host.player().items(kSpeedUp), 0);
    // Only the paid price counts as a deed: the two refused ones leave no trace in the total.
    EXPECT_EQ(host.deeds().total(Did::SpentGold), 100);
}

TEST_F(LocalGameTest, ALetterTakesNoOthersPlace) {
    const Dictionary mails = host.object("MailController")->data.dictionary("mails");
    writeLetter(host, "First", "");
    // Copies of a Dictionary share their content, so this removes the mail from the host's own
    // table, and the second letter shows up in mails as well. With one mail gone the table is as
    // long as before the first letter, so a uid made from its length would repeat and overwrite
    // that letter.
    Dictionary(mails).remove("mail_announcement");
    writeLetter(host, "Second", "");
    int letters = 0;
    for (const auto& [uid, mail] : mails) letters += mail.dictionary().has("title") && uid.starts_with("letter");
    EXPECT_EQ(letters, 2);
}

TEST_F(LocalGameTest, EveryBuildingStandsInAPlaceOfItsOwn) {
    const Dictionary buildings = host.object("GlobalData")->data.dictionary("imperialInfo");
    std::map<std::pair<float, float>, std::string> taken;
    for (const auto& [id, building] : buildings) {
        const Vec2 at = CityBuildings::placeOf(Value(id).integer());
        // When the place is taken, try_emplace keeps the first entry and returns it, which gives
        // the message the id of the building already there.
        const auto [other, isFree] = taken.try_emplace({at.x, at.y}, id);
        EXPECT_TRUE(isFree) << id << " stands on " << other->second;
    }
}

TEST_F(LocalGameTest, WhatTheServerGaveIsNotCountedAgainByTheFeatureLayer) {
    const double gold = host.player().gold(), items = host.player().items(kSpeedUp);
    // The feature layer may hand back either the rewards as they were shown or the array that
    // give() returned. Neither may add to the 3 items and 50 gold already given.
    const Array shown{itemReward(kSpeedUp, 3), resourceReward(R_GOLD, 50)};
    const Array award = host.player().give(shown);
    RewardController::retReward(shown);
    RewardController::retReward(award);
    EXPECT_EQ(host.player().items(kSpeedUp), items + 3);
    EXPECT_EQ(host.player().gold(), gold + 50);
    // The award must still be recognised after more than a minute.
    wait(70);
    RewardController::retReward(award);
    // Totals written by the feature layer don't reach the player's own account either, which the
    // two checks below read.
    GlobalData::playerInfo().setGold(1);
    ToolController::getToolInfoByIdForLua(kSpeedUp).setCNT(1);
    EXPECT_EQ(host.player().items(kSpeedUp), items + 3);
    EXPECT_EQ(host.player().gold(), gold + 50);
    // Nobody stands behind an answer that was made by hand.
    host.player().setAnsweredByHand(true);
    // Now retReward() itself has to give: the 4 items come on top of the earlier 3, which makes 7.
    RewardController::retReward(Array{itemReward(kSpeedUp, 4)});
    EXPECT_EQ(host.player().items(kSpeedUp), items + 7);
}

TEST_F(LocalGameTest, AWorkEndsByTheClockForGoldOrWithItems) {
    int learned = 0;
    // The ids 1, 10 and 100 are summed, so the total shows which works ended and that none ended
    // twice: 1, then 11, then 111.
    host.queues().whenDone(TYPE_SCIENCE, [&](const Dictionary& queue) { learned += queue.integer("itemId"); });
    const auto research = [&](int id) { return host.queues().start(TYPE_SCIENCE, 600, {{"itemId", id}}, {.gold = 5}); };
    const Dictionary reply = research(1);
    const int qid = reply.dictionary("queue").integer("qid");
    // Hands the queue to the feature layer, as a reply would, so that the lookup by type below can
    // find its qid.
    host::QueueController::addQueueInfo(reply.dictionary("queue"));
    // One work of this type runs at a time, so the second is refused until the first has ended.
    EXPECT_EQ(errorOf(research(2)), "host_queue_busy");
    EXPECT_EQ(host::QueueController::getMinTimeQidByType(TYPE_SCIENCE), qid);
    // One second past the 600 that the work takes. The clock alone ends nothing here: the wait
    // runs the frames in which the end is noticed.
    host.setClock(host.worldTime() + 601);
    wait(0.1);
    EXPECT_EQ(learned, 1);

    research(10);
    // Read after the 5 gold for the start were paid, so the difference of 10 is the price of
    // finishing alone. The work ends within the call, without a wait.
    const double gold = host.player().gold();
    HostRef::named("QueueController").call("startCCDQueue", qid, "", false, 1, "", 1);
    EXPECT_EQ(learned, 11);
    EXPECT_EQ(host.player().gold(), gold - 10);

    research(100);
    const double items = host.player().items(kSpeedUp);
    // Two items end the work. The third call finds nothing left to shorten and must not take an
    // item.
    for (int i = 0; i < 3; ++i) HostRef::named("QueueController").call("startCCDQueue", qid, kSpeedUp);
    EXPECT_EQ(learned, 111);
    EXPECT_EQ(host.player().items(kSpeedUp), items - 2);
}

TEST_F(LocalGameTest, ABuildingGetsItsLevelAndQuestsHearOfIt) {
    constexpr int kBarracks = 410000001;
    std::string heard;
    host.deeds().listen([&](const Deed& deed) {
        // The deed names the building by 410000, without the last three digits of 410000001,
        // because it tells the kind and not the single building.
        if (deed.did == Did::RaisedBuilding) heard = deed.id + " " + std::to_string(deed.level);
    });
    // Shortens the upgrade to 60 seconds, so that moving the clock by 61 is enough to end it.
    host.set("GlobalData", {{"imperialInfo.410000001.time_need", 60}});
    HostRef::named("FunBuildController").call("startUpFunBuild", kBarracks, 0, false, 0);
    EXPECT_EQ(FunBuildController::getFunbuildForLua(kBarracks).state(), BUILDING_IS_UPGRADED);
    host.setClock(host.worldTime() + 61);
    wait(0.1);
    EXPECT_EQ(FunBuildController::getFunbuildForLua(kBarracks).level(), 17);
    EXPECT_EQ(heard, "410000 17");
}

TEST_F(LocalGameTest, SoldiersAreTrainedForResourcesAndArriveWhenTheirQueueEnds) {
    // This dictionary shares its content with the host's, so reading it again later shows the
    // current number of free soldiers.
    const Dictionary soldiers = host.object("GlobalData")->data.dictionary("armyList").dictionary("107010");
    const double before = soldiers.number("free"), food = GlobalData::resourceInfo().totalFood();
    const auto train = [&] { host.server().send("army.add", {{"id", "107010"}, {"num", 50}, {"gold", false}}); };
    train();
    // 50 soldiers at 420 food each make 21000, taken as soon as the request is sent. The soldiers
    // themselves join when the queue ends.
    EXPECT_EQ(GlobalData::resourceInfo().totalFood(), food - 21000);
    EXPECT_EQ(soldiers.number("free"), before);
    host.setClock(host.worldTime() + 1400);
    wait(0.1);
    EXPECT_EQ(soldiers.number("free"), before + 50);
    EXPECT_EQ(host.deeds().total(Did::Trained, "107010"), 50);
}

TEST_F(LocalGameTest, APackBringsWhatItHoldsOnce) {
    host.object("LiBaoController")
        ->data.set("firstPaySign", "0");  // the first purchase brings a gift, and events add theirs
    // Clears the other sources of rewards, so that the differences below come from the pack alone.
    host.object("ActivityController")->data.set("activities", Array());
    host.object("RepayController")->data.clear();
    const double gold = host.player().gold(), items = host.player().items(kSpeedUp);
    // The same pack is asked for twice in a row before an answer, yet it brings 1200 gold and 10
    // items once, not 2400 and 20.
    for (int i = 0; i < 2; ++i) HostRef::named("LuaController").call("callPayment", "9101");
    wait(1);
    EXPECT_EQ(host.player().gold(), gold + 1200);
    EXPECT_EQ(host.player().items(kSpeedUp), items + 10);
}

}  // namespace
