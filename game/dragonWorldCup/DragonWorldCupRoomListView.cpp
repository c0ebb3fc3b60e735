// The times at which an alliance can fight: in a round of the groups, or as one of its three wishes in the knockout and
// the final.
#include <algorithm>
#include <functional>
#include <optional>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "DragonWorldCupCell_ui.h"
#include "DragonWorldCupRoomListView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/command/DragonWorldCupCommands.h"
#include "game/dragonWorldCup/WorldCupParts.h"
#include "game/utility/RewardPicture.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/CommonHints.h"
#include "host/PopupBaseView.h"
#include "host/YesNoDialog.h"

namespace {

// What the view hands to a cell: a copy of the room, whether it is the selected one, and the call
// back into the view for a tap.
struct RoomRow {
    WorldCupRoom room{Dictionary()};
    bool isSelected = false;
    std::function<void(int index)> select;
};

}  // namespace

// Shows one time with its number, begin and end. The cell decides nothing about the selection: a
// tap passes the room's index to the view, which then draws the whole list again.
class DragonBattleRoomCell : public TableViewCell {
public:
    static std::shared_ptr<DragonBattleRoomCell> create() {
        auto cell = std::make_shared<DragonBattleRoomCell>();
        if (!DragonWorldCupCell_ui::create(*cell)) return nullptr;
        cell->ui->m_txt1->setString(getLang("140016") + ": ");
        return cell;
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(ui->m_clickNode, x, y); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(30); }
    void onTap(float, float) override {
        // A refreshed list fills this row anew.
        const RoomRow row = row_;
        // This runs clickSelect, and its showRooms may bring refreshCell to this same cell. Called
        // through row_, the function would be overwritten while it still runs.
        row.select(row.room.index);
    }

    void refreshCell(const RoomRow& row) {
        row_ = row;
        // Indexes count from 0 and the player's numbers from 1: index 0 is shown as 1, as in the
        // question of onSureClick.
        const std::string number = std::to_string(row.room.index + 1);
        ui->m_txt2->setString(getLang("140017", CC_CMDITOA(row.room.num)));
        // num is the count that confirmBack raises by one; it is shown in the groups only.
        ui->m_txt2->setVisible(worldCup().isGroupBattle());
        ui->m_txt3->setString(getLang("140168", number));
        ui->m_txt4->setString(number);
        ui->m_time1->setString(CCCommonUtilsForLua::timeStampToUTCDate(row.room.beginTime));
        ui->m_time2->setString(CCCommonUtilsForLua::timeStampToUTCDate(row.room.endTime));
        // Read from the right, the caption's blank may stand at its other end.
        constexpr float kGap = 6;
        for (Label* time : {ui->m_time1, ui->m_time2})
            time->setPositionX(ui->m_txt1->getPosition().x + ui->m_txt1->getContentSize().width + kGap);
        ui->m_selectNode->setVisible(row.isSelected);
        ui->m_signNode->setVisible(!row.room.isFree);
    }

    std::shared_ptr<DragonWorldCupCell_ui> ui;

private:
    RoomRow row_;
};

// The view works on its own copy of the rooms, and showRooms derives the rows and the button from
// that copy, selectIndex_ and enabled_. Whoever changes one of the three calls showRooms
// afterwards. A choice goes from clickSelect through onSureClick and its question to confirm,
// which sends it; the list is marked only when kWorldCupTimeChosen is announced.
class DragonWorldCupRoomListView : public PopupBaseView {
public:
    /// `timeIndex` is the wish that it is for, 1 to 3; nothing in the groups. `enabled` says whether a time may be chosen.
    static std::shared_ptr<DragonWorldCupRoomListView> create(const Value& timeIndex, bool enabled);

    void onEnter() override;
    void onSureClick();

    std::shared_ptr<DragonWorldCupRoomListView_ui> ui;

private:
    // Stands for no selection, so no room may bear this index: selected() would find it.
    static constexpr int kNone = -1;

    void getDataBack();
    void confirmBack();
    void showRooms();
    void clickSelect(int index);
    // Null without a selection, or when the list no longer has the selected index. The pointer
    // leads into battleRoomInfo_ and must not be kept past getDataBack, which replaces the list.
    const WorldCupRoom* selected() const;
    void confirm(int index) const;

    std::optional<int> timeIndex_;
    bool enabled_ = false;
    int selectIndex_ = kNone;
    std::vector<WorldCupRoom> battleRoomInfo_;
};

namespace {

const ScreenRows screens{
    {"DragonWorldCupRoomListView", creates<&DragonWorldCupRoomListView::create>, {Value(), true}, Shown::Full}};

}  // namespace

std::shared_ptr<DragonWorldCupRoomListView> DragonWorldCupRoomListView::create(const Value& timeIndex, bool enabled) {
    auto view = std::make_shared<DragonWorldCupRoomListView>();
    if (!DragonWorldCupRoomListView_ui::create(*view)) return nullptr;
    if (timeIndex) view->timeIndex_ = timeIndex.integer();
    view->enabled_ = enabled;
    auto& ui = *view->ui;
    constexpr float kDragon = 164;
    if (CCLoadSprite::loadDynamicResourceByName("manual"))
        addPicture(*ui.m_dragonBg, CCLoadSprite::createSprite("manual_dragon.png"), kDragon);
    ui.m_sureBtn->setEnabled(enabled);
    ui.m_infoList->setBounceable(false);
    // The table is bound without rows here, because showRooms only updates its source. The rooms
    // come with kWorldCupRooms.
    ui.setTableViewDataSource<DragonBattleRoomCell>(ui.m_infoList, std::vector<RoomRow>());
    std::make_shared<DragonWorldCupSignUpTimeCmd>()->send();
    return view;
}

void DragonWorldCupRoomListView::onEnter() {
    setTitleName(getLang("5200029"));
    // create has sent its request before this, so the view counts on the answer being announced
    // after it has entered.
    CCSafeNotificationCenter::observe(this, kWorldCupRooms, [this] { getDataBack(); });
    CCSafeNotificationCenter::observe(this, kWorldCupTimeChosen, [this] { confirmBack(); });
}

void DragonWorldCupRoomListView::getDataBack() {
    // An empty list doesn't replace the rooms already shown.
    if (worldCup().getBattleRoomInfo().empty()) return;
    battleRoomInfo_ = worldCup().getBattleRoomInfo();
    showRooms();
}

// Rows are built anew on every change. The selection is kept as an index and not as a position, so
// it survives a new list in another order.
void DragonWorldCupRoomListView::showRooms() {
    std::vector<RoomRow> rooms;
    for (const WorldCupRoom& room : battleRoomInfo_)
        rooms.push_back({room, room.index == selectIndex_, [this](int index) { clickSelect(index); }});
    ui->updateTableViewDataSource<DragonBattleRoomCell>(ui->m_infoList, std::move(rooms));
    const WorldCupRoom* room = selected();
    // Without a selection the button stays enabled, so that a click can bring the hint of
    // onSureClick. A room already taken disables it, and so does enabled_ being false.
    ui->m_sureBtn->setEnabled(enabled_ && (!room || room->isFree));
}

const WorldCupRoom* DragonWorldCupRoomListView::selected() const {
    const auto room = std::ranges::find(battleRoomInfo_, selectIndex_, &WorldCupRoom::index);
    return room == battleRoomInfo_.end() ? nullptr : &*room;
}

void DragonWorldCupRoomListView::clickSelect(int index) {
    selectIndex_ = index;
    showRooms();
}

void DragonWorldCupRoomListView::onSureClick() {
    if (!selected()) return CCCommonUtilsForLua::flyHint(getLang("140273"));
    // The index is copied when the question opens: what is sent is the time that the question
    // named, even if selectIndex_ changes meanwhile.
    YesNoDialog::show(getLang("140019", selectIndex_ + 1),
                      tied(this, [this, index = selectIndex_] { confirm(index); }));
}

void DragonWorldCupRoomListView::confirm(int index) const {
    // The right to choose is looked at only here, after the player has agreed; without it nothing
    // is sent.
    if (!mayActAsWorldCupOfficer()) return;
    std::make_shared<DragonWorldCupBattleTimeConfirmCmd>(index, timeIndex_)->send();
}

/// The alliance has chosen: its time is marked, and stays.
void DragonWorldCupRoomListView::confirmBack() {
    enabled_ = false;
    const auto room = std::ranges::find(battleRoomInfo_, worldCup().chosenRoom(), &WorldCupRoom::index);
    // Only a room still free is counted, so a second announcement, or a list that already has it
    // as taken, doesn't raise num twice. With num 3 it becomes 4 once.
    if (room != battleRoomInfo_.end() && room->isFree) {
        room->isFree = false;
        ++room->num;
    }
    showRooms();
}
