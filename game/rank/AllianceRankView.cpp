// The ranking of alliances by their power or their kills.
#include <string>
#include <vector>

#include "AllianceRankCell_Lua_ui.h"
#include "AllianceRank_Lua_ui.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "game/command/AllianceRequests.h"
#include "game/command/RankRequests.h"
#include "game/rank/RankNotifications.h"
#include "game/rank/RankPlace.h"
#include "game/utility/ItemRow.h"
#include "host/AllianceManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupBaseView.h"
#include "host/RankListInfo.h"
#include "host/TipsView.h"

namespace {

// The numbers are the types that the screen is opened with. In create, 1 gives Power, a higher
// number gives Kills, and 0 or less opens nothing.
enum class Ranking : int { Power = 1, Kills = 2 };

// What a cell needs to draw an alliance and to answer a tap. The type comes with the row because
// the cell can't tell otherwise whether to show power or kills.
struct AllianceRow {
    AllianceRankInfo alliance;
    Ranking type;
    /// What a tap on the flag opens ends with this screen.
    const Node* screen;
};

}  // namespace

// Reacts to the flag alone: a touch elsewhere on the row isn't taken.
class AllianceRankListCell : public TableViewCell {
public:
    void refreshCell(const AllianceRow& row, int idx);
    bool onTouchBegan(float x, float y) override { return ui->m_headNode->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return isRankTap(touch); }
    void onTap(float x, float y) override {
        if (ui->m_headNode->isPointInside({x, y})) findAlliance();
    }

    std::shared_ptr<AllianceRankCell_Lua_ui> ui;

private:
    void findAlliance() const;

    AllianceRow row_{};
};

// The request goes out when the view is created. When kAllianceRanking is told, refreashData reads
// the ranking from GlobalData and fills the table; the notification itself brings no data to it.
class AllianceRankView : public PopupBaseView {
public:
    static std::shared_ptr<AllianceRankView> create(int type);

    void onTipBtnClick() { TipsView::show(getLang("108106")); }
    void onEnter() override;
    // Takes the waiting sign away also when the player leaves before the ranking has come.
    void onExit() override { waiting_.remove(); }

    std::shared_ptr<AllianceRank_Lua_ui> ui;

private:
    void getRankData();
    void refreashData();

    Ranking m_type = Ranking::Power;
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{{"AllianceRankView", creates<&AllianceRankView::create>, {1}, Shown::Full}};

}  // namespace

void AllianceRankListCell::refreshCell(const AllianceRow& row, int idx) {
    constexpr float kFlag = 0.6F;
    // Kept for findAlliance, which needs the alliance's name and the screen when the flag is
    // tapped.
    row_ = row;
    const AllianceRankInfo& alliance = row.alliance;
    const PlayerInfo player = GlobalData::playerInfo();
    // The ids are compared only for a player who is in an alliance, so that without one no row is
    // marked as his own.
    showPlace(*ui, idx + 1, player.isInAlliance() && alliance.uid() == AllianceInfo::own().uid());
    // The cell may have shown another alliance before, whose flag would otherwise remain under the
    // new one.
    ui->m_headNode->removeAllChildren();
    const std::string icon = alliance.icon();
    // An alliance without an icon gets the common flag. Otherwise the icon's name lacks its
    // ending: "a" becomes "a.png".
    const NodePtr flag =
        icon.empty() ? CCLoadSprite::createSprite("Allance_flay.png") : AllianceFlagPar::create(icon + ".png");
    if (flag) {
        const Size place = ui->m_headNode->getContentSize();
        flag->setScale(kFlag);
        flag->setPosition(place.width / 2, place.height / 2);
        ui->m_headNode->addChild(flag);
    }
    ui->m_nameLabel->setString("(" + alliance.abbr() + ")" + alliance.alliancename());
    ui->m_leaderLabel->setString(getLang("105403") + alliance.leader());
    // The same label serves both rankings: fighting power in one, kills in the other.
    ui->m_valueLabel->setString(CC_CMDITOA(row.type == Ranking::Power ? alliance.fightpower() : alliance.armyKill()));
}

// The details view takes an AllianceInfo, which the row doesn't have, so the alliance is searched
// by its name first. The first record with exactly that name is opened; if none matches, nothing
// opens.
void AllianceRankListCell::findAlliance() const {
    const auto request = std::make_shared<GetAllianceListCommand>(
        row_.alliance.alliancename(), 1, AllianceListType::Search,
        [name = row_.alliance.alliancename(), screen = row_.screen](const Dictionary& reply) {
            // The player has gone on to another screen.
            if (!screen->isRunning()) return;
            for (const Dictionary& record : reply.array("list").records()) {
                const AllianceInfo found = AllianceInfo::create(record);
                if (found.name() != name) continue;
                return LuaController::openPopViewInLua({{"name", "CheckAllianceInfoView"}, {"AllianceInfo", found}});
            }
        });
    // The reply's function holds a bare pointer to the screen, so the request is bound to that
    // screen before it is sent.
    request->tieTo(row_.screen);
    request->send();
}

std::shared_ptr<AllianceRankView> AllianceRankView::create(int type) {
    if (type <= 0) return nullptr;
    auto view = std::make_shared<AllianceRankView>();
    if (!AllianceRank_Lua_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->getContentSize().height);
    view->m_type = type == static_cast<int>(Ranking::Power) ? Ranking::Power : Ranking::Kills;
    view->ui->m_valueTitle->setString(getLang(view->m_type == Ranking::Power ? "102163" : "108109"));
    // Shows the line for the own place without a number until the ranking arrives.
    showOwnPlace(*view->ui, getLang("108104", ""), "");
    view->getRankData();
    return view;
}

void AllianceRankView::onEnter() {
    // The power title is joined from three texts, the kills title from two.
    setTitleName(m_type == Ranking::Power ? getLang("108102") + " " + getLang("102163") + " " + getLang("108100")
                                          : getLang("108102") + " " + getLang("108108"));
    CCSafeNotificationCenter::observe(this, kAllianceRanking, [this] { refreashData(); });
}

void AllianceRankView::getRankData() {
    // A reply without the alliance's place leaves the host's as it is.
    GlobalData::rankListInfo().setAllianceRank(0);
    std::shared_ptr<RankRequest> request;
    // The two rankings differ in the command alone; tying, waiting and sending are the same for
    // both.
    if (m_type == Ranking::Power) request = std::make_shared<AllianceRankListCommand>();
    else request = std::make_shared<AllianceKillRankListCommand>();
    request->tieTo(this);
    // Stays until refreashData or onExit removes it.
    waiting_.show(ui->nodeccb.get());
    request->send();
}

void AllianceRankView::refreashData() {
    waiting_.remove();
    const RankListInfo ranking = GlobalData::rankListInfo();
    const bool isMember = GlobalData::playerInfo().isInAlliance();
    // Without an alliance there is no place to tell, so another text stands there with no number.
    showOwnPlace(*ui, isMember ? getLang("108104", "") : getLang("108105"),
                 isMember ? std::to_string(ranking.allianceRank()) : "");
    // With no number beside it the title moves to the middle: at a width of 640 its centre is at
    // 320.
    if (!isMember) {
        ui->m_rankTitle->setAnchorPoint(0.5F, 0.5F);
        ui->m_rankTitle->setPositionX(getContentSize().width / 2);
    }
    std::vector<AllianceRow> rows;
    // Each row gets this view as its screen, to which findAlliance ties its request.
    for (const AllianceRankInfo& alliance : ranking.allianceRankList()) rows.push_back({alliance, m_type, this});
    ui->setTableViewDataSource<AllianceRankListCell>(ui->m_list, std::move(rows));
}
