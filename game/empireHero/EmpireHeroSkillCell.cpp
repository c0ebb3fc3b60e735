#include "game/empireHero/EmpireHeroSkillCell.h"

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroMarks.h"

std::shared_ptr<EmpireHeroSkillCell> EmpireHeroSkillCell::create(int) {
    auto cell = std::make_shared<EmpireHeroSkillCell>();
    return EmpireHeroSkillCell_ui::create(*cell) ? cell : nullptr;
}

void EmpireHeroSkillCell::refreshCell(const Row& row, int) {
    ui->m_lockIcon->setVisible(!row.unlock);
    const EmpireHeroSkill skill(row.skillId);
    if (!skill) return;
    showSkillIconIn(ui->m_skillIconNode, skill.getIcon());
    ui->m_skillName->setString(skill.getName());
    ui->m_skillDes->setString(skill.getDescription(skill.getValueText(row.star)));
}
