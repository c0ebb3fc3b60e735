/*
 * Checks what the commands for training, collecting and curing soldiers make of the server's
 * replies, with fakes in place of the host. A reply is handed straight to the command, and its
 * effect is read from the notifications posted, the calls counted on the fakes, and the army and
 * the player. These two dictionaries are shared with the fakes, so what a command writes into them
 * shows in the test's own fields.
 */
#include "game/command/NewArmyCommands.h"

#include "tests/FakeHost.h"

namespace {

class NewArmyCommandsTest : public HostTest {
protected:
    // The army can be reached as a property and through getArmyInfoById, and both lead to the same
    // data; another id gives an empty value. Texts come back as their own keys.
    NewArmyCommandsTest() {
        global.properties.set("armyList", Dictionary{{"107119", army}});
        global.properties.set("playerInfo", player);
        global.answers["getArmyInfoById"] = [this](const Values& arguments) {
            return arguments[0].text() == "107119" ? Value(army) : Value();
        };
        host("LuaController").answers["getLang"] = [](const Values& arguments) { return arguments[0]; };
    }

    /// What a reply posts, in order.
    std::string posted(LuaCommandBase& command, const Dictionary& params) {
        // Drops the notifications of earlier replies. The counts on the other fakes run on through
        // the test, so a second reply adds to them.
        notifications.calls.clear();
        EXPECT_TRUE(command.handleReceive({{"cmd", command.getName()}, {"params", params}}));
        std::string names;
        // The first argument of a call is the notification's name. Joining the names checks their
        // order as well.
        for (const auto& [operation, arguments] : notifications.calls) names += arguments[0].text() + " ";
        return names;
    }

    Dictionary army{{"armyId", "107119"}, {"free", 5}, {"finishTime", 99}};
    Dictionary player{{"armyPower", 500}, {"addPower", 40}};
    FakeObject& global = host("GlobalData");
    FakeObject& notifications = host("CCSafeNotificationCenter");
    FakeObject& utils = host("CCCommonUtilsForLua");
    FakeObject& sprites = host("CCLoadSprite");
    FakeObject& queues = host("QueueController");
    FakeObject& hud = host("UIComponent");
};

TEST_F(NewArmyCommandsTest, TakesOnlyItsOwnReplies) {
    const auto command = std::make_shared<TrainSoldierCmd>("107119", 30, false);
    EXPECT_FALSE(command->handleReceive({{"cmd", "army.cd"}, {"params", Dictionary()}}));
    // A reply without params is claimed by its name, but nothing is done with it.
    EXPECT_TRUE(command->handleReceive({{"cmd", "army.add"}}));
    EXPECT_TRUE(notifications.calls.empty());
}

TEST_F(NewArmyCommandsTest, TrainingCostsAndQueues) {
    const auto command = std::make_shared<TrainSoldierCmd>("107119", 30, true);
    EXPECT_EQ(posted(*command, {{"gold", 70}, {"queue", Dictionary{{"uuid", "q"}}}}),
              "glory.train.success ");
    EXPECT_EQ(hud.count("updateGold"), 1);
    EXPECT_EQ(queues.count("addQueueInfo"), 1);
    // The reply doesn't tell the number in training; the 30 comes from the command itself.
    EXPECT_EQ(army.integer("train"), 30);
}

TEST_F(NewArmyCommandsTest, TrainsAtOnceWhereTheSwitchIsOn) {
    const auto command = std::make_shared<TrainSoldierImmediatelyCmd>("107119", 30, 1);
    const std::string done = "glory.train.success.immediate armyNumChange msg_update_army_data ";
    const Dictionary reply{{"free", 35}, {"queue", Dictionary{{"uuid", "q"}}}};
    EXPECT_EQ(posted(*command, reply), done);
    // With the switch off, the reply's 35 is left aside and the soldiers go into the queue.
    EXPECT_EQ(army.integer("free"), 5);
    EXPECT_EQ(queues.count("addQueueInfo"), 1);

    // With the switch on, the same reply is settled at once: the free soldiers become 35, the
    // finish time is cleared, and the queue's count stays at 1 from before.
    utils.answers["isTestPlatformAndServer"] = [](const Values&) { return true; };
    EXPECT_EQ(posted(*command, reply),
              "msg_collect_soldier_add_power armyNumChange msg_update_army_data msg_quick_troops_harvest " + done);
    EXPECT_EQ(army.integer("free"), 35);
    EXPECT_EQ(army.integer("finishTime"), 0);
    EXPECT_EQ(queues.count("addQueueInfo"), 1);
    // Without a free count there is nothing to settle, even with the switch on, and just the three
    // closing notifications go out.
    EXPECT_EQ(posted(*command, {}), done);
}

TEST_F(NewArmyCommandsTest, CollectingSettlesThePowerAddedAhead) {
    const auto command = std::make_shared<TrainSoldierCollectCmd>("107119", "u");
    EXPECT_EQ(posted(*command, {{"free", 35}}), "armyNumChange msg_update_army_data msg_quick_troops_harvest ");
    // The 40 were part of the 500 from the start. Success keeps them and merely clears the note of
    // what was added ahead.
    EXPECT_EQ(player.integer("armyPower"), 500);
    EXPECT_EQ(player.integer("addPower"), 0);
    ASSERT_EQ(sprites.count("doResourceByCommonIndex"), 2);
    EXPECT_EQ(sprites.calls[1].second[0].integer(), 201);

    player.set("addPower", 40);
    EXPECT_EQ(posted(*command, {{"errorCode", "1"}}), "");
    // A refusal takes the power back: 500 - 40 = 460. The note is cleared here too, so the 40
    // can't be taken off twice.
    EXPECT_EQ(player.integer("armyPower"), 460);
    EXPECT_EQ(player.integer("addPower"), 0);
    EXPECT_EQ(utils.count("flyText"), 0);
}

TEST_F(NewArmyCommandsTest, CuringTellsTheScreens) {
    // The army and the number to cure travel in one text, parted by a semicolon.
    const auto command = std::make_shared<Glory6CureWeaknessCmd>("107119;3", CURE_WITH_NONE);
    EXPECT_EQ(posted(*command, {}), "armyNumChange msg_troops_change glory6.close.cure ");
    EXPECT_EQ(posted(*command, {{"errorCode", ""}}), "") << "an empty error is one, too";
    EXPECT_EQ(utils.count("flyText"), 1);
    // The completed cure writes the new count into the army, 5 becoming 8, and posts nothing.
    EXPECT_EQ(posted(*std::make_shared<Glory6CureCompleteCmd>("u"),
                     {{"army", Array{Dictionary{{"id", "107119"}, {"free", 8}}}}}),
              "");
    EXPECT_EQ(army.integer("free"), 8);
}

}  // namespace
