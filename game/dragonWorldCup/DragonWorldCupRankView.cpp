// The standings of the group stage: a list of zones. An open one has the place to itself, with its alliances.
#include <algorithm>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Openers.h"
#include "DragonWorldCupRankAreaCell_ui.h"
#include "DragonWorldCupRankCell_ui.h"
#include "DragonWorldCupRankView_ui.h"
#include "engine/Action.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/TableViewExt.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/PopupBaseView.h"

namespace {

// Shows either the headers of all zones or one open zone with its alliances below its header.
// showRanking() copies the ranking from the manager, sorts it, opens the player's own zone and
// leaves the drawing to showZones(). A tap on a header posts kZoneTapped, which the view hears and
// passes to toggle(); that changes open_ and has showZones() build the content again. The lists
// refer to rows inside zones_ instead of copying them, so a list must be removed whenever zones_
// is replaced.
std::string zoneName(const std::string& zone) { return getLang(worldCup().getZoneName(zone)); }

constexpr int kNone = -1;
/// A zone's header was tapped: its position in the list, from 1, as text.
constexpr Notification kZoneTapped{"dragon.worldcup.rank.click"};

}  // namespace

/// The header of a zone.
class DragonWorldCupRankAreaCell : public TableViewCell {
public:
    static constexpr float kHeight = 94;

    // isOpen has a default because listOf() calls show() with a row and an index only; the single
    // header above an open zone passes true.
    void show(const WorldCupZoneRank& zone, int idx, bool isOpen = false) {
        constexpr float kDown = 90;
        idx_ = idx;
        ui->m_titleTxt->setString(zoneName(zone.id));
        ui->m_arrow->setRotation(isOpen ? kDown : 0);
    }
    bool onTouchBegan(float x, float y) override { return ui->m_bg->isPointInside({x, y}); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float x, float y) override {
        // The finger may have moved by up to 20 since the press, so the release is checked against
        // the header again. The first zone posts "1", which the view turns back into index 0.
        if (ui->m_bg->isPointInside({x, y}))
            CCSafeNotificationCenter::postNotification(kZoneTapped, std::to_string(idx_ + 1));
    }

    std::shared_ptr<DragonWorldCupRankAreaCell_ui> ui;

private:
    int idx_ = 0;
};

/// An alliance in the ranking of its zone.
class DragonWorldCupRankCell : public TableViewCell {
public:
    static constexpr float kHeight = 180;

    // The index is not needed here; it is taken so that listOf() can call both kinds of cell
    // alike.
    void show(const WorldCupRankRow& row, int) const;

    std::shared_ptr<DragonWorldCupRankCell_ui> ui;
};

class DragonWorldCupRankView : public PopupBaseView {
public:
    static std::shared_ptr<DragonWorldCupRankView> create();

    void onEnter() override;
    void onRewardClick() { openFull("DragonWorldCupGroupPrizeView"); }

    std::shared_ptr<DragonWorldCupRankView_ui> ui;

private:
    void showRanking();
    void showZones();
    /// Opens a zone and closes any other; one that was open closes.
    void toggle(int zone);

    std::vector<WorldCupZoneRank> zones_;
    // An index into the sorted zones_, or kNone while all headers are listed.
    int open_ = kNone;
};

namespace {

const ScreenRows screens{{"DragonWorldCupRankView", creates<&DragonWorldCupRankView::create>, {}, Shown::Full}};

/// The rows must outlive the list.
template <class Cell, class Row>
std::shared_ptr<TableViewExt> listOf(const std::vector<Row>& rows, Size size) {
    TableViewExt::Param list;
    list.size = size;
    list.direction = Direction::Vertical;
    list.cellSize = Size{size.width, Cell::kHeight};
    list.cellNum = static_cast<int>(rows.size());
    list.cells<Cell>([&rows](Cell& cell, int idx) { cell.show(rows[idx], idx); });
    auto view = TableViewExt::create(std::move(list));
    view->setName("m_list");
    return view;
}

}  // namespace

void DragonWorldCupRankCell::show(const WorldCupRankRow& row, int) const {
    constexpr float kFlag = 0.5f;
    ui->m_allianceNameTxt->setString(row.name);
    ui->m_kingdomTxt->setString(getLang("140031", row.kingdomName));
    ui->m_rankTxt->setString(getLang("140023", CC_CMDITOA(row.rank)));
    ui->m_winTxt->setString(getLang("140033", row.winRate + "%"));
    ui->m_pointTxt->setString(decimals(row.pointsd, 3));
    showAllianceFlag(*ui->m_flagNode, row.icon, kFlag);
    showCountryFlag(*ui->m_stateNode, row.country);
}

std::shared_ptr<DragonWorldCupRankView> DragonWorldCupRankView::create() {
    auto view = std::make_shared<DragonWorldCupRankView>();
    if (!DragonWorldCupRankView_ui::create(*view)) return nullptr;
    const DragonWorldCupRankView_ui& ui = *view->ui;
    ui.m_myGradeLabel->setString(getLang("5200115", ""));
    ui.m_myRankLabel->setString(getLang("140071", ""));
    CCCommonUtilsForLua::setButtonTitle(ui.m_rewardBtn, getLang("138003"));
    // Without a rank of its own to tell, the list takes the room.
    if (worldCup().getWorldCupData().applyState != true) {
        const Size list = ui.m_listNode->getContentSize();
        ui.m_rankNode->setVisible(false);
        // Adding the old y to the height and then setting y to 0 keeps the upper edge in place: a
        // list 500 high at y 120 becomes 620 high at y 0. The height has to be set first, as it
        // needs the old y.
        ui.m_listNode->setContentSize({list.width, list.height + ui.m_listNode->getPositionY()});
        ui.m_listNode->setPositionY(0);
    }
    // Read after the list may have grown, so that the label and the icon are centred in its final
    // area.
    const Rect list = ui.m_listNode->getBoundingBox();
    for (Node* inMiddle : std::initializer_list<Node*>{ui.m_emptyLabel, ui.m_loadingIcon})
        inMiddle->setPosition(list.x + list.width / 2, list.y + list.height / 2);
    constexpr float kTurn = 0.5f;
    ui.m_loadingIcon->runAction(actions::repeatForever(actions::rotateBy(kTurn, 720)));
    std::make_shared<DragonWorldCupGetRankListCmd>()->send();
    return view;
}

void DragonWorldCupRankView::onEnter() {
    setTitleName(getLang("140034"));
    CCSafeNotificationCenter::observe(this, kZoneTapped,
                                      [this](const Value& position) { toggle(position.integer() - 1); });
    CCSafeNotificationCenter::observe(this, kWorldCupRankings, [this] { showRanking(); });
}

void DragonWorldCupRankView::showRanking() {
    const WorldCupRank& ranking = worldCup().getRankData();
    const std::string& own = worldCup().getWorldCupData().zone;
    ui->m_loadingIcon->setVisible(false);
    zones_ = ranking.rank;
    // The order comes from the manager; zones that share a place keep the order in which the
    // ranking gave them.
    std::ranges::stable_sort(zones_, {}, [](const WorldCupZoneRank& zone) { return worldCup().getZoneOrder(zone.id); });
    ui->m_myGradeNumLabel->setString(zoneName(own));
    // A positive rank is shown as a plain number; zero and below are left to worldCupPlace().
    ui->m_myRankNumLabel->setString(ranking.selfRank > 0 ? std::to_string(ranking.selfRank)
                                                         : worldCupPlace(ranking.selfRank));
    ui->m_listNode->removeAllChildren();
    ui->m_emptyLabel->setString(zones_.empty() ? getLang("170042") : std::string());
    if (zones_.empty()) return;
    const auto found = std::ranges::find(zones_, own, &WorldCupZoneRank::id);
    // The player's own zone is opened, or the first one if it is not in the ranking. With zones A,
    // B, C and own zone B, open_ becomes 1.
    open_ = found == zones_.end() ? 0 : static_cast<int>(found - zones_.begin());
    showZones();
}

void DragonWorldCupRankView::toggle(int zone) {
    if (zones_.empty()) return;
    // A tap on the open zone fails the first condition and closes it, and so does an index outside
    // the list, which keeps zones_[open_] in showZones() within range.
    const bool opens = zone != open_ && zone >= 0 && zone < static_cast<int>(zones_.size());
    open_ = opens ? zone : kNone;
    showZones();
    // With nothing open, showZones() has just added a single child, the list of headers; front()
    // and the cast below depend on that.
    if (open_ != kNone) return;
    // The one that was closed comes to the top, as far as the list goes.
    auto& list = static_cast<TableViewExt&>(*ui->m_listNode->getChildren().front());
    // The least offset shows the start of the list, and each header passed adds 94. If it is -340,
    // zone 2 gives -340 + 188 = -152, while zone 9 would give 506 and is held at 0, the end of the
    // list. If all headers fit, the least offset is not negative, and the outer max keeps the list
    // there.
    const float top = list.minContainerOffset().y,
                above = DragonWorldCupRankAreaCell::kHeight * static_cast<float>(zone);
    list.setContentOffset({0, std::max(top, std::min(top + above, 0.0f))});
}

void DragonWorldCupRankView::showZones() {
    constexpr float kHeader = DragonWorldCupRankAreaCell::kHeight;
    const Size area = ui->m_listNode->getContentSize();
    ui->m_listNode->removeAllChildren();
    if (open_ == kNone) {
        ui->m_listNode->addChild(listOf<DragonWorldCupRankAreaCell>(zones_, area));
        return;
    }
    // Has to stay a reference: the list keeps pointing at zone.rows, and the rows of a local copy
    // would be gone when this method returns.
    const WorldCupZoneRank& zone = zones_[open_];
    const auto members = listOf<DragonWorldCupRankCell>(zone.rows, {area.width, area.height - kHeader});
    members->setBounceable(false);
    ui->m_listNode->addChild(members);
    const auto header = std::make_shared<DragonWorldCupRankAreaCell>();
    // If the header cannot be built, the alliances stay on the screen without it.
    if (!DragonWorldCupRankAreaCell_ui::create(*header)) return;
    header->show(zone, open_, true);
    // Puts the header into the strip left free above the alliances: in an area 600 high the list
    // takes 506 and the header starts at y 506.
    header->setPosition(0, area.height - kHeader);
    ui->m_listNode->addChild(header);
}
