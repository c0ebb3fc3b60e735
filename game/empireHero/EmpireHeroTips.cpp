// What a skill or a talent of the hero hall does, in a dialog that a tap beside it closes.
#include <algorithm>
#include <iterator>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroDefalutSkillTip_ui.h"
#include "EmpireHeroSkillTip_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/empireHero/EmpireHeroSkills.h"
#include "game/empireHero/HeroMarks.h"
#include "game/utility/PanelPopup.h"
#include "host/ZKHyperlinkText.h"

// create builds the whole tip in one go: the description for the hero's star, the values of stars
// 1 to 5, and the lock.
class EmpireHeroSkillTip : public PanelPopup {
public:
    /// A skill that `unlockQuality` brings, for a hero of that quality and star.
    static std::shared_ptr<EmpireHeroSkillTip> create(const std::string& skillId, int unlockQuality, int quality,
                                                      int star);

    std::shared_ptr<EmpireHeroSkillTip_ui> ui;
};

// The tip of a talent: its value at a level and what each level adds. It has neither a lock nor a
// list of stars.
class EmpireHeroDefalutSkillTip : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroDefalutSkillTip> create(const std::string& talentId, int level);

    std::shared_ptr<EmpireHeroDefalutSkillTip_ui> ui;
};

namespace {

// The last braces follow the parameters of create: a skill, unlock quality 2, quality 1 and star
// 2, which shows the lock since 2 > 1.
const ScreenRows screens{
    {"EmpireHeroSkillTip", creates<&EmpireHeroSkillTip::create>, {"4140004", 2, 1, 2}},
    {"EmpireHeroDefalutSkillTip", creates<&EmpireHeroDefalutSkillTip::create>, {"4150001", 8}},
};

// Ends by going back to the colour that addText starts with, so the words after the value look
// like those before it.
std::string green(const std::string& value) { return "<c 00ff3Cff>" + value + "<c ffffffff>"; }

/// A text with marks, its top in the middle of where `place` is. Answers its height.
float addText(const Label* place, const std::string& text) {
    constexpr float kWidth = 480;
    const NodePtr node = ZKHyperlinkText::create("<s 20><c ffffffff>" + text, kWidth);
    // No text takes no height, so showDescription makes no room.
    if (!node) return 0;
    node->setAnchorPoint(0.5f, 1);
    node->setPosition(place->getPosition());
    // Joins the label's parent, because the copied position counts in that parent's space.
    place->getParent()->addChild(node);
    return node->getContentSize().height;
}

/// A longer text makes room for itself.
template <class Ui>
void showDescription(const Ui& ui, const std::string& text) {
    constexpr float kOneLine = 25;
    // A text 75 high has 50 more than one line: the background grows by 50 and the bottom node
    // moves down by as much. At 25 or less the layout stays as it is.
    const float more = addText(ui.m_skillDes, text) - kOneLine;
    if (more <= 0) return;
    const Size size = ui.m_bg->getContentSize();
    ui.m_bg->setContentSize({size.width, size.height + more});
    ui.m_bottomNode->setPositionY(ui.m_bottomNode->getPositionY() - more);
}

}  // namespace

std::shared_ptr<EmpireHeroSkillTip> EmpireHeroSkillTip::create(const std::string& skillId, int unlockQuality,
                                                               int quality, int star) {
    auto tip = std::make_shared<EmpireHeroSkillTip>();
    if (!EmpireHeroSkillTip_ui::create(*tip)) return nullptr;
    const EmpireHeroSkillTip_ui& ui = *tip->ui;
    // An id without a row leaves these parts as the layout has them; the tip still opens.
    if (const EmpireHeroSkill skill(skillId); skill) {
        showSkillIconIn(ui.m_skillIconNode, skill.getIcon());
        ui.m_skillName->setString(skill.getName());
        ui.m_skillTypeLabel->setString(skill.getTypeName());
        // A hero without a star is shown the value of the first one, so base_0 is not asked for.
        showDescription(ui, skill.getDescription(green(skill.getValueText(std::max(star, 1)))));
        Label* const values[] = {ui.m_num1, ui.m_num2, ui.m_num3, ui.m_num4, ui.m_num5};
        // Index 0 holds star 1, index 4 star 5.
        for (int i = 0; i < std::ssize(values); ++i) values[i]->setString(skill.getValueText(i + 1));
    }
    ui.m_lockIcon->setVisible(unlockQuality > quality);
    ui.m_unLockTip->setString(getLang("700278", unlockQuality));
    tip->watchOutside(ui.m_bg);
    return tip;
}

std::shared_ptr<EmpireHeroDefalutSkillTip> EmpireHeroDefalutSkillTip::create(const std::string& talentId, int level) {
    auto tip = std::make_shared<EmpireHeroDefalutSkillTip>();
    if (!EmpireHeroDefalutSkillTip_ui::create(*tip)) return nullptr;
    const EmpireHeroDefalutSkillTip_ui& ui = *tip->ui;
    if (const EmpireHeroTalent talent(talentId); talent) {
        showSkillIconIn(ui.m_skillIconNode, talent.getIcon());
        ui.m_skillName->setString(talent.getName());
        showDescription(ui, talent.getDescription(green(talent.getValueText(level))));
        // The height is not used here; only the description makes room for itself.
        addText(ui.m_skillLevelAdd, getLang("803001", green(talent.getGrowthText())));
    }
    tip->watchOutside(ui.m_bg);
    return tip;
}
