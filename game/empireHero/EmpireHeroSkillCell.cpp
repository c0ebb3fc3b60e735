/*
 * Fills a row of a skill list from the skill's configuration: lock, picture, name, and the
 * description with the value at the row's star.
 */
#include "game/empireHero/EmpireHeroSkillCell.h"

#include <algorithm>

#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroMarks.h"

void EmpireHeroSkillCell::refreshCell(const Row& row) {
    ui->m_lockIcon->setVisible(!row.unlock);
    const EmpireHeroSkill skill(row.skillId);
    if (!skill) return;
    showSkillIconIn(ui->m_skillIconNode, skill.getIcon());
    constexpr Size kName{330, 30};
    ui->m_skillName->setString(skill.getName());
    // A name 400 wide is held to 330; one of 120 keeps 120.
    ui->m_skillName->setContentSize(
        {std::min(kName.width, ui->m_skillName->getLabel()->getContentSize().width), kName.height});
    ui->m_skillDes->setString(skill.getDescription(skill.getValueText(row.star)));
}
