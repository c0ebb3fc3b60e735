// A challenge was lost: leads to where heroes grow. The replay under it closes with it.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroBattleFailView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/empireHero/EmpireHeroManager.h"
#include "game/empireHero/battle/BattleResultPopup.h"

// Popup for a lost challenge with three pieces of advice and a close button. Each way out runs
// through onClose, which removes this popup and tells the replay below to close. The advice
// buttons then also open the hero detail view at page 1, 2 or 3.
class EmpireHeroBattleFailView : public BattleResultPopup {
public:
    static std::shared_ptr<EmpireHeroBattleFailView> create();

    void onCloseClick() { onClose(); }
    void onLevelClick() { advise(1); }
    void onQualityClick() { advise(2); }
    void onStarClick() { advise(3); }

    std::shared_ptr<EmpireHeroBattleFailView_ui> ui;

private:
    void onClose() override;
    void advise(int page);
};

namespace {

const ScreenRows screens{{"EmpireHeroBattleFailView", creates<&EmpireHeroBattleFailView::create>}};

}  // namespace

std::shared_ptr<EmpireHeroBattleFailView> EmpireHeroBattleFailView::create() {
    auto view = std::make_shared<EmpireHeroBattleFailView>();
    if (!EmpireHeroBattleFailView_ui::create(*view)) return nullptr;
    const EmpireHeroBattleFailView_ui& ui = *view->ui;
    view->setTag(112359);
    view->watchOutside(ui.m_touchNode);
    ui.m_okBtn->setTitle(getLang("700239"));
    ui.m_title->setString(getLang("700234"));
    ui.m_label1->setString(getLang("700236"));
    ui.m_label2->setString(getLang("700237"));
    ui.m_label3->setString(getLang("700238"));
    return view;
}

// The message is the one the replay answers by closing at once, as a loss has no spoils to wait
// for.
void EmpireHeroBattleFailView::onClose() {
    closeSelf();
    CCSafeNotificationCenter::postNotification(Msg_Challenge_Close_View);
}

// Closes first, so the detail view is opened after this popup and the replay have been told to go.
// The page is passed by value and the hall is reached through heroHall(), so nothing here reads
// the view after closing.
void EmpireHeroBattleFailView::advise(int page) {
    onClose();
    heroHall().showDefaultDetailView(page);
}
