// The list of the activity pages: a tap leads to the page's event.
#include "ActivityPageCell_ui.h"
#include "ActivityPageView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/ScrollView.h"
#include "game/activity/ActivityPage/ActivityPageController.h"
#include "host/CCLoadSprite.h"
#include "host/CommonConfig.h"
#include "host/PopupViewController.h"

namespace {

class ActivityPageView : public PopupBaseView {
public:
    /// Without ids it shows the host's pages; nothing when there are none.
    static std::shared_ptr<ActivityPageView> create(const Array& pageIds);

    std::shared_ptr<ActivityPageView_ui> ui;
};

// A row of the table. refreshCell gives it its page and may be called again with another, so each
// call must set everything that a former page could have left behind.
class ActivityPageCell : public TableViewCell {
public:
    static std::shared_ptr<ActivityPageCell> create() {
        auto cell = std::make_shared<ActivityPageCell>();
        if (!ActivityPageCell_ui::create(*cell)) return nullptr;
        cell->setTouchEnabled(true);
        // Lets the touch through to the table as well, so that a drag that begins on a row still
        // scrolls the list.
        cell->setSwallowsTouches(false);
        return cell;
    }
    void refreshCell(const ActivityPageInfo& page);
    bool onTouchBegan(float x, float y) override { return ui->m_touchNode->isPointInside({x, y}); }
    // A finger that has moved too far was scrolling, and opens nothing.
    bool isTap(const Touch& touch) const override { return touch.stayedWithin(Touch::kScrolls); }
    void onTap(float x, float y) override;
    void onEnter() override {
        scheduleInScene([this](float) { update(); }, 1);
    }

    std::shared_ptr<ActivityPageCell_ui> ui;

private:
    void showPicture(const ActivityPageInfo& page);
    void update();

    std::optional<ActivityPageInfo> m_info;
};

const ScreenRows screens{{"ActivityPageView", creates<&ActivityPageView::create>}};

// Without ids the pages come from the host, in its order. Otherwise each id is looked up in the
// controller, in the caller's order, and unknown ones are left out, so the result can be empty
// even for a filled list.
std::vector<ActivityPageInfo> pagesOf(const Array& ids) {
    std::vector<ActivityPageInfo> pages;
    if (ids.empty()) {
        for (const Value& id : ActivityController::getSortedActivityPageIds())
            pages.emplace_back(id.text(), ActivityController::getActPageInfo(id.text()));
        return pages;
    }
    for (const Value& id : ids) {
        if (const auto page = activityPages().find(id.text())) pages.push_back(*page);
    }
    return pages;
}

std::shared_ptr<ActivityPageView> ActivityPageView::create(const Array& pageIds) {
    const auto pages = pagesOf(pageIds);
    if (pages.empty()) return nullptr;
    CCLoadSprite::loadDynamicResourceByName("ActivityPage_face");
    auto view = std::make_shared<ActivityPageView>();
    if (!ActivityPageView_ui::create(*view)) return nullptr;
    view->ui->setTableViewDataSource<ActivityPageCell>(view->ui->m_pTableView1, pages);
    return view;
}

void ActivityPageCell::onTap(float, float) {
    // A copy, because closing the popups can destroy this cell and m_info with it. They are closed
    // first, or the event's own window would be closed along with them.
    const ActivityPageInfo page = *m_info;
    PopupViewController::removeAllPopupView();
    page.onTouchEvent();
}

void ActivityPageCell::refreshCell(const ActivityPageInfo& page) {
    // Set before update, which reads it.
    m_info = page;
    ui->m_nameLabel->setString(page.getName());
    ui->m_infoTTF->setString(page.getDesc());
    ui->m_desNode->setVisible(!page.getDesc().empty());
    ui->m_timeNode->setVisible(page.getEndTime() > 0);
    showPicture(page);
    update();
}

/// The part of the picture that fills the row: its middle, unless the page's row names another.
void ActivityPageCell::showPicture(const ActivityPageInfo& page) {
    const Size window = ui->m_iconSize->getContentSize();
    const auto offset = [&](const char* axis) { return static_cast<float>(tonumber(fieldOf(page.id(), axis))); };
    const Vec2 start{offset("posX"), offset("posY")};
    const std::string frame = page.getAdFrame();
    ui->m_icon->setFrame(frame.empty() ? "506huodong1.png" : frame);
    const Size size = ui->m_icon->getContentSize();
    // Guards the divisions below.
    if (size.width <= 0 || size.height <= 0) return;
    // Enlarges a picture until it covers the window, but never shrinks one. A window of 600 x 200
    // and a picture of 500 x 250 give 1.2 and 0.8, so the scale is 1.2.
    const float scale = frame.empty() ? 1 : std::max({1.0f, window.width / size.width, window.height / size.height});
    ui->m_icon->setScale(scale);
    const bool isCentred = frame.empty() || start == Vec2{};
    ui->m_icon->setAnchorPoint(isCentred ? Vec2{0.5f, 0.5f} : Vec2{0, 1});
    // Puts the point at posX, posY, counted from the picture's top left, into the window's top
    // left corner. With 100 and 50, scale 1 and a window 200 high, the picture's corner goes to
    // -100, 250.
    ui->m_icon->setPosition(isCentred ? Vec2{window.width / 2, window.height / 2}
                                      : Vec2{-start.x * scale, window.height + start.y * scale});
}

void ActivityPageCell::update() {
    // The timer can run before the cell has its first page.
    if (!m_info) return;
    // A running event tells its own time; the page's end counts only without one.
    if (const ActivityEventObj event = m_info->getCallActivityObj())
        return ui->m_timeLabel1->setString(event.getGameTickStr());
    const double left = m_info->getEndTime() - getTimeStamp();
    ui->m_timeLabel1->setString(left > 0 ? getLang("105805", format_time(left)) : getLang("138018"));
}

}  // namespace
