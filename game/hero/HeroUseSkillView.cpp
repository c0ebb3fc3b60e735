// One active skill of a hero's: all that it does, and using it.
#include "CommonLib/Screens.h"
#include "HeroUseSkillView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/hero/HeroManager.h"
#include "game/hero/HeroSkillCell.h"
#include "game/skill/SkillUse.h"
#include "game/utility/CountDown.h"
#include "game/utility/PanelPopup.h"
#include "game/utility/ScrolledText.h"
#include "host/CCLoadSprite.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"

namespace {

// What create finds among the learned skills decides the popup: a learned skill gets the button to
// use it, one not yet learned a grey picture, the lock and a button to its talent. Both buttons
// close the popup before they lead on.
class HeroUseSkillView : public PanelPopup {
public:
    static std::shared_ptr<HeroUseSkillView> create(const std::string& skillId);

    void onUseClick();
    void onUseView();

    std::shared_ptr<HeroUseSkillView_ui> ui;

private:
    std::string skillId_;
};

const ScreenRows screens{
    {"HeroUseSkillView", creates<&HeroUseSkillView::create>, {"86201"}},
    {"HeroUseSkillView.view", creates<&HeroUseSkillView::create>, {"86203"}},
};

std::shared_ptr<HeroUseSkillView> HeroUseSkillView::create(const std::string& skillId) {
    constexpr float kPicture = 80;
    auto view = std::make_shared<HeroUseSkillView>();
    if (!HeroUseSkillView_ui::create(*view)) return nullptr;
    view->skillId_ = skillId;
    HeroUseSkillView_ui& ui = *view->ui;
    const auto& learned = heroes().getHeroSkillInfo();
    // Null when the skill isn't learned, so it may be read only behind isLearned.
    const auto* skill = findIn(learned, skillId);
    const bool isLearned = skill;
    view->watchOutside(ui.m_clickArea, Closes::ReleasedOutside);
    ui.m_skillName->setString(CCCommonUtilsForLua::getNameById(skillId));
    ui.m_descTxt->setString(heroes().getActiveSkillInfoById(skillId).getDesStr());
    showScrolled(*ui.m_descScrollNode, *ui.m_descTxt);
    if (const auto picture = CCLoadSprite::createSprite(CCCommonUtilsForLua::getIcon(skillId))) {
        CCCommonUtilsForLua::setSpriteMaxSize(picture.get(), kPicture, true);
        picture->setGray(!isLearned);
        ui.m_head->addChild(picture);
    }
    for (Node* unlearned : {static_cast<Node*>(ui.m_lock), static_cast<Node*>(ui.m_viewBtn)})
        unlearned->setVisible(!isLearned);
    ui.m_useBtn->setVisible(isLearned);
    // A skill that isn't learned has no end; 0 lies in the past and so counts as not resting.
    const double end = isLearned ? skill->endTime : 0;
    // Holds a raw pointer because the countdown keeps this function for a label inside the view; a
    // shared one could make the view keep itself alive.
    const auto showRest = [raw = view.get()](bool rests) {
        raw->ui->m_useBtn->setEnabled(!rests);
        raw->ui->m_tipsTxt->setVisible(rests);
    };
    // Sets the state for now, and the countdown's last function frees the button when the time is
    // over. Without this call a resting skill could be pressed at once.
    showRest(end > getTimeStamp());
    countDown(ui.m_tipsTxt, serverTime(end), {}, [showRest] { showRest(false); });
    return view;
}

void HeroUseSkillView::onUseClick() {
    // skillId_ is read after this call, so the view must still exist when it returns.
    closeSelf();
    skillUse::press(skillId_);
}

void HeroUseSkillView::onUseView() {
    closeSelf();
    openTalentOfSkill(skillId_);
}

}  // namespace
