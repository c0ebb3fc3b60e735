// Military skills for honour: each is raised by one level.
#include <functional>

#include "ArmedSkillCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/MilitaryRank/ArmedShopTabs.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"

class ArmedSkillCell : public Layer {
public:
    struct Row {
        std::string skillId;
        /// As the answer that brought the row left them.
        double honour = 0;
        int level = 0;
        // Must be set, because onLearnClick() calls it without a test.
        std::function<void()> learn;
    };
    void refreshCell(const Row& row);
    void onLearnClick() { row_.learn(); }

    std::shared_ptr<ArmedSkillCell_ui> ui;

private:
    Row row_;
};

void ArmedSkillCell::refreshCell(const Row& row) {
    constexpr float kIcon = 92;
    // The copy is what a later click uses, so the button acts for the row shown last in this cell.
    row_ = row;
    const ArmedSkillInfo skill = ArmedRankController::skill(row.skillId);
    // The needed level itself is enough: with a need of 5, a player of level 4 sees the
    // requirement and one of level 5 doesn't.
    const bool isTooLow = row.level < skill.getNeedLevel();
    ui->m_skillName->setString(skill.getName());
    ui->m_skillDesc->setString(skill.getDesc());
    // One that the host doesn't know has an empty row, and can't be learned.
    ui->m_skillLevel->setString(skill ? "LV." + std::to_string(skill.getLevel()) : std::string());
    ui->m_skillPrice->setString(skill ? CC_ITOA(skill.getCostValue()) : std::string());
    ui->m_skillRequire->setString(getLang("171050", ArmedRankController::getArmedLevelName(skill.getNeedLevel())));
    for (Node* requirement : std::initializer_list<Node*>{ui->m_skillRequire, ui->m_requireBack})
        requirement->setVisible(isTooLow);
    // Honour equal to the price is enough, so 300 buys a skill for 300. The skill is tested first,
    // since an unknown one could otherwise look free.
    ui->m_btnLearn->setEnabled(skill && !isTooLow && row.honour >= skill.getCostValue());
    ui->m_skillImage->removeAllChildren();
    addPicture(*ui->m_skillImage, CCLoadSprite::createSprite(skill.getPic()), kIcon, false);
}

void ArmedSkillShopView::list(const Array& skills) {
    // Read once for each reply, so all rows compare with the same honour and level.
    const ArmedRankInfo player = ArmedRankController::getArmedRankInfo();
    std::vector<ArmedSkillCell::Row> rows;
    // The last one stands at the top.
    for (std::size_t i = skills.size(); i-- > 0;) {
        // The index has already been lowered here: three skills give 2, 1, 0, and an empty array
        // never enters the loop. The id is copied because the row's handler keeps it after the
        // loop has ended.
        const std::string id = skills[i].text();
        rows.push_back({id, player.getArmedHonor(), player.getLevel(), [this, id] { learn(id); }});
    }
    ui->setTableViewDataSource<ArmedSkillCell>(ui->m_listNode, std::move(rows));
}

// The price is looked up when the player is asked and again when he agrees, so it is passed as a
// function and not as a number. The request for the next level goes through ask(), and its reply
// rebuilds the rows with the new levels and honour when it carries "skillArr".
void ArmedSkillShopView::learn(const std::string& skillId) {
    askForHonour(
        this, [skillId] { return ArmedRankController::skill(skillId).getCostValue(); },
        [this, skillId] {
            ask("military.rank.skill.levelup", {{"skillId", skillId}});
        });
}
