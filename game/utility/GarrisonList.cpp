/*
 * Turns the armies of a reply into rows that open one at a time. `takeGarrison` stores the troops,
 * `refreshTableView` builds the rows from them and from `open_`, and `showRows` hands them to the
 * derived view's list. A tap on troops changes only `open_` and posts `touched_`; the observer set
 * in `onEnter` then rebuilds the rows. Each cell counts down to the arrival of its own troops.
 */
#include "game/utility/GarrisonList.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/utility/GarrisonTroops.h"
#include "game/utility/HeadPicture.h"
#include "host/ArmyController.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/GameClock.h"
#include "host/PlayerInfo.h"
#include "host/WorldController.h"

namespace {

/// A member of a garrison was sent home: his march.
constexpr Notification kMemberSentHome{"MIRACLE_repatriate"};
constexpr float kWidth = 640;
float closedRow() { return sized(140, 270); }

}  // namespace

bool GarrisonRow::canSendHome() const {
    const PlayerInfo player = GlobalData::playerInfo();
    return troops && player.isKing() && troops->uid != player.uid() && troops->serverId == player.homeServerId();
}

Size GarrisonRow::size() const {
    if (!troops || !isOpen) return {kWidth, closedRow()};
    // If `sized` gives its first values, two lines with the room for sending home make 140 + 240 +
    // 80 = 460.
    return {kWidth,
            closedRow() + garrisonLine() * static_cast<float>(troops->lines()) + (canSendHome() ? sized(80, 160) : 0)};
}

void GarrisonCell::fill(const GarrisonRow& row, const std::string& name, const char* joinText) {
    constexpr float kHead = 100, kClosed = -180, kOpen = -90;
    row_ = row;
    isOnTheWay_ = false;
    // The height that opening adds, 0 for a closed row. The header moves up by it because
    // positions count from the cell's foot.
    const float open = row.size().height - closedRow();
    ui->m_unUseNode->setVisible(!row.troops);
    ui->m_moveNode->setVisible(row.troops != nullptr);
    ui->m_moveNode->setPositionY(open);
    ui->m_renderBg->setVisible(open > 0);
    ui->m_renderBg->setContentSize({ui->m_renderBg->getContentSize().width, open});
    ui->m_BtnRepatriate->setVisible(row.isOpen && row.canSendHome());
    ui->m_openNode->removeAllChildren();
    ui->m_openNode->setPositionY(open);
    ui->m_icon->removeAllChildren();
    ui->m_statusTxt->setString("");
    ui->m_tipTxt->setString(getLang(joinText));
    // The resets come before this, since a cell that showed troops may now be the row without
    // them.
    if (!row.troops) return;

    const StationedTroops& troops = *row.troops;
    addHead(ui->m_icon, troops.pic, kHead);
    head_ = HFHeadImgNode::create();
    head_.load(ui->m_icon, troops.uid, troops.picVer, kHead);
    ui->m_nameTxt->setString(name);
    ui->m_armyNum->setString(getLang("108557") + ":" + CC_ITOA(troops.totalTroops));
    ui->m_arrow->setRotation(row.isOpen ? kOpen : kClosed);
    if (row.isOpen) addGarrisonTroops(*ui->m_openNode, troops);
    if (!troops.arrivalTime) return;
    isOnTheWay_ = secondsLeft() > 0;
    // Troops that are there from the start don't cause `onArrived`, which only `update` calls.
    showStatus(secondsLeft());
}

// The arrival is rounded up to a full second: at 98, an arrival at 100.2 is 3 seconds away. It
// needs troops with an arrival time; in `update`, `isOnTheWay_` vouches for them.
double GarrisonCell::secondsLeft() const {
    return std::max(0.0, std::ceil(secondsOf(*row_.troops->arrivalTime)) - getTimeStamp());
}

void GarrisonCell::update() {
    if (!isOnTheWay_) return;
    const double left = secondsLeft();
    // Set before `onArrived`, so that an arrival is told once.
    isOnTheWay_ = left > 0;
    if (isOnTheWay_) showStatus(left);
    else onArrived();
}

void GarrisonCell::onRepatriateBtnClick() const {
    if (!row_.troops) return;
    // A copy, because sending home may refill this cell and replace `row_`.
    const std::string march = row_.troops->uuid;
    sendHome(march);
    CCSafeNotificationCenter::postNotification(kMemberSentHome, march);
}

void GarrisonView::onEnter() {
    CCSafeNotificationCenter::observe(this, touched_, [this] { refreshTableView(); });
    CCSafeNotificationCenter::observe(this, kMemberSentHome, [this] { askForGarrison(); });
}

void GarrisonView::takeGarrison(const Array& army) {
    const std::string player = GlobalData::playerInfo().uid();
    dataList.clear();
    // An index into the old list means nothing in the new one, so a reply closes the open row.
    open_ = -1;
    for (const Dictionary& each : army.records()) {
        auto troops = std::make_shared<StationedTroops>(each);
        // The player's own have the stars that they have now.
        if (troops->uid == player) {
            for (auto& soldiers : troops->soldiers) soldiers.star = ArmyController::getStarlvById(soldiers.armyId);
        }
        dataList.push_back(std::move(troops));
    }
    refreshTableView();
}

void GarrisonView::refreshTableView() {
    rows_.clear();
    if (isCanSeeArmy) {
        // The size before the row is added is the row's own index.
        for (const auto& troops : dataList) rows_.push_back({troops, static_cast<int>(rows_.size()) == open_});
        if (canMarchInto) rows_.push_back(GarrisonRow{});
    }
    showRows(rows_);
}

void GarrisonView::touchCellCB(int idx) {
    if (idx < 0 || idx >= static_cast<int>(rows_.size())) return;
    if (!rows_[idx].troops) return WorldController::openMarchDeploy(myCityIndex);
    open_ = open_ == idx ? -1 : idx;
    CCSafeNotificationCenter::postNotification(touched_);
}
