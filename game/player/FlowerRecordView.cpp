// Who gave a player flowers, or threw eggs at him.
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "FlowerRecordCell_lua_ui.h"
#include "KingdomThroneHistoryView_lua_ui.h"
#include "engine/Label.h"
#include "game/utility/ItemRow.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/CommonNodes.h"
#include "host/CommonText.h"
#include "host/Flowers.h"
#include "host/GameController.h"
#include "host/LuaController.h"
#include "host/PlayerInfo.h"
#include "host/PopupViewController.h"

// One row of the list. It keeps the uid of its record so that a tap can open that player's view.
// The same cell may be filled again with another record, so refreshCell() sets each part anew.
class FlowerRecordCell : public TableViewCell {
public:
    void refreshCell(const FlowerRecord& record) {
        constexpr Size kIcon{45, 45};
        uid_ = record.uid;
        ui->m_nameLabel->setString(record.name);
        ui->m_numLabel->setString("X" + std::to_string(record.count));
        // The icon is added as a child, so without this the icon of the former record would stay
        // beneath the new one.
        ui->m_iconNode->removeAllChildren();
        CCCommonUtilsForLua::createGoodsIcon(record.itemId, ui->m_iconNode, kIcon);
        ui->m_time1Label->setString(CCCommonUtilsForLua::timeStampToYMD(record.time));
        ui->m_time2Label->setString(CCCommonUtilsForLua::timeStampToHour(record.time));
    }

    bool onTouchBegan(float x, float y) override { return isTouchInside(this, x, y); }
    bool isTap(const Touch& touch) const override { return touch.isWithin(20); }
    void onTap(float, float) override {
        if (uid_.empty()) return;
        // Copied first: the cell belongs to one of the popups that the next line removes, so uid_
        // may be gone by the time it is needed.
        const std::string uid = uid_;
        PopupViewController::removeAllPopupView();
        LuaController::openPopViewInLua({{"name", "RoleInfoView"}, {"uid", uid}});
    }

    std::shared_ptr<FlowerRecordCell_lua_ui> ui;

private:
    std::string uid_;
};

class FlowerRecordView : public PanelPopup {
public:
    static std::shared_ptr<FlowerRecordView> create(const std::string& uid);

    std::shared_ptr<KingdomThroneHistoryView_lua_ui> ui;

private:
    // A uid of "0" stands for the player himself, just as his real uid does.
    bool isOwn() const { return uid_ == "0" || uid_ == GlobalData::playerInfo().uid(); }
    void refreshData() {
        std::vector<FlowerRecord> records;
        // The host keeps two lists, and the uid given to create() decides which one is read, both
        // on opening and after each update.
        for (const Dictionary& record : (isOwn() ? Flowers::ownRecords() : Flowers::otherRecords()).records())
            records.emplace_back(record);
        ui->setTableViewDataSource<FlowerRecordCell>(ui->m_infoList, std::move(records));
    }

    std::string uid_;
    WaitInterface waiting_;
};

namespace {

const ScreenRows screens{{"FlowerRecordView", creates<&FlowerRecordView::create>, {"700000001"}}};

}  // namespace

// Gives nullptr when the layout can't be built. Otherwise the view comes back either filled
// already or with a waiting sign over its list.
std::shared_ptr<FlowerRecordView> FlowerRecordView::create(const std::string& uid) {
    auto view = std::make_shared<FlowerRecordView>();
    if (!KingdomThroneHistoryView_lua_ui::create(*view)) return nullptr;
    view->uid_ = uid;
    view->watchOutside(view->ui->m_touchNode, Closes::ReleasedOutside);
    view->ui->m_winIcon->setVisible(false);
    // From here on, as the host may answer at once.
    CCSafeNotificationCenter::registerScriptObserver(
        view.get(),
        [view = view.get()](const Value&) {
            view->waiting_.remove();
            view->refreshData();
        },
        MSG_FLOWER_RECORD_UPDATE);
    // Only the player's own records are shown from what the host already holds. Those of others
    // are asked for each time, since the host's other list may belong to a player seen before.
    if (uid == GlobalData::playerInfo().uid() && !Flowers::ownRecords().empty()) {
        view->refreshData();
    } else {
        // The sign must stand before the request goes out. If the answer came during the call and
        // the sign were put up afterwards, nothing would take it down again.
        view->waiting_.show(view->ui->m_infoList);
        Flowers::getFlowerRecord(uid);
    }
    return view;
}
