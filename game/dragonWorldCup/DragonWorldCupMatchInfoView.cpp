// The opponent of the player's alliance in its group, and how soon they meet.

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupMatchInfoView_ui.h"
#include "engine/Label.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/CountDown.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"

// Asks the server for the alliance's opponent while the view is being made, and fills the labels
// once the answer is announced. create() builds the layout and sends the command, onEnter() starts
// listening for kWorldCupOpponent, and showOpponent() then reads the match from the manager, since
// the notification itself carries nothing that is used here. Until then the labels keep whatever
// the layout gave them.
class DragonWorldCupMatchInfoView : public PanelPopup {
public:
    static std::shared_ptr<DragonWorldCupMatchInfoView> create();

    void onEnter() override;

    std::shared_ptr<DragonWorldCupMatchInfoView_ui> ui;

private:
    void showOpponent();
};

namespace {

const ScreenRows screens{{"DragonWorldCupMatchInfoView", creates<&DragonWorldCupMatchInfoView::create>}};

const WorldCupMatch& match() { return worldCup().getMatchData(); }

}  // namespace

std::shared_ptr<DragonWorldCupMatchInfoView> DragonWorldCupMatchInfoView::create() {
    auto view = std::make_shared<DragonWorldCupMatchInfoView>();
    if (!DragonWorldCupMatchInfoView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside, 30);
    // The answer is heard only after onEnter() has subscribed, so the view has to be entered
    // before it arrives.
    std::make_shared<DragonWorldCupMatchInfoCmd>(ownWorldCupAlliance())->send();
    return view;
}

void DragonWorldCupMatchInfoView::onEnter() {
    CCSafeNotificationCenter::observe(this, kWorldCupOpponent, [this] { showOpponent(); });
}

void DragonWorldCupMatchInfoView::showOpponent() {
    const WorldCupMatch& other = match();
    ui->m_allianceNameTxt->setString(other.name);
    ui->m_allianceTxt->setString(getLang("108596", fullName(other)));
    ui->m_leaderTxt->setString(getLang("115015", other.leader));
    ui->m_kingdomTxt->setString(getLang("140031", other.kingdomName));
    // The zone name from the manager is itself a text key: the inner getLang() turns it into
    // words, the outer one sets those into the sentence.
    ui->m_areaTxt->setString(getLang("5200115", getLang(worldCup().getZoneName(other.zone))));
    ui->m_rankTxt->setString(getLang("140023", worldCupPlace(other.rank)));
    ui->m_winTxt->setString(getLang("140033", CC_ITOA(other.winRate) + "%"));
    ui->m_scoreTxt->setString(getLang("103010") + CC_ITOA(other.points));
    showAllianceFlag(*ui->m_flagNode, other.icon);
    showCountryFlag(*ui->m_countryNode, other.country);
    // The label is emptied by the callback, so no finished countdown stays on the screen.
    countDown(ui->m_timeTxt, serverTime(other.battleBeginTime), "140022", [this] { ui->m_timeTxt->setString(""); });
}
