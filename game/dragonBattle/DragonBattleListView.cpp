// The leading battles of the dragons' battlefield, to watch.
#include "CommonLib/Config.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonBattleListView_ui.h"
#include "engine/Label.h"
#include "game/dragonWorldCup/WorldCupRecords.h"
#include "game/utility/BattlePvpCell.h"
#include "host/DragonBattlefield.h"
#include "host/GameClock.h"
#include "host/LuaController.h"
#include "host/PopupBaseView.h"

namespace {

// Asks the server for a list of battles and shows one table row for each. create() builds the view
// and sends the request; the reply goes to showBattles(), which turns each record into a BattleRow
// of two sides, two times and a ticket state. The rows all point to the same kWatching and to the
// view itself, so both have to outlive the table's use of them.
constexpr int kFieldGlass = 211428;

// Rows keep the address of this object, which is why it is a namespace constant and not a local of
// showBattles(). The switch sits in a function, so it is read when asked for and not at program
// start.
const BattleWatching kWatching{
    .isOn = [] { return isFunOpenByKey("wa_ob"); },
    .over = "140337",
    .ticket = kFieldGlass,
    .noTicket = "E100165",
    .kingdomLength = 10,
    .enter = [](const std::string& allianceId) { DragonBattlefield::enterDragonOb(false, allianceId); }};

// A record without this team gives an empty dictionary: the side still exists, with isThere false,
// so a battle has two sides even when one is missing.
BattleSide sideOf(const Dictionary& team) {
    return {.allianceId = team.text("allianceId"),
            .name = team.text("name"),
            .abbr = team.text("abbr"),
            .kingdom = team.text("kingName"),
            .icon = team.text("icon"),
            .rank = team.text("rankNum"),
            .rate = team.text("wins2"),
            .score = team.text("score"),
            .isThere = !team.empty()};
}

/// -1 for none.
double timeOf(const Value& milliseconds) { return milliseconds.text().empty() ? -1 : secondsOf(milliseconds); }

}  // namespace

class DragonBattleListView : public PopupBaseView {
public:
    static std::shared_ptr<DragonBattleListView> create();

    void onTipBtnClick() { LuaController::showFAQ("45247"); }

    std::shared_ptr<DragonBattleListView_ui> ui;

private:
    void showBattles(const Array& top100);
};

namespace {

const ScreenRows screens{{"DragonBattleListView", creates<&DragonBattleListView::create>, {}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonBattleListView> DragonBattleListView::create() {
    auto view = std::make_shared<DragonBattleListView>();
    if (!DragonBattleListView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // The callback captures a plain pointer, so a request under way does not itself keep the view
    // alive.
    request(view.get(), "dragon.battle.top100", {},
            [self = view.get()](const Dictionary& reply) { self->showBattles(reply.array("top100")); });
    return view;
}

void DragonBattleListView::showBattles(const Array& top100) {
    std::vector<BattleRow> battles;
    for (const Dictionary& record : top100.records()) {
        battles.push_back({{.sides = {sideOf(record.dictionary("team")), sideOf(record.dictionary("enemy"))},
                            .begins = timeOf(record["fightBeginTime"]),
                            .ends = timeOf(record["fightEndTime"]),
                            .isPaid = isWorldCupTicketPaid(record["ticketPayed"])},
                           &kWatching,
                           this});
    }
    // Has to come before the next line, which moves the rows away and leaves nothing reliable to
    // test for emptiness.
    ui->m_emptyLabel->setVisible(battles.empty());
    ui->setTableViewDataSource<BattlePvpCell>(ui->m_listNode, std::move(battles));
}
