// When two alliances of the knockout want to fight: three times each. An officer chooses the player's.
#include <array>
#include <cstdint>
#include <optional>
#include <string>

#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupBattleMessageView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/KnockoutBattles.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"

namespace {

// Shows both alliances of a knockout match with the three times of each, and lets the player's
// side fill those still open. create() asks the server, and the notification brings the record
// from which getDataBack() fills both halves. Pressing an open time leads to the list of rooms
// with the number of that time, and this popup closes.
class DragonWorldCupKPMatchView : public PanelPopup {
public:
    static std::shared_ptr<DragonWorldCupKPMatchView> create();

    void onEnter() override;
    void onLeftTime1() { choose(1); }
    void onLeftTime2() { choose(2); }
    void onLeftTime3() { choose(3); }

    std::shared_ptr<DragonWorldCupBattleMessageView_ui> ui;

private:
    using Buttons = std::array<Button*, 3>;
    void getDataBack();
    static void showTimes(const Buttons& buttons, const std::optional<WorldCupTimes>& side, bool isOwn);
    void choose(int timeIndex);
};

std::shared_ptr<DragonWorldCupKPMatchView> DragonWorldCupKPMatchView::create() {
    auto view = std::make_shared<DragonWorldCupKPMatchView>();
    if (!DragonWorldCupBattleMessageView_ui::create(*view)) return nullptr;
    view->watchOutside(view->ui->m_touchLayer, Closes::ReleasedOutside, 30);
    int number = 0;
    // Numbers the captions 1, 2 and 3, the same numbers that the buttons hand to choose().
    for (Label* caption : {view->ui->m_battleTime1, view->ui->m_battleTime2, view->ui->m_battleTime3})
        caption->setString(getLang("140168", ++number));
    std::make_shared<DragonWorldCupKPMatchInfoCmd>()->send({.covers = true});
    return view;
}

void DragonWorldCupKPMatchView::onEnter() {
    CCSafeNotificationCenter::observe(this, {kWorldCupMatchTimes}, [this] { getDataBack(); });
    // The request covers the screen while it waits. Leaving before the answer has to lift that
    // cover as well.
    atExit(GameController::removeWaitInterface);
}

// Either side may be missing from the reply. Its names and flags then stay as they are, but its
// times are still drawn, so that its buttons get a title and are disabled.
void DragonWorldCupKPMatchView::getDataBack() {
    const WorldCupKpMatch& match = worldCup().getKpMatchData();
    constexpr float kFlag = 0.6657f;
    if (!match.isKnown) return;
    if (match.self)
        showAlliance({ui->m_alaNameLeft, ui->m_kingdomLeft, ui->m_alaFlagLeft, ui->m_alaCountryFlagLeft}, *match.self,
                     kFlag);
    if (match.other)
        showAlliance({ui->m_alaNameRight, ui->m_kingdomRight, ui->m_alaFlagRight, ui->m_alaCountryFlagRight},
                     *match.other, kFlag);
    showTimes({ui->m_leftTime1, ui->m_leftTime2, ui->m_leftTime3}, match.self, true);
    showTimes({ui->m_rightTime1, ui->m_rightTime2, ui->m_rightTime3}, match.other, false);
}

// A button ends in one of three states: open for choosing, not chosen yet, or showing its hours.
// Only the first can be pressed, and it needs the player's own side with that time still unset. A
// missing side is treated as if none of its times were chosen.
void DragonWorldCupKPMatchView::showTimes(const Buttons& buttons, const std::optional<WorldCupTimes>& side,
                                          bool isOwn) {
    // Slots are two hours long: slot 9 starts at "18:00" and the next at "20:00", so the title
    // reads "18:00-20:00"; slot 11 gives "22:00-24:00". The wide type keeps the sum and product
    // from overflowing, since the range is worked out even for the value that stands for no
    // choice.
    const auto hour = [](std::int64_t slot) { return std::to_string(slot * 2) + ":00"; };
    for (std::size_t i = 0; i < buttons.size(); ++i) {
        const int slot = side ? side->times[i] : WorldCupTimes::kNotChosen;
        const bool isOpen = side && isOwn && slot == WorldCupTimes::kNotChosen;
        const std::string hours = hour(slot) + "-" + hour(std::int64_t{slot} + 1);
        CCCommonUtilsForLua::setButtonTitle(buttons[i], isOpen                              ? getLang("140274")
                                                        : slot == WorldCupTimes::kNotChosen ? getLang("140273")
                                                                                            : hours);
        buttons[i]->setEnabled(isOpen);
    }
}

// `timeIndex` counts from 1, unlike the index in showTimes(). The room itself is chosen on the
// next screen, so nothing is sent from here.
void DragonWorldCupKPMatchView::choose(int timeIndex) {
    constexpr bool kMayConfirm = true;
    openFull("DragonWorldCupRoomListView", {timeIndex, kMayConfirm});
    closeSelf();
}

const ScreenRows screens{{"DragonWorldCupKPMatchView", creates<&DragonWorldCupKPMatchView::create>}};

}  // namespace
