// Military skills for honour: each is raised by one level.
#include <functional>

#include "ArmedSkillCell_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/MilitaryRank/ArmedShopTabs.h"
#include "game/MilitaryRank/RankedPlayer.h"
#include "game/command/ArmedCommand.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"

class ArmedSkillCell : public Layer {
public:
    struct Row {
        std::string skillId;
        std::function<void()> learn;
    };
    static std::shared_ptr<ArmedSkillCell> create(int) {
        auto cell = std::make_shared<ArmedSkillCell>();
        return ArmedSkillCell_ui::create(*cell) ? cell : nullptr;
    }
    void refreshCell(const Row& row, int);
    void onLearnClick() { row_.learn(); }

    std::shared_ptr<ArmedSkillCell_ui> ui;

private:
    Row row_;
};

void ArmedSkillCell::refreshCell(const Row& row, int) {
    constexpr float kIcon = 92;
    row_ = row;
    const ArmedSkillInfo skill = ArmedRankController::skill(row.skillId);
    const ArmedRankInfo player = ArmedRankController::getArmedRankInfo();
    const bool isTooLow = player.getLevel() < skill.getNeedLevel();
    ui->m_skillName->setString(skill.getName());
    ui->m_skillDesc->setString(skill.getDesc());
    ui->m_skillLevel->setString("LV." + std::to_string(skill.getLevel()));
    ui->m_skillPrice->setString(CC_ITOA(skill.getCostValue()));
    ui->m_skillRequire->setString(getLang("171050", ArmedRankController::getArmedLevelName(skill.getNeedLevel())));
    for (Node* requirement : std::initializer_list<Node*>{ui->m_skillRequire, ui->m_requireBack})
        requirement->setVisible(isTooLow);
    ui->m_btnLearn->setEnabled(!isTooLow && player.getArmedHonor() >= skill.getCostValue());
    ui->m_skillImage->removeAllChildren();
    addPicture(*ui->m_skillImage, CCLoadSprite::createSprite(skill.getPic()), kIcon);
}

std::shared_ptr<ArmedSkillShopView> ArmedSkillShopView::create(Size size) {
    auto tab = std::make_shared<ArmedSkillShopView>();
    tab->ui = CCBReaderLoad<ArmedItemShop_ui>(*tab, 0, size);
    if (!tab->ui) return nullptr;
    tab->ui->addTo(*tab);
    tab->ask("military.rank.shop.skill");
    return tab;
}

void ArmedSkillShopView::ask(const std::string& name, const std::string& skillId) {
    const auto command = ArmedCommand::create(name, this, [this](const Dictionary& reply) {
        if (reply["skillArr"].isArray()) list(reply.array("skillArr"));
    });
    if (skillId.empty()) {
        command->send();
        return;
    }
    command->putParam("skillId", skillId);
    command->send();
}

void ArmedSkillShopView::list(const Array& skills) {
    std::vector<ArmedSkillCell::Row> rows;
    // The last one stands at the top; one that the host doesn't know can't be learned.
    for (std::size_t i = skills.size(); i-- > 0;) {
        const std::string id = skills[i].text();
        if (ArmedRankController::skill(id)) rows.push_back({id, [this, id] { learn(id); }});
    }
    ui->updateTableViewDataSource<ArmedSkillCell>(ui->m_listNode, std::move(rows));
}

void ArmedSkillShopView::learn(const std::string& skillId) {
    askForHonour(
        this, [skillId] { return ArmedRankController::skill(skillId).getCostValue(); },
        [this, skillId] { ask("military.rank.skill.levelup", skillId); });
}
