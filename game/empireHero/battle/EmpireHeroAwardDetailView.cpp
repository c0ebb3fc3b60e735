// What a stage yields to heroes who fight there by themselves. From a finished one the fight can be moved there.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "EmpireHeroAwardDetailView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/EmpireHeroRewardCell.h"
#include "game/empireHero/battle/HeroAutoFightController.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonConfig.h"

// Popup for one stage: its experience rate, the items it can yield and a button that sends the
// automatic fight there. The screen row passes the stage id and an optional flag to create, which
// fills the layout from the stage's table fields and keeps the id. The button handler later hands
// that same id to the auto fight controller and closes the popup.
class EmpireHeroAwardDetailView : public PanelPopup {
public:
    // Returns nullptr when the layout can't be built. With isShow false the popup only informs, as
    // its button is hidden.
    static std::shared_ptr<EmpireHeroAwardDetailView> create(const std::string& phaseId, bool isShow = true);

    void onAutoBattleClick();

    std::shared_ptr<EmpireHeroAwardDetailView_ui> ui;

private:
    std::string phaseId_;
};

namespace {

const ScreenRows screens{
    {"EmpireHeroAwardDetailView",
     [](const Args& args) -> NodePtr {
         // A missing second argument counts as true, so a caller who passes only the stage id gets
         // the button.
         return EmpireHeroAwardDetailView::create(args.text(0), !args.has(1) || args.boolean(1));
     },
     {"1701006", true}},
};

}  // namespace

std::shared_ptr<EmpireHeroAwardDetailView> EmpireHeroAwardDetailView::create(const std::string& phaseId, bool isShow) {
    auto view = std::make_shared<EmpireHeroAwardDetailView>();
    if (!EmpireHeroAwardDetailView_ui::create(*view)) return nullptr;
    view->phaseId_ = phaseId;
    const auto field = [&](const char* name) { return fieldOf(phaseId, name); };
    EmpireHeroAwardDetailView_ui& ui = *view->ui;
    ui.m_titleLabel->setString(getLang("700215"));
    ui.m_expTitle->setString(getLang("700317"));
    // With exp 10 and time 60 the label reads "10/60s".
    ui.m_expLabel->setString(field("exp") + "/" + field("time") + "s");
    ui.m_button->setVisible(isShow);
    std::vector<RewardEntry> items;
    // Rows are parted by "|" and their fields by ";", so "214000;3|214012;1" gives two entries, 3
    // of the first item and 1 of the second. A row with fewer than two fields is skipped, since
    // parts[1] would not exist.
    for (const auto& parts : splitRows(field("show_item"), "|", ";")) {
        if (parts.size() >= 2) items.emplace_back(R_GOODS, parts[0], parts[1]);
    }
    ui.setTableViewDataSource<EmpireHeroRewardCell>(ui.m_pTableView23, EmpireHeroRewardCell::split(items));
    view->watchOutside(ui.m_touchNode);
    return view;
}

void EmpireHeroAwardDetailView::onAutoBattleClick() {
    heroHall().getHeroAutoFightController()->changeAutoFightScene(phaseId_);
    closeSelf();
}
