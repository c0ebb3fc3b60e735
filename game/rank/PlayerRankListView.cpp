// One ranking of players: by power, kills, castle, level, military points, military rank or flowers.
#include <string>
#include <vector>

#include "CommonLib/Config.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "PlayerRankCell_Lua_ui.h"
#include "PlayerRank_Lua_ui.h"
#include "engine/Control.h"
#include "game/command/RankRequests.h"
#include "game/rank/RankNotifications.h"
#include "game/rank/RankPlace.h"
#include "game/utility/CountDown.h"
#include "game/utility/ItemRow.h"
#include "game/utility/RewardPicture.h"
#include "host/ArmedRankController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/GameController.h"
#include "host/HFHeadImgNode.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PlayerInfoBtnPopUpView.h"
#include "host/PopupBaseView.h"
#include "host/RankListInfo.h"
#include "host/TipsView.h"

namespace {

// These are the numbers that create is given from outside. Its range check takes Power as the
// lowest and Flowers as the highest, so a new ranking has to keep the numbers without gaps and
// move that upper bound.
enum class Ranking : int { Power = 1, Kills, Castle, Level, MilitaryPoints, MilitaryRank, Flowers };

// These two share the text for a player without a place and the server number after the name.
bool isMilitary(Ranking type) { return type == Ranking::MilitaryPoints || type == Ranking::MilitaryRank; }

std::string titleOf(Ranking type) {
    switch (type) {
        case Ranking::Power: return getLang("108101") + " " + getLang("108103");
        case Ranking::Kills: return getLang("108101") + " " + getLang("108108");
        case Ranking::Castle: return getLang("108101") + " " + getLang("108110");
        case Ranking::Level: return getLang("108101") + " " + getLang("108112");
        case Ranking::MilitaryPoints: return getLang("108101") + " " + getLang("171028");
        case Ranking::MilitaryRank: return getLang("171034");
        case Ranking::Flowers: return getLang("164260");
    }
    return {};
}

// Castle and level share one heading, as both columns show levels; a castle's stars also stand
// under it.
std::string valueTitleOf(Ranking type) {
    switch (type) {
        case Ranking::Power: return getLang("102163");
        case Ranking::Kills: return getLang("108109");
        case Ranking::Castle:
        case Ranking::Level: return getLang("108634");
        case Ranking::MilitaryPoints: return getLang("171032");
        case Ranking::MilitaryRank: return getLang("171015", "");
        case Ranking::Flowers: return getLang("164284");
    }
    return {};
}

// getRankData uses the result without a check. That holds because create lets through only numbers
// that have a case here; a new ranking without its own case would yield null and break there.
std::shared_ptr<RankRequest> requestFor(Ranking type) {
    switch (type) {
        case Ranking::Power: return std::make_shared<PlayerRankListCommand>();
        case Ranking::Kills: return std::make_shared<PlayerKillRankListCommand>();
        case Ranking::Castle: return std::make_shared<PlayerBuildingRankListCommand>();
        case Ranking::Level: return std::make_shared<PlayerLevelRankListCommand>();
        case Ranking::MilitaryPoints: return std::make_shared<ArmedRankListCommand>(ArmedRankListCommand::By::Points);
        case Ranking::MilitaryRank: return std::make_shared<ArmedRankListCommand>(ArmedRankListCommand::By::Rank);
        case Ranking::Flowers: return std::make_shared<GetFlowerRankListCommand>();
    }
    return nullptr;
}

/// Flowers are counted for the first places only.
constexpr int kLastFlowerPlace = 5000;
// For flowers 5000 stays "5000" and 5001 becomes "5000+". In the military rankings 0 or less gives
// a text instead of a number, while the others print the number as it is.
std::string ownPlaceText(Ranking type, int place) {
    if (type == Ranking::Flowers && place > kLastFlowerPlace) return std::to_string(kLastFlowerPlace) + "+";
    if (isMilitary(type) && place <= 0) return getLang("171172");
    return std::to_string(place);
}

// Holds all that a cell needs to draw itself, so that the cell doesn't have to ask the view for
// the ranking or the hidden name.
struct PlayerRow {
    PlayerRankInfo player;
    Ranking type;
    /// The player's own name is hidden here.
    bool isHide;
};

bool isSelf(const PlayerRankInfo& player) { return player.uid() == GlobalData::playerInfo().uid(); }

/// From a castle's highest level on its stars count.
bool hasStars(const PlayerRow& row) {
    constexpr int kHighestLevel = 30;
    // A castle of level 30 with 2 stars shows "2" beside the star icon; with 0 stars it shows "30"
    // without one. valueOf and refreshCell both ask here, so number and icon can't disagree.
    return row.type == Ranking::Castle && row.player.level() >= kHighestLevel && row.player.star() > 0;
}

std::string valueOf(const PlayerRow& row) {
    const PlayerRankInfo& player = row.player;
    switch (row.type) {
        case Ranking::Power: return CC_CMDITOA(player.power());
        case Ranking::Kills: return CC_CMDITOA(player.armyKill());
        case Ranking::Castle: return CC_CMDITOA(hasStars(row) ? player.star() : player.level());
        case Ranking::Level: return CC_CMDITOA(player.level());
        case Ranking::MilitaryPoints: return CC_ITOA(player.armedPoint());
        case Ranking::MilitaryRank: return ArmedRankController::getArmedLevelName(player.armedLevel());
        case Ranking::Flowers: return CC_CMDITOA(player.flowerValue());
    }
    return {};
}

std::string nameOf(const PlayerRow& row) {
    const PlayerRankInfo& player = row.player;
    // Other players are hidden by their own flag, the player himself also by the choice in the
    // row. Returning here keeps the alliance's short name off a hidden player, as it could give
    // him away.
    if (row.type == Ranking::Flowers && (player.hideKing() || (row.isHide && isSelf(player)))) return getLang("140473");
    std::string name = player.name();
    if (!player.abbr().empty()) name = "(" + player.abbr() + ")" + name;
    // An alliance "ABC", a name "Tom" and server 12 give "(ABC)Tom #12" in the military rankings
    // and "(ABC)Tom" elsewhere.
    if (isMilitary(row.type) && !player.serverId().empty()) name += " #" + player.serverId();
    return name;
}

}  // namespace

// One row of the list. It keeps a copy of its data, because a tap comes long after refreshCell and
// openPlayer needs the player and the ranking then.
class PlayerRankListCell : public TableViewCell {
public:
    void refreshCell(const PlayerRow& row, int idx);
    // A touch has to begin on the head, and onTap tests the point once more, since isTap still
    // allows the finger to move 20 to each side. Other players' rows are tested against this same
    // node, though refreshCell shows it only in the player's own.
    bool onTouchBegan(float x, float y) override { return ui->m_ownHead->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return isRankTap(touch); }
    void onTap(float x, float y) override {
        if (ui->m_ownHead->isPointInside({x, y})) openPlayer();
    }

    std::shared_ptr<PlayerRankCell_Lua_ui> ui;

private:
    void showHead() const;
    void openPlayer() const;

    PlayerRow row_{};
};

// The request from create fills the host's rankListInfo, and the notifications observed in onEnter
// say when to read it. Most rankings have one list, drawn by refreashData. Flowers may have two
// pages, which refreashGlobalData copies into the view and changePages switches between without
// asking the server again.
class PlayerRankListView : public PopupBaseView {
public:
    static std::shared_ptr<PlayerRankListView> create(int type);

    void onTipBtnClick() { TipsView::show(getLang(m_type == Ranking::MilitaryPoints ? "171123" : "108106")); }
    void onClickRankBtn1() { changePages(RankState::Local); }
    void onClickRankBtn2() { changePages(RankState::Global); }
    // Nothing changes on the page yet: changeHideName does that when the reply is posted as
    // kFlowerNameHidden.
    void onclickHide() { std::make_shared<GetFlowerHideNameCommand>()->send(); }
    void onEnter() override;
    // The view may be left before a reply has taken the waiting sign away.
    void onExit() override { waiting_.remove(); }

    std::shared_ptr<PlayerRank_Lua_ui> ui;

private:
    enum class RankState : int { Local = 1, Global = 2 };

    void makeRoomForPages();
    void getRankData();
    void refreashData();
    void refreashGlobalData();
    void changePages(RankState page);
    void listPlayers(const std::vector<PlayerRankInfo>& players);
    void changeHideName(const Dictionary& reply);
    void countDownTo(double end);

    Ranking m_type = Ranking::Power;
    // Decided once in create, before the layout is changed, and read again in onEnter to choose
    // the observers.
    bool hasPages_ = false;
    // Copies for the two pages, filled together in refreashGlobalData and empty until then.
    std::vector<PlayerRankInfo> m_localData, m_globalData;
    // The player's place on each page, already as text; m_playerRank belongs to m_localData and
    // m_globalRank to m_globalData.
    std::string m_playerRank, m_globalRank;
    bool m_isHide = false;
    /// When the ranking ends, in seconds of the world clock; 0 for never.
    double m_time = 0;
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{
    {"PlayerRankListView", creates<&PlayerRankListView::create>, {7}, Shown::Full},
};

}  // namespace

// Sets each part anew, shown or hidden, so that a cell which held another row before keeps nothing
// of it.
void PlayerRankListCell::refreshCell(const PlayerRow& row, int idx) {
    constexpr float kFlower = 34;
    row_ = row;
    const bool isOwn = isSelf(row.player);
    // Rows count from 0 and places from 1, so row 0 is the first place and gets its medal.
    showPlace(*ui, idx + 1, isOwn);
    ui->m_ownHead->setVisible(isOwn);
    ui->m_otherHead->setVisible(!isOwn);
    showHead();
    const std::string alliance = row.player.alliancename();
    // An empty text has to be passed for a player without an alliance: showName then puts the name
    // in the middle of the row.
    showName(*ui->m_nameLabel, nameOf(row), *ui->m_allianceLabel, alliance.empty() ? "" : getLang("108596", alliance));
    ui->m_valueLabel->setString(valueOf(row));
    ui->m_starIcon->setVisible(hasStars(row));
    // Emptied for all rankings and before the picture is added, or a second refresh would lay
    // another flower over the first.
    ui->m_flowerNode->removeAllChildren();
    if (row.type == Ranking::Flowers)
        addPicture(*ui->m_flowerNode, CCLoadSprite::createSprite("flower_iconNew.png"), kFlower);
}

// The node is cleared first, then gets a picture the game already has, a general one if the player
// has none set. Last, HFHeadImgNode is given the same node with the player's uid and picture
// version.
void PlayerRankListCell::showHead() const {
    constexpr float kHead = 60;
    const std::string picture = row_.player.pic();
    ui->m_headNode->removeAllChildren();
    addPicture(*ui->m_headNode,
               picture.empty() ? CCLoadSprite::createSprite("guidePlayerIcon.png")
                               : CCLoadSprite::createSprite(picture + ".png", CCLoadSpriteType_HEAD_ICON),
               kHead);
    HFHeadImgNode::create().load(ui->m_headNode, row_.player.uid(), row_.player.picVer(), kHead);
}

// The player's own row opens his own profile page, another row the info window of that player.
// Only the flower ranking hands over picture and flower count; otherwise the optional stays empty.
void PlayerRankListCell::openPlayer() const {
    const PlayerRankInfo& player = row_.player;
    if (isSelf(player)) return LuaController::openPopViewInLua({{"name", "RoleInfoView_WithType"}, {"type", 1}});
    std::optional<PlayerInfoBtnPopUpView::Flowers> flowers;
    if (row_.type == Ranking::Flowers) flowers = {player.pic(), player.picVer(), player.flowerValue()};
    PlayerInfoBtnPopUpView::show(player.name(), player.uid(), flowers);
}

// The range is checked before the cast, so 0 or 8 gives null and no view. The order matters after
// that: the type decides about the pages, the pages change the layout, and getRankData picks its
// request by the type.
std::shared_ptr<PlayerRankListView> PlayerRankListView::create(int type) {
    if (type < static_cast<int>(Ranking::Power) || type > static_cast<int>(Ranking::Flowers)) return nullptr;
    auto view = std::make_shared<PlayerRankListView>();
    if (!PlayerRank_Lua_ui::create(*view)) return nullptr;
    view->m_type = static_cast<Ranking>(type);
    view->hasPages_ = view->m_type == Ranking::Flowers && isFunOpenByKey("flowers_all_sev");
    if (view->hasPages_) view->makeRoomForPages();
    view->ui->m_valueTitle->setString(valueTitleOf(view->m_type));
    // Shows the caption without a number until the first reply brings the place.
    showOwnPlace(*view->ui, getLang("108104", ""), "");
    view->getRankData();
    return view;
}

// Titles and list give up the height of the row of page buttons: with a row of 50 the titles go
// down by 50 and a list of 600 keeps 550. It must run once only, as each call would take the
// height away again.
void PlayerRankListView::makeRoomForPages() {
    const float row = ui->m_pageNode->getContentSize().height;
    ui->m_pageNode->setVisible(true);
    for (Node* title : {ui->m_nameTitle, ui->m_valueTitle}) title->setPositionY(title->getPositionY() - row);
    const Size list = ui->m_list->getViewSize();
    ui->m_list->setViewSize({list.width, list.height - row});
    // Sets buttons and own place for the first page, with lists that are still empty.
    changePages(RankState::Global);
}

void PlayerRankListView::getRankData() {
    // A reply without the player's place leaves the host's as it is.
    GlobalData::rankListInfo().setPlayerRank(0);
    GlobalData::rankListInfo().setGlobalRank(0);
    const auto request = requestFor(m_type);
    request->tieTo(this);
    // The sign stays until refreashData, refreashGlobalData or onExit removes it.
    waiting_.show(ui->nodeccb.get());
    request->send();
}

void PlayerRankListView::onEnter() {
    setTitleName(titleOf(m_type));
    CCSafeNotificationCenter::observe(this, kPlayerRanking, [this](const Value& end) {
        // An end of 0 or less starts no countdown and leaves a running one alone; the list is read
        // anew in either case.
        if (tonumber(end) > 0) countDownTo(tonumber(end));
        refreashData();
    });
    if (hasPages_) {
        CCSafeNotificationCenter::observe(this, kGlobalRanking, [this] { refreashGlobalData(); });
        CCSafeNotificationCenter::observe(this, kFlowerNameHidden,
                                          [this](const Value& reply) { changeHideName(reply.dictionary()); });
    }
}

/// Whatever page is chosen: both have their own players only once those of all servers have come.
void PlayerRankListView::refreashData() {
    waiting_.remove();
    const RankListInfo ranking = GlobalData::rankListInfo();
    showOwnPlace(*ui, getLang("108104", ""), ownPlaceText(m_type, ranking.playerRank()));
    listPlayers(ranking.playerRankList());
}

// Takes everything the two pages show from the host in one go, then always lands on the page of
// all servers, even if the player was on the other.
void PlayerRankListView::refreashGlobalData() {
    waiting_.remove();
    const RankListInfo ranking = GlobalData::rankListInfo();
    m_isHide = ranking.isHideName();
    m_playerRank = ownPlaceText(m_type, ranking.playerRank());
    // Below 0 he is too far down to be counted.
    const int place = ranking.globalRank();
    // A place of -1 is turned into 5001, which ownPlaceText writes as "5000+".
    m_globalRank = ownPlaceText(m_type, place < 0 ? kLastFlowerPlace + 1 : place);
    m_localData = ranking.playerRankList();
    m_globalData = ranking.globalRankList();
    changePages(RankState::Global);
}

// The button of the open page is disabled, which marks it and prevents choosing it twice.
void PlayerRankListView::changePages(RankState page) {
    const bool isGlobal = page == RankState::Global;
    ui->m_rankBtn1->setEnabled(isGlobal);
    ui->m_rankBtn2->setEnabled(!isGlobal);
    // Has to come before listPlayers, which reads this visibility to decide whether the player's
    // own name is hidden.
    ui->m_hideBtn->setVisible(isGlobal);
    CCCommonUtilsForLua::setButtonTitle(ui->m_hideBtn, getLang(m_isHide ? "140495" : "140478"));
    showOwnPlace(*ui, getLang("108104", ""), isGlobal ? m_globalRank : m_playerRank);
    listPlayers(isGlobal ? m_globalData : m_localData);
}

// The player's choice counts only where the button for it is visible, so on the page of his own
// server his name isn't replaced because of m_isHide. Without pages m_isHide stays false.
void PlayerRankListView::listPlayers(const std::vector<PlayerRankInfo>& players) {
    std::vector<PlayerRow> rows;
    for (const PlayerRankInfo& player : players)
        rows.push_back({player, m_type, ui->m_hideBtn->isVisible() && m_isHide});
    ui->setTableViewDataSource<PlayerRankListCell>(ui->m_list, std::move(rows));
}

void PlayerRankListView::changeHideName(const Dictionary& reply) {
    const std::string state = reply.text("myHide");
    // Any other text, or none, keeps the choice as it was.
    if (state == "0" || state == "1") m_isHide = state == "1";
    // Must be stored before refreashGlobalData, which reads m_isHide back from the host and would
    // otherwise undo the change.
    GlobalData::rankListInfo().setHideName(m_isHide);
    // The player's own row in the stored ranking still has the former choice.
    for (const PlayerRankInfo& player : GlobalData::rankListInfo().globalRankList()) {
        // nameOf looks at this flag too, so a player who shows his name again would stay hidden in
        // his own row without it.
        if (isSelf(player)) player.setHideKing(m_isHide);
    }
    refreashGlobalData();
}

/// The time left stands below the player's place.
void PlayerRankListView::countDownTo(double end) {
    constexpr float kHalfLine = 14;
    // The lines move up only for the first end time. From 100 they go to 114 and stay there when a
    // later notification brings a new end; without the check each one would lift them by 14 more.
    if (m_time == 0) {
        for (Node* line : {ui->m_rankTitle, ui->m_rankTxt}) line->setPositionY(line->getPositionY() + kHalfLine);
    }
    m_time = end;
    // Clears the label when the time has run out.
    countDown(ui->m_timeLabel, worldTime(end), {}, [this] { ui->m_timeLabel->setString(""); });
}
