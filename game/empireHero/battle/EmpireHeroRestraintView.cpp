// Shows how the three types of troops counter one another.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroRestraintView_ui.h"
#include "engine/Label.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonDevice.h"

class EmpireHeroRestraintView : public PanelPopup {
public:
    static std::shared_ptr<EmpireHeroRestraintView> create();

    void onBtnClick() { closeSelf(); }

    std::shared_ptr<EmpireHeroRestraintView_ui> ui;
};

namespace {

const ScreenRows screens{{"EmpireHeroRestraintView", creates<&EmpireHeroRestraintView::create>}};

}  // namespace

std::shared_ptr<EmpireHeroRestraintView> EmpireHeroRestraintView::create() {
    auto view = std::make_shared<EmpireHeroRestraintView>();
    if (!EmpireHeroRestraintView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_bg);
    // Its arrows would tell the opposite if the types changed places.
    if (CCCommonUtilsForLua::isFlip()) view->ui->m_chartNode->setScaleX(-1);
    // The bonus is kept as text and holds a fraction: "0.25" becomes 0.25 * 100 = 25 and is shown
    // as "25%".
    const std::string& bonus = heroHall().m_Restraint;
    // Without a bonus the label is hidden. The text is still set on the next line, but nobody sees
    // it; the chart is shown in either case.
    view->ui->m_label->setVisible(!bonus.empty());
    view->ui->m_label->setString(getLang("700320", Value(Value(bonus).number() * 100).text() + "%"));
    return view;
}
