// A challenge was won: shows its spoils, which fly to the bag when it closes. The replay under it waits for them.
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "EmpireHeroBattleWinView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/empireHero/battle/BattleResultPopup.h"
#include "game/empireHero/battle/EmpireHeroRewardCell.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PortActController.h"
#include "host/ResourceType.h"

class EmpireHeroBattleWinView : public BattleResultPopup {
public:
    /// The items among the award, as the server told them.
    static std::shared_ptr<EmpireHeroBattleWinView> create(const Array& items);

    void onCloseClick() { onClose(); }

    std::shared_ptr<EmpireHeroBattleWinView_ui> ui;

private:
    void onClose() override;

    Array rewards_;
};

namespace {

Dictionary won(const char* id, int count) {
    return {{"type", R_GOODS}, {"value", Dictionary{{"itemId", id}, {"rewardAdd", count}}}};
}

const ScreenRows screens{
    {"EmpireHeroBattleWinView", creates<&EmpireHeroBattleWinView::create>, {Array{won("214000", 3), won("214012", 1)}}},
};

}  // namespace

std::shared_ptr<EmpireHeroBattleWinView> EmpireHeroBattleWinView::create(const Array& items) {
    auto view = std::make_shared<EmpireHeroBattleWinView>();
    if (!EmpireHeroBattleWinView_ui::create(*view)) return nullptr;
    EmpireHeroBattleWinView_ui& ui = *view->ui;
    view->setTag(112360);
    view->watchOutside(ui.m_touchNode);
    ui.m_okBtn->setTitle(getLang("700239"));
    ui.m_title->setString(getLang("700233"));
    view->rewards_ = items;
    // What was gained, not what the player has now.
    std::vector<RewardEntry> gained;
    for (const Dictionary& item : items.records()) {
        const Dictionary won = item.dictionary("value");
        gained.emplace_back(R_GOODS, won.text("itemId"), won["rewardAdd"]);
    }
    ui.setTableViewDataSource<EmpireHeroRewardV4Cell>(ui.m_pTableView10, EmpireHeroRewardV4Cell::split(gained));
    return view;
}

void EmpireHeroBattleWinView::onClose() {
    if (!rewards_.empty()) PortActController::flyReward(rewards_, true);
    closeSelf();
    CCSafeNotificationCenter::postNotification(Msg_Challenge_DelayClose_View);
}
