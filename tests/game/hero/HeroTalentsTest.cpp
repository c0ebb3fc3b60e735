/*
 * Checks how a planned talent tree is filled without asking the server. The plan is shared: the
 * popup reads levels and points from it and takes the points, while the caller's callback adds the
 * bought levels. The tree reads the same plan, so its answers follow each change at once.
 */
#include "game/hero/HeroTalents.h"

#include "engine/Control.h"
#include "engine/Label.h"
#include "game/hero/HeroTalentPopUpView.h"
#include "host/PopupViewController.h"
#include "tests/local/LocalHostFixture.h"

namespace {

/// Two talents, the second behind the first.
class HeroTalentsTest : public LocalHostTest {
protected:
    HeroTalentsTest() {
        host.setConfig(
            {{"general_ab",
              json::parse(
                  R"({"T": {"skill": "1|2", "position": "1;4|2;4", "relation": "2|"}, "L": {"skill": "3", "position": "1;4", "relation": ""}})")
                  .value()},
             {"general_skill",
              json::parse(
                  R"({"1": {"max_lv": "10", "type": "0", "base": "2;3", "add": "2;3", "type_value": "0"}, "2": {"max_lv": "1", "type": "1"}})")
                  .value()},
             {"sk",
              json::parse(
                  R"({"3": {"max_lv": "5", "type": "0", "base": "200|300", "add": "200|300", "type_value": "1"}})")
                  .value()}});
    }
    /// The popup of a planned talent, whose caller keeps what is bought.
    std::shared_ptr<HeroTalentPopUpView> open(const char* skillId, const char* heroId = "53501",
                                              const char* group = "T") {
        // The popup does not raise the level itself. Without this addition the next purchase would
        // start from the old level and could go past the maximum.
        plan->onUpdateClick = [this](const std::string& skill, int levels) {
            bought = levels;
            plan->talent[skill] += levels;
        };
        const auto popup = HeroTalentPopUpView::create(skillId, {heroId, group, 1, plan});
        PopupViewController::addPopupView(popup);
        said();
        return popup;
    }

    std::shared_ptr<TalentPreview> plan = std::make_shared<TalentPreview>();
    int bought = 0;
};

TEST_F(HeroTalentsTest, APlanTakesAsManyLevelsAsThePointsGo) {
    plan->talent["1"] = 2;
    plan->leftPoint = 3;
    const auto popup = open("1");
    EXPECT_EQ(popup->ui->m_addTxt->getString(), "+3.0%");
    popup->onUpdateMaxClick();
    // Level 2 of 10 has room for 8, but only 3 points are left, so 3 are bought.
    EXPECT_EQ(bought, 3);
    EXPECT_EQ(plan->leftPoint, 0);
    EXPECT_FALSE(popup->ui->m_updateBtn->isEnabled());
    for (const std::string& line : said()) EXPECT_EQ(line.find("\"command\""), std::string::npos) << line;

    plan->leftPoint = 20;
    popup->onUpdateMaxClick();
    // Now the level is the limit: 5 of 10 leaves room for 5, and 15 of the 20 points remain. At
    // the maximum the popup closes by itself, which takes a moment.
    EXPECT_EQ(bought, 5);
    EXPECT_EQ(plan->leftPoint, 15);
    wait(0.5);
    EXPECT_FALSE(popup->getParent());
}

TEST_F(HeroTalentsTest, ATalentOpensBehindAMasteredOne) {
    const TalentTree tree{"53501", "T", 1, plan};
    EXPECT_TRUE(tree.isLearnable("1"));
    EXPECT_FALSE(tree.isLearnable("2"));
    plan->talent["1"] = 10;
    // One level is not enough to open what follows; the talent in front has to reach its max_lv of
    // 10.
    EXPECT_TRUE(tree.isLearnable("2"));
    EXPECT_EQ(tree.spent(), 10);
}

TEST_F(HeroTalentsTest, TheLordsValuesAreHundredths) {
    plan->leftPoint = 1;
    const auto popup = open("3", "240020", "L");
    popup->onUpdateOneClick();
    // The second number of "200|300" is the one shown, 300 / 100 = 3.0 at level 1.
    EXPECT_EQ(popup->ui->m_curProTxt->getString(), "3.0");
}

}  // namespace
