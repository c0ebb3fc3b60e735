// Battles of the tournament to watch, all of them or those that a search finds.
#include <optional>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/LuaCommandBase.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupObListView_ui.h"
#include "engine/Action.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dragonWorldCup/DragonWorldCupManager.h"
#include "game/utility/BattlePvpCell.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/PopupBaseView.h"

namespace {

// Shows a list of battles that is fetched anew for each search and kept by no manager. The command
// posts its whole reply as kWorldCupBattles, and refreshView() turns the records of that reply
// into rows for the table. The first request goes out from create() without a keyword, later ones
// from onSearchClick() with the text of the edit box. The loading icon follows the state of the
// request by a timer, apart from the places that set it at once.
constexpr Notification kWorldCupBattles{"worldcup.obList"};
constexpr int kNormalTicket = 211661;

/// All battles, or those that a text finds.
class DragonWorldCupGetObListCmd : public LuaCommandBase {
public:
    // Without a keyword the parameter is left out altogether, whereas an empty text is still sent
    // as an empty keyword.
    explicit DragonWorldCupGetObListCmd(const std::optional<std::string>& keyword = {})
        : LuaCommandBase("worldcup.obList") {
        if (keyword) putParam("keyword", *keyword);
    }

private:
    void onReply(const Dictionary& reply) override {
        CCSafeNotificationCenter::postNotification(kWorldCupBattles, reply);
    }
};

// The rows keep the address of this object rather than a copy, so it has to live as long as any of
// them; at namespace scope it does.
const BattleWatching kWatching{
    .isOn = [] { return isFunOpenByKey("wag_ob"); },
    .over = "5200048",
    .ticket = kNormalTicket,
    .noTicket = {},
    .kingdomLength = 15,
    .enter = [](const std::string& allianceId) { worldCup().enterDragonBattle(allianceId, true); }};

// A team without any entries becomes a side with isThere false, so a battle always has two sides,
// even if one of them is not known.
BattleSide sideOf(const Dictionary& team) {
    return {.allianceId = team.text("allianceId"),
            .name = team.text("name"),
            .abbr = team.text("abbr"),
            .kingdom = team.text("kingdomName"),
            .icon = team.text("icon"),
            .rank = team.text("rank"),
            .rate = team.text("rate"),
            .score = team.text("score"),
            .isThere = !team.empty()};
}

}  // namespace

class DragonWorldCupObListView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupObListView> create();

    void onEnter() override;
    void onSearchClick();

    std::shared_ptr<DragonWorldCupObListView_ui> ui;

private:
    void refreshView(const Dictionary& reply);

    /// Of the last search.
    std::string searchTxt_;
};

namespace {

const ScreenRows screens{{"DragonWorldCupObListView",
                          creates<&DragonWorldCupObListView::create>,
                          {},
                          Shown::Full,
                          "m_btnSearch: the list shows what this text finds"}};

}  // namespace

std::shared_ptr<DragonWorldCupObListView> DragonWorldCupObListView::create() {
    auto view = std::make_shared<DragonWorldCupObListView>();
    if (!DragonWorldCupObListView_ui::create(*view)) return nullptr;
    constexpr float kTurn = 0.5f;
    // 720 degrees in half a second are two turns, so the icon spins four times a second until it
    // is hidden.
    view->ui->m_loadingIcon->runAction(actions::repeatForever(actions::rotateBy(kTurn, 720)));
    const auto request = std::make_shared<DragonWorldCupGetObListCmd>();
    request->tieTo(view.get());
    request->send();
    return view;
}

void DragonWorldCupObListView::onEnter() {
    constexpr float kOften = 0.5f;
    setTitleName(getLang("132483"));
    // The name has to be the one that the command gives to LuaCommandBase. Asking for the state of
    // the request also hides the icon after an answer that refreshView() turns down, or after none
    // at all.
    scheduleInScene([this](float) { ui->m_loadingIcon->setVisible(isRequested("worldcup.obList")); }, kOften);
    CCSafeNotificationCenter::observe(this, kWorldCupBattles,
                                      [this](const Value& reply) { refreshView(reply.dictionary()); });
}

void DragonWorldCupObListView::onSearchClick() {
    const std::string& text = ui->m_editBox->getText();
    // Only a changed text is asked for. As searchTxt_ starts empty, a click with an empty box does
    // nothing at first; after a search for "abc", clearing the box and clicking sends an empty
    // keyword.
    if (text == searchTxt_) return;
    searchTxt_ = text;
    // Set here so that the icon does not wait up to half a second for the timer.
    ui->m_loadingIcon->setVisible(true);
    const auto request = std::make_shared<DragonWorldCupGetObListCmd>(text);
    request->tieTo(this);
    request->send({.sign = ui->m_btnSearch});
}

void DragonWorldCupObListView::refreshView(const Dictionary& reply) {
    // A reply without a list leaves the rows and the empty label as they were; an array with no
    // records goes on and shows the label.
    if (!reply["list"].isArray()) return;
    std::vector<BattleRow> battles;
    for (const Dictionary& record : reply.array("list").records()) {
        // A time that the record lacks becomes -1, which keeps it apart from a real time.
        battles.push_back({{.sides = {sideOf(record.dictionary("team1")), sideOf(record.dictionary("team2"))},
                            .begins = record.number("battleStartTime", -1),
                            .ends = record.number("battleEndTime", -1),
                            .isPaid = isWorldCupTicketPaid(record["ticketPayed"])},
                           &kWatching,
                           this});
    }
    ui->m_loadingIcon->setVisible(false);
    // This has to come before the next step, which moves the rows away and would leave nothing
    // reliable to ask.
    ui->m_emptyLabel->setVisible(battles.empty());
    ui->setTableViewDataSource<BattlePvpCell>(ui->m_listNode, std::move(battles));
}
