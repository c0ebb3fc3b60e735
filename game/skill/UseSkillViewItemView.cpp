// Two ways to use a skill of the lord's: as it is, or with an item.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UseSkillViewCCB_ttt_ui.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/skill/ActiveSkills.h"
#include "game/skill/SkillController.h"
#include "game/skill/SkillUse.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonConfig.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/ToolController.h"

namespace {

class UseSkillViewItemView : public PanelPopup {
public:
    static std::shared_ptr<UseSkillViewItemView> create(const std::string& skillId);

    void onUseClick1() { use(false); }
    void onUseClick2() { use(true); }

    std::shared_ptr<UseSkillViewCCB_ttt_ui> ui;

private:
    void use(bool withItem) {
        const std::string id = id_;
        closeSelf();
        skillUse::useOfLord(id, withItem);
    }

    std::string id_;
};

const ScreenRows screens{
    {"UseSkillViewItemView", creates<&UseSkillViewItemView::create>, {kHelpingHand}},
    {"UseSkillViewItemView.place", creates<&UseSkillViewItemView::create>, {kCultivation}},
};

std::shared_ptr<UseSkillViewItemView> UseSkillViewItemView::create(const std::string& skillId) {
    if (!SkillController::getGeneralInfo()) return nullptr;
    auto view = std::make_shared<UseSkillViewItemView>();
    if (!UseSkillViewCCB_ttt_ui::create(*view)) return nullptr;
    view->id_ = skillId;
    const auto& ui = *view->ui;
    view->watchOutside(ui.m_clickArea);
    ui.m_skillName->setString(activeSkills::nameOf(skillId));
    ui.m_descTxt->setString(skillDescription(skillId));
    constexpr float kPicture = 96, kItem = 60;
    ui.m_head->setFrame(activeSkills::pictureOf(skillId));
    CCCommonUtilsForLua::setSpriteMaxSize(ui.m_head, kPicture, true);
    const std::string item = CCCommonUtilsForLua::getPropById(skillId, "item");
    ui.m_itemSprite->setFrame(CCCommonUtilsForLua::getIcon(item));
    CCCommonUtilsForLua::setSpriteMaxSize(ui.m_itemSprite, kItem, true);
    ui.m_itemCount->setString(std::to_string(ToolController::getToolInfoByIdForLua(Value(item).integer()).getCNT()));
    ui.m_itemEffect->setString(getLang(skillId == kDuel ? "150775" : skillId == kCultivation ? "150784" : "150791"));
    return view;
}

}  // namespace
