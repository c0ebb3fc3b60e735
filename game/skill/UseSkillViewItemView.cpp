// Two ways to use a skill of the lord's: as it is, or with an item.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UseSkillViewCCB_ttt_ui.h"
#include "engine/Control.h"
#include "engine/Director.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillUse.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"

namespace {

class UseSkillViewItemView : public PanelPopup {
public:
    /// `button` is what the skill is used with; `isFromList` when the list of skills opens it, and not the panel.
    static std::shared_ptr<UseSkillViewItemView> create(const std::string& skillId, std::shared_ptr<Control> button,
                                                        bool isFromList);

    void onUseClick1() { use(false); }
    void onUseClick2() { use(true); }

    std::shared_ptr<UseSkillViewCCB_ttt_ui> ui;

private:
    void use(bool withItem) {
        if (!isFromList_) closeSelf();
        skillUse::useOfLord(id_, withItem, button_.lock(), isFromList_);
    }

    std::string id_;
    std::weak_ptr<Control> button_;
    bool isFromList_ = false;
};

const ScreenRows screens{
    {"UseSkillViewItemView", creates<&UseSkillViewItemView::create>, {kHelpingHand}},
    {"UseSkillViewItemView.place", creates<&UseSkillViewItemView::create>, {kCultivation}},
};

std::shared_ptr<UseSkillViewItemView> UseSkillViewItemView::create(const std::string& skillId,
                                                                   std::shared_ptr<Control> button, bool isFromList) {
    if (!SkillController::getGeneralInfo()) return nullptr;
    auto view = std::make_shared<UseSkillViewItemView>();
    // Over the list of skills it keeps a phone's size.
    const bool isSmall = isFromList && CCCommonUtilsForLua::isIosAndroidPad();
    const std::optional<Size> window = isSmall ? std::optional(Director::getInstance().getWinSize()) : std::nullopt;
    if (!UseSkillViewCCB_ttt_ui::create(*view, ViewType::Titled, window)) return nullptr;
    if (isSmall) view->setScale(1);
    view->id_ = skillId;
    view->button_ = button;
    view->isFromList_ = isFromList;
    const auto& ui = *view->ui;
    view->watchOutside(ui.m_clickArea);
    ui.m_skillName->setString(activeSkills::nameOf(skillId));
    ui.m_descTxt->setString(skillDescription(skillId));
    ui.m_head->setFrame(fieldOf(skillId, "icon") + ".png");
    // What is used on the map has its captions beside the buttons' own.
    const bool isOnMap = skillId == kCultivation;
    CCCommonUtilsForLua::setButtonTitle(ui.m_useBtn1, isOnMap ? "" : getLang("150765"));
    CCCommonUtilsForLua::setButtonTitle(ui.m_useBtn2, isOnMap ? "" : getLang("150766"));
    for (Node* node : {ui.m_skillEffectNode1, ui.m_skillEffectNode2}) node->setVisible(isOnMap);
    return view;
}

}  // namespace
