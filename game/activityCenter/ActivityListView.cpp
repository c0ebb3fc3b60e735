// The event centre: the adverts, and below them every event in a grid.
#include <memory>
#include <string>
#include <vector>

#include "ActivityListCell_v3_ui.h"
#include "ActivityListView_ui.h"
#include "CommonLib/Display.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "game/activityCenter/ActivityCenterScreen.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ActivityNotifications.h"
#include "game/utility/EventPictures.h"
#include "game/utility/EventTime.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"

class ActivityListCell : public TableViewCell {
public:
    static std::shared_ptr<ActivityListCell> create() {
        auto cell = std::make_shared<ActivityListCell>();
        if (!ActivityListCell_v3_ui::create(*cell)) return nullptr;
        cell->setAnchorPoint(0.5f, 0.5f);
        cell->setIgnoreAnchorPointForPosition(true);
        return cell;
    }

    // The cell keeps only the id and looks the event up at each use, so a later refreshData() sees
    // what the controller holds by then. A cell whose event is unknown is hidden rather than left
    // with the previous event's name and picture, and it becomes visible again when it is given an
    // id that is found.
    void setData(const std::string& id) {
        id_ = id;
        const ActivityEventObj event = ActivityController::getActObj(id);
        setVisible(static_cast<bool>(event));
        if (!event) return;
        ui->m_nameLabel->setString(event.name());
        eventPictures::showIcon(*ui->m_aIcon, event);
        refreshData();
    }
    void refreshData() {
        if (const ActivityEventObj event = ActivityController::getActObj(id_)) showEventTime(*ui->m_descLabel, event);
    }

    // Writes the time once at entry, so the label does not have to wait for the timer, then again
    // every second.
    void onEnter() override {
        refreshData();
        scheduleInScene([this](float) { refreshData(); }, 1);
        // The message carries no id, so every cell hears it and all but the one for event 57000
        // ignore it. The others are brought up to date by the timer.
        CCSafeNotificationCenter::observe(this, {MSG_ACTIVITY_CELL_REFRESH}, [this] {
            if (id_ == "57000") refreshData();
        });
    }
    bool onTouchBegan(float x, float y) override {
        constexpr float kPressed = 0.98f;
        if (!isTouchInside(ui->m_touchNode, x, y)) return false;
        setScale(kPressed);
        return true;
    }
    // Release and cancel both restore the scale. Without the second, a press that turns into a
    // scroll would leave the cell shrunk.
    void onTouchEnded(float, float) override { setScale(1); }
    void onTouchCancelled(float, float) override { setScale(1); }
    void onTap(float, float) override { ActivityController::shouActUIById(id_); }

    std::shared_ptr<ActivityListCell_v3_ui> ui;

private:
    std::string id_;
};

class ActivityListView : public ActivityCenterScreen {
public:
    static std::shared_ptr<ActivityListView> create();

    void onEnter() override;

    std::shared_ptr<ActivityListView_ui> ui;

private:
    std::vector<std::string> ids_;
};

std::shared_ptr<ActivityListView> ActivityListView::create() {
    // With no sorted ids there is nothing to list, so the caller gets null before any layout is
    // built.
    if (!ActivityController::hasSortedActivityIds()) return nullptr;
    auto view = std::make_shared<ActivityListView>();
    if (!ActivityListView_ui::create(*view)) return nullptr;
    addWrapSprite(view->ui->m_bgNode, "technology_09.png", view->ui->m_bgNode->getPositionY());
    view->ids_ = ActivityController::getSortedActivityIds();

    const NodePtr adverts = Screens::getInstance().create("ActivityListAdView");
    if (adverts) {
        // The adverts hang down from m_adNode by their top left corner, and the list gives up
        // their height and the gap. In a parent 1000 high with adverts 236 high, the list gets
        // 1000 - 236 - 12 = 752. Without adverts the list keeps the size from its layout.
        const float height = adverts->getContentSize().height;
        adverts->setAnchorPoint(0, 1);
        view->ui->m_adNode->addChild(adverts);
        constexpr float kGap = 12;
        const Size room = view->ui->m_infoList->getParent()->getContentSize();
        view->ui->m_infoList->setContentSize(room.width, room.height - height - kGap);
    }
    constexpr int kColumns = 3;
    constexpr Size kCell{213, 242};
    // Both lambdas read ids_, so the count and the index always refer to the same list. They hold
    // a plain pointer because the grid lives inside the view: a shared_ptr here would let the view
    // keep itself alive. With 7 events the first cell gets z order 7 and the last gets 1.
    TableViewMultiCol* const grid = TableViewMultiCol::addTo<ActivityListCell>(
        *view->ui->m_infoList, {kCell, kColumns, [self = view.get()] { return self->ids_.size(); }},
        [self = view.get()](ActivityListCell& cell, int idx) {
            cell.setData(self->ids_[idx]);
            // What glows reaches over the event to the right.
            cell.setZOrder(static_cast<int>(self->ids_.size()) - idx);
        });
    grid->setName("m_gridView");
    ActivityController::getActivityDetailInfo();
    grid->reloadData();
    return view;
}

void ActivityListView::onEnter() {
    ActivityCenterScreen::onEnter();
    ActivityController::setFromActivityMainView(true);
    // Paired with the line above: the flag is lowered on exit, so it does not outlast the time
    // this view is on screen.
    atExit([] { ActivityController::setFromActivityMainView(false); });
    setTitleName(getLang("133000"));
}

namespace {

const ScreenRows screens{{"ActivityListView", creates<&ActivityListView::create>, {}, Shown::Full}};

}  // namespace
