/*
 * Drives the shared hero manager through small configuration rows and server replies, and checks
 * what heroes, skills, offices, prisoners and refines then report. A test usually configures hero
 * 1 first, then feeds further tables, stubbed controllers or replies, and reads the result back
 * through the hero, the manager or the functions offered to the host. State lives in singletons,
 * so the fixture empties the manager on both sides of a test and fixes the clock. The request
 * tests go one step further: they read the lines a call sends, hand back an answer and look at
 * what it changed.
 */
#include "game/hero/HeroInfo.h"

#include "CommonLib/Config.h"
#include "CommonLib/HostFunctions.h"
#include "CommonLib/LuaCmdController.h"
#include "game/hero/HeroManager.h"
#include "host/Json.h"
#include "host/PlayerInfo.h"
#include "host/ToolController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// A text that does not parse falls back to an empty Value instead of stopping the test, so a typo
// in a row shows up only as failed expectations further on.
Dictionary read(std::string_view text) { return json::parse(text).value_or(Value()).dictionary(); }

class HeroTest : public LocalHostTest {
protected:
    HeroTest() {
        heroes().purge();
        // Seconds, whereas the times in server replies are milliseconds. Buffs, and the day that
        // free refines belong to, are measured against this moment.
        host.setClock(1000000);
        turn("breach_up", true);
    }
    ~HeroTest() override { heroes().purge(); }

    /// Switches are remembered while the login data of another test stands.
    void turn(const char* name, bool on) {
        // Setting the host's switches is not enough: the remembered ones have to be read again, so
        // the two calls belong together and in this order.
        host.setSwitches({{name, on}});
        functionOpenKeyInit();
    }
    /// A hero of these fields, as the store builds him.
    HeroPtr configure(const char* fields, const char* sent = nullptr) {
        // The table has to be in place before the heroes are built from it, and the reply comes
        // last because it fills in a hero that already exists. The purge drops the heroes of an
        // earlier call, so a pointer kept from before is no longer the one the manager holds.
        host.setConfig({{"general_base", Dictionary{{"1", read(fields)}}}});
        heroes().purge();
        heroes().initHeroInfoFromXML();
        if (sent) heroes().refreshInfo({read(sent)});
        return heroes().getHeroInfoById(1);
    }
};

TEST_F(HeroTest, StarsFallBackToTheConfiguredOnesAndCostWhatTheNextOneAsks) {
    const char* row =
        R"({"id": "1", "base_star": "2", "max_star": "3", "star_goods": "100;1|100;2", "base_skill_3": "7;8"})";
    // A sent star of 0 counts as none, so base_star 2 applies. The cost is the entry numbered like
    // the current star: at star 2 that is the second, "100;2". The skill shown is the first one of
    // the next star, 7 out of base_skill_3.
    const HeroPtr hero = configure(row, R"({"id": 1, "star": 0})");
    EXPECT_EQ(hero->getCurStar(), 2);
    EXPECT_EQ(hero->getNextStarCostIdAndNum(), (ItemCost{100, 2}));
    EXPECT_EQ(hero->getNextStarUnlockSkillId(), "7");
    // Star 3 equals max_star, so there is no next star, and both the cost and the skill come back
    // empty instead of reading past the lists.
    hero->star = 3;
    EXPECT_EQ(hero->getNextStarCostIdAndNum(), ItemCost());
    EXPECT_EQ(hero->getNextStarUnlockSkillId(), "");
    EXPECT_EQ(configure(R"({"id": "1", "max_star": ""})")->getMaxStar(), 1);
}

TEST_F(HeroTest, ABreakthroughStandsAtEachConfiguredLevel) {
    const HeroPtr hero =
        configure(R"({"id": "1", "max_level": "40", "breach_level": "10;20;30", "breach_goods": "5;1|5;2|5;3"})");
    struct Case {
        int level;
        const char* breach;
        int last, next;
        ItemCost cost;
    };
    // A level above a breakthrough implies that it was made, but standing exactly on it does not:
    // level 20 still has 20 ahead, level 15 has 10 behind. A recorded list can reach further than
    // the level, as "10;20" does at level 15, which gives 20 and 30. After the last configured
    // breakthrough, max_level 40 is the next bound and costs nothing.
    const Case cases[] = {
        {10, "", 0, 10, {5, 1}},       {15, "", 10, 20, {5, 2}},     {20, "", 10, 20, {5, 2}}, {30, "", 20, 30, {5, 3}},
        {15, "10;20", 20, 30, {5, 3}}, {15, "10;20;30", 30, 40, {}}, {35, "", 30, 40, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.level) + " " + c.breach);
        hero->level = c.level;
        hero->breach = c.breach;
        EXPECT_EQ(hero->getLastBreach(), c.last);
        EXPECT_EQ(hero->getNextBreach(), c.next);
        EXPECT_EQ(hero->getNextBreachCostIdAndNum(), c.cost);
    }
    turn("breach_up", false);
    EXPECT_EQ(hero->getNextBreach(), 40);
}

TEST_F(HeroTest, AHeroWithoutFragmentsIsPlain) {
    // Mixture "m" has no row yet, so the quality falls back to 1, the fragment count to 0, and
    // nothing is enough.
    const HeroPtr hero = configure(R"({"id": "1", "jobtype": "0", "mixture": "m"})");
    EXPECT_EQ(hero->getQulity(), 1);
    EXPECT_EQ(hero->getFracNum(), 0);
    EXPECT_FALSE(hero->fracEnough());
    EXPECT_EQ(hero->getTypeIcon(), "n_icon_zhanzheng.png");
    // The same hero picks up the row that arrives now, so the mixture is looked up when asked and
    // not when he is built. Owning exactly the 5 required fragments is enough.
    host.setConfig({{"new_hero_mixture", read(R"({"m": {"quality": "3", "item": "300", "number": "5"}})")}});
    host.setItems({{"300", 5}});
    EXPECT_EQ(hero->getQulity(), 3);
    EXPECT_TRUE(hero->fracEnough());
    // A quality sent by the server outranks the configured 3.
    hero->updateServerData(read(R"({"quality": 4})"));
    EXPECT_EQ(hero->getQulity(), 4);
}

TEST_F(HeroTest, BaseSkillsComeWithStarsAndGrowByLevel) {
    const HeroPtr hero =
        configure(R"({"id": "1", "max_star": "3", "base_skill": "11;12", "base_skill_2": "13", "base_skill_3": ""})",
                  R"({"id": 1, "star": 1})");
    host.setConfig(
        {{"skills", read(R"({"13": {"general": "1", "base": "5", "add": "2.5", "sign": "1", "type_value": "0",
        "max_lv": "5", "item": "201;202;203;204", "num": "1;2;3;4"}, "14": {"max_lv": "2", "item": "201"}})")}});
    std::string all;
    // The list holds the skills of all stars, including those he has not reached; the empty
    // base_skill_3 adds no entry.
    for (const auto& skill : hero->getAllBaseSkillInfo()) all += skill.id() + " ";
    EXPECT_EQ(all, "11 12 13 ");
    const NewHeroBaseSkillInfo skill("13");
    // Skill 13 stands in base_skill_2 and so needs star 2, while the hero has star 1.
    EXPECT_EQ(skill.getObtainStarOfHero(), 2);
    EXPECT_FALSE(skill.isObtain());
    // Level 0 is worth nothing, not base less one step. From level 1 on the value is base + add *
    // (level - 1): level 3 gives 5 + 2.5 * 2 = 10 and level 2 gives 7.5. Whole numbers are written
    // without decimals.
    EXPECT_EQ(skill.getValueByLevel(0), 0);
    EXPECT_EQ(skill.getAddDescriptionByLevel(3), "+10%");
    EXPECT_EQ(skill.getAddDescriptionByLevel(2), "+7.5%");
    // Going up from level 2 takes the second item with the second number. Level 0 and the maximum
    // level 5 have no cost.
    EXPECT_EQ(skill.getUpCostIdAndNumByLevel(2), (ItemCost{202, 2}));
    EXPECT_EQ(skill.getUpCostIdAndNumByLevel(0), ItemCost());
    EXPECT_EQ(skill.getUpCostIdAndNumByLevel(5), ItemCost());
    // Skill 14 names an item but no number, so no cost can be formed, and the result is empty.
    EXPECT_EQ(NewHeroBaseSkillInfo("14").getUpCostIdAndNumByLevel(1), ItemCost());
    // The skill object was made earlier and still sees this level, because it asks the hero named
    // in its row each time.
    hero->baseSkillLevelMp["13"] = 3;
    EXPECT_EQ(skill.getNowValue(), 10);
    // A skill that no hero has gets a star far beyond reach instead of 0, which would read as
    // already obtained.
    EXPECT_EQ(NewHeroBaseSkillInfo("99").getObtainStarOfHero(), 10000);
}

TEST_F(HeroTest, AnActiveSkillTellsItsValueAndItsRest) {
    configure(R"({"id": "1"})");
    host.setTexts({{"line", "A{0}"}, {"5502544", ",for {0}"}, {"5502545", ",rest {0}"}});
    // Rows add up from call to call: a later row overwrites the fields it names and keeps the
    // others. That is why the second description still has its "line" text and base 10, and why
    // the order of the expectations matters.
    const auto describe = [&](const char* row) {
        host.setConfig({{"general_skill", Dictionary{{"21", read(row)}}}});
        return NewHeroActiveSkillInfo("21").getDesStr();
    };
    // The first of the base values is shown, with a percent sign for type_value 0 and plain for 1.
    // The rest is told in minutes: 480 / 60 = 8, and 90 gives 1.5.
    EXPECT_EQ(describe(R"({"description1": "line", "base": "10;20", "type_value": "0", "cd_time": "480"})"),
              "A10%,rest 8");
    EXPECT_EQ(describe(R"({"description1_duration": "2", "type_value": "1", "cd_time": "90"})"), "A10,for 2,rest 1.5");

    // Equipment shortens the rest and raises the value; never below nothing.
    host.set("EquipmentController", read(R"({"FindOnEquipBySite": {"2": {"1": "u1"}, "*": ""},
        "getMyEquipInfoByUuid": {"u1": {"getEffectValueByNum": {"7": 25, "8": 3, "9": 110}, "isSuitEquip": false}}})"));
    // Effect 7 takes 25 percent off the rest, 480 * 0.75 = 360 seconds or 6 minutes, and effect 8
    // adds 3 to the base of 10.
    EXPECT_EQ(describe(R"({"general": "1", "cdtime_effect": "7", "base_effect": "8", "cd_time": "480"})"),
              "A13,for 2,rest 6");
    // Effect 9 is 110 percent, which would make the rest negative; it is held at 0.
    EXPECT_EQ(describe(R"({"cdtime_effect": "9"})"), "A13,for 2,rest 0");
}

TEST_F(HeroTest, ASuitGivesTheBonusesOfEveryTierReached) {
    const HeroPtr hero = configure(R"({"id": "1"})");
    host.set("EquipmentController", read(R"({"FindOnEquipBySite": {"5": "", "*": "u"},
        "getMyEquipInfoByUuid": {"u": {"getEffectValueByNum": {"7": 1}, "isSuitEquip": true, "getSuitId": 4}},
        "getSuitInfoById": {"4": {"getSuitBuffInfoByNeedCnt": {
            "2": {"isAppliedToHero": {"1": true}, "getEffectValueByNum": {"7": 10}},
            "4": {"isAppliedToHero": {"1": true}, "getEffectValueByNum": {"7": 100}},
            "6": {"isAppliedToHero": {"1": true}, "getEffectValueByNum": {"7": 1000}}}}}})"));
    // One site is empty and five pieces are worn, each giving 1. Five pieces reach the tiers of 2
    // and 4 but not 6, so the sum is 5 + 10 + 100.
    EXPECT_EQ(hero->getStaticEffValueOnEquipAndSuit(7), 115);
    host.set("EquipmentController", {{"getSuitInfoById.4.getSuitBuffInfoByNeedCnt.4.isAppliedToHero", false}});
    // A tier that does not apply to this hero is left out without blocking the others: 5 + 10.
    EXPECT_EQ(hero->getStaticEffValueOnEquipAndSuit(7), 15);
}

TEST_F(HeroTest, AListOfHeroesIsTakenEntryByEntry) {
    configure(R"({"id": "1"})");
    // Hero 404 is not configured and must not keep the next entry from being taken. The skill with
    // an empty id is dropped as well.
    heroes().initHeroInfo(read(R"({"generallist": [{"id": "404"}, {"id": 1, "level": 3,
        "skillInfo": [{"skillId": 50, "endTime": 5000, "actTime": 3000000001000, "state": 1}, {"skillId": ""}], "talent": [{"id": 9, "level": 2}]}],
        "generalBuyList": [{"generalId": 1, "buyCountType2": 4}]})"));
    EXPECT_TRUE(heroes().getHeroInfoById("1")->isObtain());
    ASSERT_EQ(heroes().getHeroSkillInfo().size(), 1u);
    const HeroLearnedSkill& skill = heroes().getHeroSkillInfo().at("50");
    // Milliseconds become seconds. The actTime would be 3000000001 seconds, more than a signed
    // 32-bit number holds, and comes out as 0.
    EXPECT_EQ(skill.endTime, 5);
    EXPECT_EQ(skill.actTime, 0);
    EXPECT_EQ(skill.ownerId, "1");
    EXPECT_EQ(heroes().getHeroTalentInfo("1")->at("9"), 2);
    // A null list changes nothing, so the count of 4 survives. The kinds that were never sent
    // stand at -1, which keeps "not told" apart from zero.
    heroes().initHeroInfo({{"generalBuyList", Value()}});
    EXPECT_EQ(*heroes().getBuyCounts("1"), (HeroBuyCounts{-1, 4, -1, -1}));
    // Skills stay when none are sent; talents go.
    heroes().refreshInfo({read(R"({"id": 1, "skillInfo": []})")});
    EXPECT_EQ(heroes().getHeroSkillInfo().size(), 1u);
    EXPECT_TRUE(heroes().getHeroTalentInfo("1")->empty());
}

TEST_F(HeroTest, ASkillGoesWithTheTalentThatBroughtIt) {
    configure(R"({"id": "1"})",
              R"({"id": 1, "skillInfo": [{"skillId": 50}, {"skillId": 51, "endTime": 9000}, {"skillId": 52}]})");
    host.setConfig({{"general_skill", read(R"({"50": {"general_ab": "7"}, "51": {"general_ab": "7"}, "52": {}})")}});
    // Skills 50 and 51 are tied to talents by general_ab. Level 0 counts as not learned and takes
    // 51 away, while 52 names no talent group and is left alone.
    heroes().replaceTalents("1", {{"50", 1}, {"51", 0}}, 0);
    EXPECT_TRUE(heroes().getHeroSkillInfo().contains("50"));
    EXPECT_FALSE(heroes().getHeroSkillInfo().contains("51"));
    EXPECT_TRUE(heroes().getHeroSkillInfo().contains("52"));
    // Learned again, it rests on.
    host.setConfig({{"general_skill", read(R"({"51": {"general_ab": "7", "type": "1"}})")}});
    // The end time of 9000 milliseconds was sent before the skill was lost, so the manager has to
    // remember it across the removal.
    heroes().replaceTalents("1", {{"51", 1}}, 0);
    EXPECT_EQ(heroes().getHeroSkillInfo().at("51").endTime, 9);
}

TEST_F(HeroTest, ARefineReplyChangesOneHero) {
    const HeroPtr hero = configure(R"({"id": "1"})");
    heroes().refreshRefine(read(
        R"({"infoDic": {"id": 1}, "growvalue": 1, "refinepropertylist": [{"index": 1, "id": 2, "value": 3, "maxvalue": 4, "lock": 0}, {"index": 2}],
        "canbackrefinepropertylist": [{"index": 1}], "buff": [{"effectid": 7, "effectvalue": 2, "begintime": 1000, "endtime": 2000000000}]})"));
    ASSERT_EQ(hero->propertyList.size(), 2u);
    // The flag is the reverse of the number sent: lock 0 means locked. A missing lock means open.
    EXPECT_TRUE(hero->propertyList[0].isLock);
    EXPECT_FALSE(hero->propertyList[1].isLock);
    EXPECT_TRUE(hero->canBack && hero->growvalue);
    // The end of 2000000000 milliseconds is second 2000000, and that second itself no longer
    // counts.
    EXPECT_EQ(hero->getBuffValue(7, 1999999), 2);
    EXPECT_EQ(hero->getBuffValue(7, 2000000), 0);
    EXPECT_EQ(heroes().getHeroEffectInfo("1")->size(), 1u);
    // What else changes about him leaves the rolled values to be saved.
    heroes().refreshInfo({read(R"({"id": 1, "level": 3, "refinepropertylist": [{"index": 1}, {"index": 2}]})")});
    EXPECT_TRUE(hero->canBack);
    EXPECT_EQ(heroes().getHeroProperty(1, "level").integer(), 3);
    EXPECT_FALSE(heroes().getHeroProperty(2, "level"));
    // A refine reply without lists keeps the rolled properties and, even with an empty buff list,
    // the effects, but clears both flags.
    heroes().refreshRefine(read(R"({"infoDic": {"id": 1}, "buff": []})"));
    EXPECT_EQ(hero->propertyList.size(), 2u);
    EXPECT_FALSE(hero->canBack || hero->growvalue);
    EXPECT_EQ(hero->effect.size(), 1u);
    // A reply about nobody leaves the gold alone too.
    host.set("GlobalData", {{"playerInfo.gold", 5}});
    heroes().refreshRefine(read(R"({"infoDic": {"id": 2}, "gold": 9})"));
    EXPECT_EQ(GlobalData::playerInfo().gold(), 5);
}

TEST_F(HeroTest, FreeRefinesComeBackEveryDay) {
    // Three free refines a day less the one used leaves 2.
    heroes().initHeroDataConfigData(
        read(R"({"dataConfig": {"general_random_effect": {"k4": 3}}, "mixedInfo": {"generalRefineCount": 1}})"));
    EXPECT_EQ(heroes().getRefineCanUseNum(), 2);
    // Asking for 2 - 3 = -1 is held at 0.
    heroes().setRefineCanUseNum(heroes().getRefineCanUseNum() - 3);
    EXPECT_EQ(heroes().getRefineCanUseNum(), 0);
    host.setClock(1000000 + 86400);
    EXPECT_EQ(heroes().getRefineCanUseNum(), 3);
    heroes().setRefineCanUseNum(2);
    EXPECT_EQ(heroes().getRefineCanUseNum(), 2);
    // They aren't the next player's.
    heroes().purge();
    EXPECT_EQ(heroes().getRefineCanUseNum(), 2);
    // Login data without a used count starts again from zero used, so all 3 are free; until it
    // arrives the old number stands, even after a purge.
    heroes().initHeroDataConfigData({});
    EXPECT_EQ(heroes().getRefineCanUseNum(), 3);
}

TEST_F(HeroTest, PrisonersAreKeptByOwnerAndHero) {
    heroes().initPrisonerInfo(read(
        R"({"prisonlist": [{"owneruid": 123, "generalid": 53501, "killtime": 9000, "oplist": [{"type": 2, "time": 5000}]}, 7]})"));
    ASSERT_EQ(heroes().getPrisonerInfo().size(), 1u);
    // The key is the owner's id directly followed by the hero's: 123 and 53501 make "12353501".
    const HeroPrisoner& prisoner = heroes().getPrisonerInfo().at("12353501");
    EXPECT_EQ(prisoner.killTime, 9);
    EXPECT_EQ(prisoner.insultTime.at(HeroInsultType::Enslave), 5);
    // An insult that was not sent still has an entry, at time 0, so callers can look it up without
    // checking first.
    EXPECT_EQ(prisoner.insultTime.at(HeroInsultType::Lash), 0);
    heroes().refreshPrisonerInfo(read(R"({"prisonlist": [{"owneruid": 5, "generalid": 6}]})"));
    // A reply without the list leaves the prisoners as they are; only a list that is present and
    // empty clears them.
    heroes().initPrisonerInfo({});
    EXPECT_EQ(heroes().getPrisonerInfo().size(), 2u);
    heroes().initPrisonerInfo({{"prisonlist", Array()}});
    EXPECT_TRUE(heroes().getPrisonerInfo().empty());
}

TEST_F(HeroTest, TheFirstOpenOfficeWithAnEffectCounts) {
    turn("general_official", true);
    host.setConfig({{"general_official",
                     read(R"({"10": {"order": "2", "pos_num": "3", "effect_show": "7", "unlock_person_num": "3"},
        "20": {"order": "10", "pos_num": "2", "effect_show": "5|7;8", "unlock_person_num": "1|2"},
        "53830": {"order": "1", "effect_show": "6", "unlock_person_num": "x"}})")}});
    const HeroPtr hero = configure(R"({"id": "1"})");
    // The second buff ends at the very second the clock shows and is over, so only the 10 remains
    // to be shared out.
    hero->effect = {{7, 10, 0, 2000000}, {7, 50, 0, 1000000}};
    heroes().initHeroDataConfigData(read(R"({"dataConfig": {"general_official": {"k2": 1, "k3": 0.5, "k4": 0.25}}})"));
    // Order 10 stands ahead of orders 2 and 1.
    EXPECT_EQ(heroes().getHeroOfficeInfo().front().id(), "20");

    heroes().refreshOfficeInfo(
        {read(R"({"id": 20, "master": "", "adjutant": "1"})"), read(R"({"id": "53830", "master": "1"})")});
    // The seats that the server names unlock it, free ones included.
    EXPECT_EQ(getHeroEffectValue(7, "any"), 5);
    EXPECT_EQ(heroes().getOfficeNumByOfficeId(20), 2);
    EXPECT_EQ(heroes().getOfficeOccupyNumByOfficeId(20), 1);
    EXPECT_EQ(callHostFunction("getHeroIdByBuildingKey", {"400000000"}), "1");
    EXPECT_EQ(callHostFunction("getHeroIdByBuildingKey", {"419000000"}), "");
    // With only the master named there is one seat, too few for the second group, and the effect
    // is gone although the hero still holds the office.
    heroes().refreshOfficeInfo({read(R"({"id": 20, "master": "1"})")});
    EXPECT_EQ(getHeroEffectValue(7, "any"), 0);
    EXPECT_EQ(HeroManager::getLabelHeightByOfficeId("1|2"), 0);
    EXPECT_EQ(HeroManager::getLabelHeightByOfficeId("1|2|3|4"), 33);
}

TEST_F(HeroTest, TheHostSeesGuardsAndFreeHeroes) {
    // With no heroes built the answer is no value at all; once one is configured but not owned it
    // is an empty list.
    EXPECT_FALSE(callHostFunction("getAllHeroId"));
    const HeroPtr hero = configure(R"({"id": "1"})");
    EXPECT_EQ(callHostFunction("getAllHeroId").array().size(), 0u);
    heroes().refreshInfo({read(R"({"id": 1, "state": 1})")});
    EXPECT_EQ(callHostFunction("getCanMarchHeroId"), Value(Array{"1"}));
    // State 2 with a building makes him a guard: he can no longer march, and his effect counts for
    // that building only, not for an empty key.
    heroes().refreshInfo({read(R"({"id": 1, "state": 2, "buildUuid": "b1"})")});
    hero->effect = {{7, 10, 0, 2000000}};
    EXPECT_EQ(callHostFunction("getCanMarchHeroId").array().size(), 0u);
    EXPECT_EQ(callHostFunction("getHeroIdByBuildingKey", {"b1"}), "1");
    EXPECT_EQ(getHeroEffectValue(7, "b1"), 10);
    EXPECT_EQ(getHeroEffectValue(7, ""), 0);
    EXPECT_EQ(callHostFunction("getHeroInfoById", {"1"}).dictionary().text("buildUuid"), "b1");
    EXPECT_FALSE(callHostFunction("getHeroInfoById", {"1"}).dictionary().has("effect"));
    // The id has to be text; a number finds nobody.
    EXPECT_TRUE(callHostFunction("getHeroInfoById", {1}).dictionary().empty());
    EXPECT_FALSE(callHostFunction("getHeroInsultAnimation", {2}));
}

TEST_F(HeroTest, ASkillGivesWayToItsLearnedSuccessor) {
    configure(R"({"id": "1", "max_level": "10"})");
    host.setConfig(
        {{"general_skill",
          read(
              R"({"A": {"general": "1", "type": "1", "learn_lv": "1", "replace": "B"}, "B": {"general": "1", "type": "1", "replace": "F"},
        "F": {"general": "1", "type": "1"},
        "C": {"general": "1", "type": "1", "learn_lv": "11"}, "D": {"general": "1", "type": "2"}, "E": {"general": "404", "type": "1"}})")}});
    // B and F wait behind A until they are learned. C needs level 11 of a hero who ends at 10, D
    // is of another type, and the hero of E does not exist.
    EXPECT_EQ(heroes().getAllActiveSkillIds(), std::vector<std::string>{"A"});
    EXPECT_EQ(heroes().getListedSkillIds("1"), std::vector<std::string>{"A"});
    // Learning B hides A. F follows B but is not learned, so the chain stops at B.
    heroes().refreshInfo({read(R"({"id": 1, "skillInfo": [{"skillId": "B"}]})")});
    EXPECT_EQ(heroes().getAllActiveSkillIds(), std::vector<std::string>{"B"});
}

/// Requests, and what their answers change.
class HeroRequestTest : public HeroTest {
protected:
    HeroRequestTest() {
        // Answers come back as host events. Passing their data to the command controller, as the
        // scripts would, lets the pending command run its own handler.
        host.features.onFireEvent = [](std::string_view, const Value& data, std::string_view) {
            LuaCmdController::getInstance().onGetCmdBack(data.dictionary());
        };
        // The controller outlives a test, so commands still waiting from an earlier one are
        // dropped. Then the lines that the setup itself wrote are thrown away.
        LuaCmdController::getInstance().purge();
        said();
    }
    /// The lines of what `ask` sends and the answer brings.
    std::vector<std::string> answer(const std::function<void()>& ask, const char* command, const char* params) {
        ask();
        // Reading the lines also empties them, so what is returned below comes from the answer
        // alone.
        said();
        host.reply(command, json::parse(params).value());
        return said();
    }
    static int held(int item) { return ToolController::getToolInfoByIdForLua(item).getCNT(); }
};

using Lines = std::vector<std::string>;

TEST_F(HeroRequestTest, ASkillIsUsedAtOnceOrOnATile) {
    heroes().useSkill(1, "");
    EXPECT_EQ(said(), Lines());
    heroes().useSkill(1, "86201");
    EXPECT_EQ(said(), (Lines{R"({"command":"newgeneral.skilluse","params":{"id":1,"skillId":"86201"}})"}));
    host.reply("newgeneral.skilluse", Dictionary());
    EXPECT_EQ(said(), (Lines{R"({"notify":"hero_info_refresh"})"}));

    // This skill needs a tile, so it opens the choice on the map and sends nothing until the saved
    // data is used.
    heroes().useSkill(1, "86202");
    for (const std::string& line : said()) EXPECT_EQ(line.find("skilluse"), std::string::npos);
    EXPECT_EQ(HostRef::named("WorldController").get<int>("openAddResourceType"), 6);
    // The player may have to log in again before he has chosen.
    heroes().purge();
    // The resType may be 1 or 3 from one call to the next, so asking repeatedly checks that no
    // other value turns up. The chosen skill has to last through the purge and all the rounds.
    for (int i = 0; i < 20; ++i) {
        heroes().useHeroSkillBySaveData({{"points", 77}});
        const std::string sent = said().at(0);
        EXPECT_NE(sent.find(R"("points":[77])"), std::string::npos);
        EXPECT_TRUE(sent.find(R"("resType":1)") != std::string::npos ||
                    sent.find(R"("resType":3)") != std::string::npos)
            << sent;
    }
    host.reply("newgeneral.skilluse", Dictionary());
    EXPECT_EQ(said().back(), R"({"notify":"msg_post_use_skill_result"})");
}

TEST_F(HeroRequestTest, TheHostFeedsAHeroAsManyAsItNames) {
    configure(R"({"id": "1"})");
    said();
    // A missing count sends nothing, whereas an explicit 0 is passed on.
    callHostFunction("addHeroExperience", {"1", "u"});
    EXPECT_EQ(said(), Lines());
    callHostFunction("addHeroExperience", {"1", "u", 0});
    EXPECT_EQ(said().back(), R"({"command":"newgeneral.addexp","params":{"id":1,"goods":"u","count":0}})");
}

TEST_F(HeroRequestTest, CountsAreSetOrRaised) {
    host.setItems({{"300", 5}, {"301", 5}, {"302", 0}});
    host.set("GlobalData", {{"playerInfo.gold", 100}});
    // The count in a purchase is added to what is held, 5 + 3 = 8, while the gold is the new
    // total.
    EXPECT_EQ(answer([&] { heroes().buyHeroFragment(1, 2, 3); }, "newgeneral.buy",
                     R"({"itemId": "300", "count": 3, "gold": 40})"),
              (Lines{R"({"notify":"city_resources_update"})", R"({"notify":"hero_fregment_refresh"})"}));
    EXPECT_EQ(held(300), 8);
    EXPECT_EQ(GlobalData::playerInfo().gold(), 40);
    // The first fragments of a kind count too.
    answer([&] { heroes().buyHeroFragment(1, 2, 1); }, "newgeneral.buy", R"({"itemId": "302", "count": 5})");
    EXPECT_EQ(held(302), 5);
    // Here the count is what remains: 5 becomes 2, not 7.
    answer([&] { heroes().recruitHero(1); }, "newgeneral.recruit", R"({"itemId": "301", "count": 2})");
    EXPECT_EQ(held(301), 2);
}

TEST_F(HeroRequestTest, APrisonerIsSetFree) {
    host.setTexts({{"164923", "free"}});
    heroes().initPrisonerInfo(read(R"({"prisonlist": [{"generalid": 7}, {"owneruid": 1, "generalid": 7}]})"));
    // The answer decides who goes. It names no owner, so the entry keyed "7" is removed and "17"
    // stays, although the request named owner 1.
    EXPECT_EQ(answer([&] { heroes().freeHero("1", "7"); }, "robgeneral.free", R"({"generalid": "7"})"),
              (Lines{R"({"hint":"free"})", R"({"notify":"hero_prisoner_info_refresh"})"}));
    EXPECT_TRUE(heroes().getPrisonerInfo().contains("17"));
    EXPECT_EQ(heroes().getPrisonerInfo().size(), 1u);
}

TEST_F(HeroRequestTest, OnlyTheLatestGarrisonIsToldOfTheAnswer) {
    std::string told;
    heroes().heroGarrison(1, "b1", [&] { told += "first"; });
    // There is room for one waiting callback. This request replaces the first, whose answer then
    // tells nobody.
    heroes().cancleGarrison(1, "b1", [&] { told += "second"; });
    host.reply("newgeneral.garrison", Dictionary());
    EXPECT_EQ(told, "");
    host.reply("newgeneral.canclegarrison", read(R"({"generallist": []})"));
    EXPECT_EQ(told, "second");
}

}  // namespace
