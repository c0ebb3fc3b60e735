// Battles of the tournament to watch, all of them or those that a search finds.
#include <optional>

#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupObListView_ui.h"
#include "engine/Action.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/utility/BattlePvpCell.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

constexpr Notification kWorldCupBattles{"worldcup.obList"};
constexpr int kNormalTicket = 211661;

/// All battles, or those that a text finds.
class DragonWorldCupGetObListCmd : public WorldCupNews {
public:
    explicit DragonWorldCupGetObListCmd(const std::optional<std::string>& keyword = {})
        : WorldCupNews("worldcup.obList", kWorldCupBattles) {
        if (keyword) putParam("keyword", *keyword);
    }
};

const BattleWatching kWatching{.feature = "wag_ob",
                               .over = "5200048",
                               .ticket = kNormalTicket,
                               .noTicket = {},
                               .kingdomLength = 15,
                               .enter = [](const std::string& allianceId) {
                                   DragonWorldCupManager::getInstance().enterDragonBattle(allianceId, true);
                               }};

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
    void ask(const std::optional<std::string>& keyword);
    void refreshView(const Dictionary& reply);

    /// What the list shows, and what is asked for: a search that was refused can be made again.
    std::optional<std::string> searchTxt_;
    std::string asked_;
};

namespace {

constexpr char kList[] = "worldcup.obList";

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
    view->ui->m_loadingIcon->runAction(actions::repeatForever(actions::rotateBy(kTurn, 360)));
    view->ask({});
    return view;
}

void DragonWorldCupObListView::onEnter() {
    constexpr float kOften = 0.5f;
    setTitleName(getLang("132483"));
    CCSafeNotificationCenter::observe(this, kWorldCupBattles,
                                      [this](const Value& reply) { refreshView(reply.dictionary()); });
    scheduleInScene([this](float) { ui->m_loadingIcon->setVisible(isRequested(kList)); }, kOften);
}

void DragonWorldCupObListView::ask(const std::optional<std::string>& keyword) {
    asked_ = keyword.value_or("");
    const auto request = std::make_shared<DragonWorldCupGetObListCmd>(keyword);
    request->tieTo(this);
    request->send();
    ui->m_loadingIcon->setVisible(true);
}

void DragonWorldCupObListView::onSearchClick() {
    const std::string& text = ui->m_editBox->getText();
    if (isRequested(kList) ? text != asked_ : text != searchTxt_) ask(text);
}

void DragonWorldCupObListView::refreshView(const Dictionary& reply) {
    // The answer to an earlier search comes too late.
    if (!reply["list"].isArray() || reply.dictionary("infoDic").text("keyword") != asked_) return;
    searchTxt_ = asked_;
    std::vector<BattleRow> battles;
    for (const Value& value : reply.array("list")) {
        const Dictionary record = value.dictionary();
        battles.push_back(
            {{.sides = {sideOf(record.dictionary("team1")), sideOf(record.dictionary("team2"))},
              .hasTimes = !record.text("battleStartTime").empty() && !record.text("battleEndTime").empty(),
              .begins = record.number("battleStartTime"),
              .ends = record.number("battleEndTime"),
              .isPaid = isWorldCupTicketPaid(record["ticketPayed"])},
             &kWatching,
             this});
    }
    ui->m_loadingIcon->setVisible(false);
    ui->m_emptyLabel->setVisible(battles.empty());
    ui->setTableViewDataSource<BattlePvpCell>(ui->m_listNode, std::move(battles));
}
