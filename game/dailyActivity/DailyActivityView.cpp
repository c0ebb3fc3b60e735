// The screen of the daily hub: each row leads to its feature, and says whether something waits there.
#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "ActivityEverydayViewCell_ui.h"
#include "ActivityEverydayView_v2_ui.h"
#include "CommonLib/Analytics.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/dailyActivity/DailyActivityManager.h"
#include "game/utility/TableViewExt.h"
#include "host/CCLoadSprite.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/PopupBaseView.h"
#include "host/PortActController.h"

namespace {

using Row = DailyActivityManager::Row;

/// Once today's part is done, these say so instead of leading on.
bool hasEnd(DailyRow type) {
    // A type that isn't named here keeps its button even if its row is finished.
    return type == DailyRow::DAILY_REWARD || type == DailyRow::DAILY_ACTIVE_REWARD ||
           type == DailyRow::DAILY_NEWBEE_REWARD || type == DailyRow::DAILY_WISH;
}

}  // namespace

// One row of the hub. It works on the view's own Row through a pointer, so the row list must stay
// in place while cells use it. refreshCell has to run before the cell enters the scene, because
// refreshButton reads the row there.
class ActivityEverydayViewCell : public TableViewCell {
public:
    static std::shared_ptr<ActivityEverydayViewCell> create() {
        auto cell = std::make_shared<ActivityEverydayViewCell>();
        if (!ActivityEverydayViewCell_ui::create(*cell)) return nullptr;
        // The picture from the layout is kept as the fallback. Without it a reused cell would go
        // on showing the picture of the row it held before.
        cell->layoutPicture_ = cell->ui->m_picSprite->getFrame();
        return cell;
    }

    void refreshCell(Row& row) {
        row_ = &row;
        showPicture();
        ui->m_nameLabel->setString(getLang(row.config.text("name")));
        // Both parts are needed: a finished row outside hasEnd() still shows its button and no
        // finish text.
        const bool isDone = hasEnd(row.type) && row.finish;
        ui->m_goBtn->setVisible(!isDone);
        ui->m_goBtn->setEnabled(!isDone);
        ui->m_receiveNode->setVisible(isDone);
        ui->m_receiveLabel->setString(getLang(row.config.text("finish_tips")));
        // The timed buff gets no red point, although its row is enabled whenever it is shown.
        ui->m_redPoint->setVisible(row.enable && row.type != DailyRow::TIME_LIMIT_BUFF);
        refreshButton();
    }

    void onEnter() override {
        // Called once at once, so the title is right before the first tick of the schedule.
        refreshButton();
        scheduleInScene([this](float) { refreshButton(); }, 1);
    }

    void onGoBtnClick() {
        // The result is ignored, so the click is logged and the red point goes out even when the
        // lottery is closed and only a hint appears.
        dailyActivities().gotoSystem(row_->type);
        postEventLog("EventConformHandle", {{"id", row_->config.text("id")}});
        // Whoever has looked is not called again; the next opening asks anew.
        row_->enable = false;
        ui->m_redPoint->setVisible(false);
    }

    std::shared_ptr<ActivityEverydayViewCell_ui> ui;

private:
    void showPicture() {
        const std::string picture = row_->config.text("pic");
        SpriteFramePtr frame;
        if (!picture.empty() && CCLoadSprite::loadDynamicResourceByName("manual"))
            frame = CCLoadSprite::loadResource(picture + ".png");
        // The row's own picture needs a name, the loaded "manual" resources and a frame that is
        // found. If one of them is missing, the layout's picture is set.
        ui->m_picSprite->setFrame(frame ? frame : layoutPicture_);
    }

    /// The timed gift counts down on its button.
    void refreshButton() {
        // Rounding up keeps the countdown until the moment has passed: with 0.2 seconds left it
        // still shows 1. At zero or below, and for the other types, the title is the text from the
        // row's "tips".
        const double left = row_->type == DailyRow::DAILY_TIME_REWARD
                                ? std::ceil(PortActController::getRemainTimes() - getTimeStamp())
                                : 0;
        CCCommonUtilsForLua::setButtonTitle(ui->m_goBtn,
                                            left > 0 ? format_time(left) : getLang(row_->config.text("tips")));
    }

    Row* row_ = nullptr;
    SpriteFramePtr layoutPicture_;
};

// Holds the rows for as long as it is open; they are read once in create(). Changes that happen
// meanwhile in the features show up at the next opening, apart from the red point that a click
// puts out.
class DailyActivityView : public PopupBaseView {
public:
    static std::shared_ptr<DailyActivityView> create();

    void onEnter() override { setTitleName(getLang("175000")); }

    std::shared_ptr<ActivityEverydayView_v2_ui> ui;

private:
    void addList();

    std::vector<Row> rows_;
};

std::shared_ptr<DailyActivityView> DailyActivityView::create() {
    auto view = std::make_shared<DailyActivityView>();
    if (!ActivityEverydayView_v2_ui::create(*view)) return nullptr;
    CCCommonUtilsForLua::makeBatchBG(view->ui->m_BGNode);
    // The advert strip is optional. Without it the list keeps the size that its layout gave it.
    if (const NodePtr adverts = Screens::getInstance().create("ActivityListAdView")) {
        constexpr float kGap = 12;
        const float height = adverts->getContentSize().height;
        // Anchored at its top left corner, the strip hangs down from m_adNode.
        adverts->setAnchorPoint(0, 1);
        view->ui->m_adNode->addChild(adverts);
        const Size room = view->ui->m_listNode->getParent()->getContentSize();
        // The list gets what the strip and the gap leave: of a height of 900 with a strip of 200,
        // it is 900 - 200 - 12 = 688.
        view->ui->m_listNode->setContentSize(room.width, room.height - height - kGap);
    }
    // The rows must be there before addList(), which fixes the number of cells from them.
    view->rows_ = dailyActivities().getActivityData();
    view->addList();
    return view;
}

void DailyActivityView::addList() {
    TableViewExt::Param param;
    param.direction = Direction::Vertical;
    param.cellSize = Size{640, 168};
    param.cellNum = static_cast<int>(rows_.size());
    // The cell gets a reference into rows_ and no copy, so a red point that was put out stays out
    // when the row scrolls away and back.
    param.cells<ActivityEverydayViewCell>([this](auto& cell, int idx) { cell.refreshCell(rows_[idx]); });
    TableViewExt::addTo(*ui->m_listNode, std::move(param), "m_list");
}

namespace {

const ScreenRows screens{{"DailyActivityView", creates<&DailyActivityView::create>, {}, Shown::Full}};

}  // namespace
