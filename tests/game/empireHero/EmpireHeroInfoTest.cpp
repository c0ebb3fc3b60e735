/*
 * Checks what a hero works out from three sources: its own table row, the data the server sends,
 * and the shared configuration tables. Each test builds an EmpireHeroInfo from a row, feeds it
 * with updateServerData or updateEnergy, and then reads energy, state, costs, effects or stats.
 * Tables that a hero looks up are set on the local host before the hero is built.
 */
#include "game/empireHero/EmpireHeroInfo.h"

#include "game/empireHero/EmpireHeroManager.h"
#include "host/Json.h"
#include "tests/local/LocalHostFixture.h"

namespace {

// Text that cannot be parsed turns into an empty value's dictionary and does not fail here, so a
// slip in a table shows up only in the expectations.
Dictionary read(std::string_view text) { return json::parse(text).value_or(Value()).dictionary(); }

class EmpireHeroTest : public LocalHostTest {
protected:
    // The hall is shared by all tests, so it is emptied before and after each one.
    EmpireHeroTest() { heroHall().purge(); }
    ~EmpireHeroTest() override { heroHall().purge(); }
};

TEST_F(EmpireHeroTest, EnergyComesBackWithTime) {
    host.setClock(1000000);
    host.set("CCCommonUtilsForLua", {{"getEffectValueByNum", Dictionary{{"10106", 50}}}});
    struct Case {
        double energy;
        double secondsAgo;
        double expected;
    };
    // With the effect set to 50, 720 seconds bring 3 points and 100 seconds not yet one. Recovery
    // stops at 100, and 130 is cut down to it once time has passed. A last time that lies ahead of
    // the clock takes nothing away.
    const Case cases[] = {{50, 720, 53},  {50, 100, 50}, {99, 7200, 100}, {100, 10, 100},
                          {130, 10, 100}, {50, 0, 50},   {130, 0, 130},   {10, -0.5, 10}};
    EmpireHeroInfo hero(Dictionary{{"id", "1"}});
    for (const Case& c : cases) {
        SCOPED_TRACE(std::to_string(c.energy) + " after " + std::to_string(c.secondsAgo));
        // The server's time is in milliseconds. Zero seconds ago is sent as a time of 0, which
        // means that none is known, and the energy then stays as sent, even 130.
        hero.updateEnergy(
            {{"energy", c.energy}, {"lastEnergyTime", c.secondsAgo == 0 ? 0 : (1000000 - c.secondsAgo) * 1000}});
        EXPECT_EQ(hero.getHeroEnergy(), c.expected);
    }
}

TEST_F(EmpireHeroTest, AMarchHidesThePostThatAHeroHolds) {
    EmpireHeroInfo hero(Dictionary{{"id", "1"}});
    EXPECT_EQ(hero.getHeroState(), EmpireHeroState::Free);
    hero.updateServerData({{"garrisonPos", 2}});
    EXPECT_EQ(hero.getHeroState(), EmpireHeroState::Garrison);
    // Both are set, and the march wins.
    hero.updateServerData({{"garrisonPos", 2}, {"marchUuid", "m"}});
    EXPECT_EQ(hero.getHeroState(), EmpireHeroState::March);
}

TEST_F(EmpireHeroTest, QualityCostsWhatBothListsName) {
    EmpireHeroInfo hero(read(R"({"id": "1", "quality_item": "7|8|9", "item_num": "1|2", "max_level": "10|20|30"})"));
    EXPECT_EQ(hero.getMaxQuality(), 3);
    hero.updateServerData({{"quality", 2}});
    // Quality 2 takes the second entry of each list: item 8, twice.
    EXPECT_EQ(hero.getQulityCost(), (ItemCost{8, 2}));
    EXPECT_EQ(hero.getMaxLevel(), 20);
    hero.updateServerData({{"quality", 3}});
    // Item 9 has no number beside it, so there is no cost.
    EXPECT_EQ(hero.getQulityCost(), ItemCost());
    hero.updateServerData({{"quality", -1}});
    // A quality below 1 is treated as the first.
    EXPECT_EQ(hero.getQulityCost(), (ItemCost{7, 1}));
    hero.updateServerData({{"quality", 7}});
    // A quality beyond the list has no level to reach, and 0 is returned.
    EXPECT_EQ(hero.getMaxLevel(), 0);
}

TEST_F(EmpireHeroTest, SkillsCountOnceTheQualityBringsThemAndTalentsGrowByLevel) {
    host.setConfig(
        {{"new_hero_skill", read(R"({"s": {"para1": "5", "base_2": "3"}, "t": {"para1": "5", "base_2": "40"}})")},
         {"new_hero_talent", read(R"({"a": {"effect_id": "5", "base": "5|7", "level_add": "2|3"}})")}});
    EmpireHeroInfo hero(read(R"({"id": "1", "skill": "1;s|2;t", "talent_id": "a"})"));
    hero.updateServerData({{"star", 2}, {"quality", 1}, {"level", 10}});
    // The talent gives 5 + 2 * 10 = 25 from the first entries of its lists, and skill "s" adds 3.
    // Skill "t" needs quality 2.
    EXPECT_EQ(hero.getEffectValueByNum(5), 28);
    hero.updateServerData({{"star", 2}, {"quality", 2}, {"level", 10}});
    // Now "t" adds its 40 to the 28.
    EXPECT_EQ(hero.getEffectValueByNum(5), 68);
    EXPECT_EQ(hero.getEffectValueByNum(6), 0);
}

TEST_F(EmpireHeroTest, StarsRaiseWhatTheLevelGives) {
    host.setConfig(
        {{"new_hero_status",
          read(
              R"({"x": {"group": "1", "level": "3", "hp": "101", "atk": "10", "def": "20", "spd": "5", "cri": "30"}})")},
         {"stars", read(R"({"4100002": {"hp_rate": "1500", "atk_rate": "1250", "def_rate": "1000", "spd": "2"}})")}});
    EmpireHeroInfo hero(read(R"({"id": "1"})"));
    hero.updateServerData({{"star", 2}, {"level", 3}});
    // Rates are in thousandths and the result is rounded: 101 * 1.5 = 151.5 becomes 152, and 10 *
    // 1.25 = 12.5 becomes 13. Speed is added instead, 5 + 2, and what the star's row does not name
    // stays as it is.
    EXPECT_EQ(hero.stats.hp, 152);
    EXPECT_EQ(hero.stats.atk, 13);
    EXPECT_EQ(hero.stats.def, 20);
    EXPECT_EQ(hero.stats.spd, 7);
    EXPECT_EQ(hero.stats.cri, 30);
    hero.updateServerData({{"star", 2}, {"level", 4}});
    // There is no row for level 4, so the former stats remain.
    EXPECT_EQ(hero.stats.hp, 152);
}

}  // namespace
