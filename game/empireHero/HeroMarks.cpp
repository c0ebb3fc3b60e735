/*
 * Fills the nodes that hero screens hand in with stars, skill pictures and locks, and explains a
 * touched slot. Star rows made here and picture holders are cleared first, so the same nodes can
 * be filled again when the hero changes. showHeroSkills() and explainHeroSkill() read the slots in
 * the same order, skills first and the talent last, so a touch finds the entry whose picture is
 * there.
 */
#include "game/empireHero/HeroMarks.h"

#include <algorithm>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"

void showHeroStars(Node* row, int stars, float scale, float apart) {
    constexpr int kMost = 20;
    row->removeAllChildren();
    stars = std::min(stars, kMost);
    for (int i = 0; i < stars; ++i) {
        const auto star = CCLoadSprite::createSprite("n_icon_xingji.png");
        if (!star) return;
        star->setScale(scale);
        // Centres the row on 0: three stars 14 apart stand at -14, 0 and 14, two at -7 and 7.
        star->setPosition((static_cast<float>(i) - static_cast<float>(stars - 1) / 2) * apart, 0);
        row->addChild(star);
    }
}

void showSkillIconIn(Node* holder, const std::string& frame) {
    constexpr float kIcon = 74;
    holder->removeAllChildren();
    const auto icon = EmpireHeroManager::showSkillIcon(frame);
    if (!icon) return;
    CCCommonUtilsForLua::setSpriteMaxSize(icon.get(), kIcon, true);
    holder->addChild(icon);
}

void showStars(std::initializer_list<Node*> row, int stars) {
    int number = 0;
    for (Node* star : row) star->setVisible(++number <= stars);
}

void showHeroSkills(const HeroSkillSlots& slots, const EmpireHeroInfo& hero) {
    for (std::size_t i = 0; i < kHeroSkills; ++i) {
        // A hero may have fewer skills than there are slots; a slot without an entry gets an empty
        // picture name and no lock.
        const EmpireHeroSkillEntry* entry = i < hero.skillInfos.size() ? &hero.skillInfos[i] : nullptr;
        const EmpireHeroSkill skill(entry ? entry->skillId : "");
        showSkillIconIn(slots[i].icon, skill ? skill.getIcon() : "");
        slots[i].lock->setVisible(entry && hero.getQulity() < entry->unlockLv);
    }
    const EmpireHeroTalent talent(hero.getTalentID());
    showSkillIconIn(slots.back().icon, talent ? talent.getIcon() : "");
    slots.back().lock->setVisible(hero.getTalentID().empty());
}

void explainHeroSkill(const HeroSkillSlots& slots, const EmpireHeroInfo& hero, const Node* touched) {
    // A node that belongs to no slot gives the end, so place is 5 and no branch below runs.
    const auto slot = std::ranges::find(slots, touched, &HeroSkillSlot::touch);
    const auto place = static_cast<std::size_t>(slot - slots.begin());
    if (place < std::min(kHeroSkills, hero.skillInfos.size())) {
        const EmpireHeroSkillEntry& skill = hero.skillInfos[place];
        openDialog("EmpireHeroSkillTip", {skill.skillId, skill.unlockLv, hero.getQulity(), hero.getStar()});
    } else if (place == kHeroSkills && hero.getTalentID().empty()) {
        LuaController::flyHint(getLang("803002"));
    } else if (place == kHeroSkills) {
        openDialog("EmpireHeroDefalutSkillTip", {hero.getTalentID(), hero.getLevel()});
    }
}
