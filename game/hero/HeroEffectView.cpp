// All kinds of bonuses that heroes can give, with what one hero gives now.
#include <memory>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonEffectView_ui.h"
#include "engine/Label.h"
#include "game/hero/HeroManager.h"
#include "game/hero/NewUI/HeroParts.h"
#include "game/utility/PanelPopup.h"

// A popup filled once in create() and not refreshed afterwards, so it shows the hero as he was on
// opening. Its layout is DragonEffectView_ui.
class HeroEffectView : public PanelPopup {
public:
    static std::shared_ptr<HeroEffectView> create(const std::string& heroId);

    std::shared_ptr<DragonEffectView_ui> ui;
};

namespace {

const ScreenRows screens{{"HeroEffectView", creates<&HeroEffectView::create>, {"53501"}}};

}  // namespace

std::shared_ptr<HeroEffectView> HeroEffectView::create(const std::string& heroId) {
    auto view = std::make_shared<HeroEffectView>();
    if (!DragonEffectView_ui::create(*view)) return nullptr;
    view->ui->m_titleTxt->setString(getLang("169636"));
    // Releasing a touch outside m_touchNode closes the popup.
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    // The raw pointer is good for this statement only: the temporary HeroPtr it comes from is
    // released at the end of it, so the list must not keep the pointer.
    showBonusList(*view->ui->m_infoList, allBonusesOf(heroes().getHeroInfoById(heroId).get()),
                  {.height = 30, .font = 20, .column = 0, .dividers = BonusLine::Dividers::Below});
    return view;
}
