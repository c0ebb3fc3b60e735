// The adverts of the running events: a strip that walks from page to page and back, and that the player can drag.
#include <algorithm>
#include <cmath>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "ActivityListAdCell_ui.h"
#include "ActivityListAdView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "engine/Sprite.h"
#include "game/controller/ActivityController.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/EventPictures.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"

namespace {

// In seconds. Both the walk from page to page and the refresh of the time on each advert run at
// this pace.
constexpr float kTurnEvery = 3;

/// A tablet is drawn 2.4 times as large, and shows a lower strip.
Size stripSize() { return CCCommonUtilsForLua::isIosAndroidPad() ? Size{640, 269} : Size{640, 357}; }

}  // namespace

// One page of the strip: the advert of an event with its name, text and time. The table fills it
// through refreshCell(), which may give the same cell another event later, so everything shown is
// looked up by the stored id.
class ActivityListAdCell : public TableViewCell {
public:
    static std::shared_ptr<ActivityListAdCell> create() {
        auto cell = std::make_shared<ActivityListAdCell>();
        if (!ActivityListAdCell_ui::create(*cell)) return nullptr;
        constexpr float kLower = 10;
        if (CCCommonUtilsForLua::isIosAndroidPad()) cell->ui->m_bgNode->setPositionY(-kLower);
        return cell;
    }

    void refreshCell(const std::string& id) {
        id_ = id;
        const ActivityEventObj event = ActivityController::getActObj(id);
        // An event that is no longer known leaves the cell's texts and picture as they were.
        if (!event) return;
        refreshTime();
        ui->m_nameTTF->setString(event.name());
        ui->m_infoTTF->setString(getLang(event.get<std::string>("desc_info")));
        // Without this, a cell used again would stack the new picture on the old one.
        ui->m_bgNode->removeAllChildren();
        const auto picture = eventPictures::createAdvert(event);
        if (!picture) return;
        picture->setAnchorPoint(0, 0);
        ui->m_bgNode->addChild(picture);
    }
    void onEnter() override {
        // The timer first fires after a full interval, so the time is brought up to date at once.
        refreshTime();
        scheduleInScene([this](float) { refreshTime(); }, kTurnEvery);
    }

    std::shared_ptr<ActivityListAdCell_ui> ui;

private:
    void refreshTime() {
        if (const ActivityEventObj event = ActivityController::getActObj(id_))
            ui->m_timeLabel1->setString(event.getGameTickStr());
    }

    std::string id_;
};

// Shows one advert a page and moves by the list's offset, which is 0 on the first page and falls
// by page_ for each further one. step() walks the strip on a timer. A press stops that timer, a
// drag moves the list directly, and lifting the finger settles on a page and starts the timer
// again. Lifted and cancelled touches end the same way, so the walk resumes after either.
class ActivityListAdView : public Node {
public:
    static std::shared_ptr<ActivityListAdView> create();

    void onEnter() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchMoved(float x, float y) override;
    void onTouchEnded(float x, float y) override;
    void onTouchCancelled(float x, float y) override { onTouchEnded(x, y); }
    bool isTap(const Touch& touch) const override {
        return touch.isWithin(CCCommonUtilsForLua::isIosAndroidPad() ? 24 : 10);
    }
    void onTap(float, float) override;

    std::shared_ptr<ActivityListAdView_ui> ui;

private:
    float offset() const { return ui->m_listNode->getContentOffset().x; }
    // The offset of the last page: three adverts of 640 give 640 * (1 - 3) = -1280. With no
    // adverts the product is positive, and the min makes it 0.
    float lowest() const { return std::min(0.0f, page_ * (1 - static_cast<float>(ids_.size()))); }
    float clamped(float offset) const { return std::clamp(offset, lowest(), 0.0f); }
    /// The offset of the page that this one lies on, counted towards the first.
    float pageAt(float offset) const { return std::trunc(offset / page_) * page_; }
    void step();
    void slideTo(float offset);
    void startTimer();
    void initPageNode(float offset);
    /// The event whose advert lies there; empty beside them.
    std::string eventAt(float x, float y) const;

    std::vector<std::string> ids_;
    float page_ = 640;
    // 1 walks towards the last page, which lowers the offset; -1 walks back.
    float direction_ = 1;
    // The running timer's number; 0 means none, which is what startTimer() tests.
    int timer_ = 0;
    Vec2 pressedAt_;
    /// The strip may slide on before the finger is lifted.
    std::string pressedEvent_;
    // The list's offset when the drag began; empty while the press has not moved far enough to be
    // one.
    std::optional<float> dragBase_;
};

std::shared_ptr<ActivityListAdView> ActivityListAdView::create() {
    const Size size = stripSize();
    for (const char* pack : {"activity_ad", "activity_ad_2", "activity_res"})
        CCLoadSprite::loadDynamicResourceByName(pack);
    auto view = std::make_shared<ActivityListAdView>();
    view->ui = CCBReaderLoad<ActivityListAdView_ui>(*view, 0, size);
    if (!view->ui) return nullptr;
    view->ui->addTo(*view);
    view->setAnchorPoint(0.5f, 0.5f);
    view->page_ = size.width;
    // The order is fixed here for the life of the view. The table and eventAt() both index this
    // list, so changing it alone would open the wrong event.
    view->ids_ = ActivityController::getSortedActivityIds();
    // Only the strip itself moves its pages.
    view->ui->m_listNode->setTouchEnabled(false);
    view->setTouchEnabled(true);
    view->ui->setTableViewDataSource<ActivityListAdCell>(view->ui->m_listNode, view->ids_);
    view->initPageNode(0);
    return view;
}

void ActivityListAdView::onEnter() {
    // A number left from an earlier stay would make startTimer() believe that a timer runs, and
    // the strip would stand still.
    timer_ = 0;
    step();
    startTimer();
}

void ActivityListAdView::startTimer() {
    if (ids_.size() > 1 && timer_ == 0) timer_ = scheduleInScene([this](float) { step(); }, kTurnEvery);
}

// Goes one page on and turns round at the ends. With three pages the targets are -640, -1280,
// -640, 0 and again -640: reaching -1280 sets the direction to -1, reaching 0 sets it to 1. Fewer
// than two adverts do not move.
void ActivityListAdView::step() {
    if (ids_.size() < 2) return;
    const float target = pageAt(offset() - page_ * direction_);
    // A little below 0, so that a rounding error in the offset still counts as the first page.
    constexpr float kNearlyFirst = -0.00001f;
    if (target > kNearlyFirst) direction_ = 1;
    else if (target <= lowest()) direction_ = -1;
    slideTo(clamped(target));
}

void ActivityListAdView::slideTo(float offset) {
    constexpr float kSlide = 0.5f;
    ui->m_listNode->setContentOffsetInDuration({offset, 0}, kSlide);
    // The dots follow the target, so they change as the slide starts and not when it ends.
    initPageNode(offset);
}

void ActivityListAdView::initPageNode(float offset) {
    ui->m_pageNode->removeAllChildren();
    const int pages = std::max(1, static_cast<int>(ids_.size()));
    constexpr float kApart = 30;
    // Rounds to the nearest page: -1280 / 640 gives 2, the third dot.
    const int shown = static_cast<int>(std::floor(std::abs(offset) / page_ + 0.5f));
    for (int i = 0; i < pages; ++i) {
        const float x = (static_cast<float>(i) - static_cast<float>(pages - 1) / 2) * kApart;
        // Each page gets the first picture; the shown page goes through the loop once more and
        // gets the second one on top.
        for (const char* dot : {"Recharge_fanye.png", "Recharge_fanye2.png"}) {
            const auto sprite = CCLoadSprite::createSprite(dot);
            if (!sprite) continue;
            sprite->setPosition(x, 0);
            ui->m_pageNode->addChild(sprite);
            if (i != shown) break;
        }
    }
}

bool ActivityListAdView::onTouchBegan(float x, float y) {
    if (!isTouchInside(ui->m_listNode, x, y)) return false;
    pressedAt_ = {x, y};
    pressedEvent_ = eventAt(x, y);
    dragBase_.reset();
    // The strip must not walk on under the finger; onTouchEnded() sets the timer again.
    unschedule(timer_);
    timer_ = 0;
    return true;
}

void ActivityListAdView::onTouchMoved(float x, float y) {
    if (!isTouchInside(ui->m_listNode, x, y)) return;
    constexpr float kStart = 10;
    // Both points are turned into this node's space, so the distance fits the list's offset even
    // when the view is scaled.
    const float moved = convertToNodeSpace({x, y}).x - convertToNodeSpace(pressedAt_).x;
    if (std::abs(moved) <= kStart) return;
    // Taken once per drag, as each move is counted from the press and not from the move before.
    if (!dragBase_) dragBase_ = offset();
    ui->m_listNode->setContentOffset({clamped(*dragBase_ + moved), 0});
}

void ActivityListAdView::onTouchEnded(float x, float y) {
    const float kSwipe = sized(20, 40);
    const float moved = convertToNodeSpace(pressedAt_).x - convertToNodeSpace({x, y}).x;
    // A small movement rests on the nearest page, a larger one goes on to the next.
    const float shift = moved > kSwipe ? -page_ : moved < -kSwipe ? 0 : -page_ / 2;
    // pageAt() cuts towards the first page, so the shift decides the result. From page -640, a
    // drag left to -740 gives -1380 and rests at -1280; a drag right to -540 is not shifted and
    // rests at 0; a slight move to -650 gives -970 and returns to -640.
    slideTo(clamped(pageAt(offset() + shift)));
    startTimer();
}

void ActivityListAdView::onTap(float, float) {
    // Opens the event that was pressed, not the one that lies under the finger by now.
    if (!pressedEvent_.empty()) ActivityController::shouActUIById(pressedEvent_);
}

std::string ActivityListAdView::eventAt(float x, float y) const {
    for (const auto& cell : ui->m_listNode->getCellsInView()) {
        const auto* advert = dynamic_cast<ActivityListAdCell*>(cell.get());
        // The cell's index is its place in ids_, from which the table was filled.
        if (advert && isTouchInside(advert->ui->m_activityAdImg, x, y)) return ids_[cell->getIdx()];
    }
    return {};
}

namespace {

const ScreenRows screens{{"ActivityListAdView", creates<&ActivityListAdView::create>, {}, Shown::Node}};

}  // namespace
