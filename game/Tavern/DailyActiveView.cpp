// The day's tasks and the points that they earn.
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "DailyactiveView_lua_ui.h"
#include "engine/Easing.h"
#include "game/Tavern/DailyActiveCell.h"
#include "game/Tavern/DailyActiveGuide.h"
#include "game/Tavern/DailyActiveStrip.h"
#include "game/utility/DeviceSize.h"
#include "game/utility/ItemRow.h"
#include "game/utility/Particles.h"
#include "game/utility/TableViewMultiCol.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/CommonNodes.h"
#include "host/DailyActiveController.h"
#include "host/DayEnd.h"
#include "host/GameClock.h"
#include "host/GameController.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"

namespace {

constexpr int kColumns = 3;
// Serves both as the stamp's length and as the delay before stamped, so the sparks don't start
// until the stamp is done.
constexpr float kStampSeconds = 1;

// reloadData fills both the grid of cards and the strip of boxes. Where a card's task has just
// been finished, a chain of timers follows: show stamps the card, stamped checks that the view is
// still in front, fly sends the sparks, and landed sorts the grid anew. flight_ holds whichever
// timer is pending, so a new list can cancel it.
class DailyActiveView : public PopupBaseView {
public:
    static std::shared_ptr<DailyActiveView> create();

    void onEnter() override;
    Node* getGuideNode(std::string_view key) override;

    std::shared_ptr<DailyactiveView_lua_ui> ui;

private:
    void initGrid();
    void reloadData();
    void showPoints();
    void show(DailyActiveCell& card, const std::string& id);
    void stamped();
    void fly();
    void landed();
    void addHand();
    void showHand();
    void tick();
    void guideTapped(Vec2 at);

    TableViewMultiCol* grid_ = nullptr;
    DailyActiveStrip* strip_ = nullptr;
    // Ids in the grid's order. The grid looks them up by index whenever it draws a card, so a
    // change here has to be followed by a reload of the grid.
    std::vector<std::string> tasks_;
    /// The cards in view whose tasks were just finished.
    std::vector<std::weak_ptr<DailyActiveCell>> finished_;
    NodePtr hand_;
    // Doubles as the sign that an answer is still awaited, which tick checks before it asks for
    // the next day.
    WaitInterface waiting_;
    /// Once for each list.
    int flight_ = 0;
};

/// The tutorial hears where a finger is let go, whatever else takes the touch.
class GuideLayer : public Layer {
public:
    explicit GuideLayer(std::function<void(Vec2)> released) : released_(std::move(released)) {
        setTouchEnabled(true);
        // Cards and boxes below must still get the same touch.
        setSwallowsTouches(false);
    }
    // A touch is followed only if a tutorial step is set when it begins.
    bool onTouchBegan(float, float) override { return !dailyActiveGuide::step.empty(); }
    void onTouchEnded(float x, float y) override { released_({x, y}); }

private:
    std::function<void(Vec2)> released_;
};

const ScreenRows screens{{"DailyActiveView", creates<&DailyActiveView::create>, {}, Shown::Full}};

std::shared_ptr<DailyActiveView> DailyActiveView::create() {
    CCLoadSprite::loadDynamicResourceByName("goods");
    auto view = std::make_shared<DailyActiveView>();
    if (!DailyactiveView_lua_ui::create(*view)) return nullptr;
    view->setTitleName(getLang("133104"));
    auto& ui = *view->ui;
    const float scale = sized(1, 2);
    const Size area = ui.m_scrollNode->getContentSize();
    // The width is divided by the scale that is applied next, so the strip fills the area again:
    // at scale 2, an area 1200 wide gives a strip of 600 that is drawn 1200 wide.
    const auto strip = DailyActiveStrip::create({area.width / scale, area.height});
    strip->setScale(scale);
    view->strip_ = strip.get();
    ui.m_scrollNode->addChild(strip);
    view->initGrid();
    view->addHand();
    // The layer is a child of the view, so its callback holds a plain pointer; a shared one would
    // keep the view alive through its own child.
    view->addChild(std::make_shared<GuideLayer>([view = view.get()](Vec2 at) { view->guideTapped(at); }), 1);
    view->showPoints();
    // Fills in the countdown now rather than a second after the view is entered.
    view->tick();
    if (CCCommonUtilsForLua::isTestPlatformAndServer("Guide_DailyActive") &&
        DailyActiveController::getHaveGetBoxNum() == 0)
        GuideController::triggerWhenDue("3190100");
    return view;
}

void DailyActiveView::initGrid() {
    grid_ = TableViewMultiCol::addTo<DailyActiveCell>(
        *ui->m_listNode, {DailyActiveCell::size(), kColumns, [this] { return tasks_.size(); }},
        [this](DailyActiveCell& card, int idx) { show(card, tasks_[idx]); });
}

void DailyActiveView::onEnter() {
    // Observed before the request below goes out, so that the answer can't be missed.
    CCSafeNotificationCenter::observe(this, DAILYQEUST_INIT, [this] { reloadData(); });
    scheduleInScene([this](float) { tick(); }, 1);
    if (DailyActiveController::getHasInit()) return reloadData();
    waiting_.show(ui->m_listNode);
    DailyActiveController::getDataFormServer();
}

/// Counts down to the next day, which the host then begins.
void DailyActiveView::tick() {
    const double now = getTimeStamp();
    if (DailyActiveController::getTomorrowTime() > now) {
        ui->m_titleTTF0->setString(getLang("133106", format_time(GlobalData::endOfDay() - now)));
    } else if (!waiting_) {
        // The wait sign is up from here until reloadData removes it, so the request goes out once
        // and not again with every second.
        waiting_.show(ui->m_listNode);
        DailyActiveController::resetAllData();
    }
}

void DailyActiveView::showPoints() {
    constexpr float kGap = 10;
    const Node* caption = ui->m_numTTF0;
    ui->m_numTTF1->setString(DailyActiveController::getActivePoints());
    // On a flipped screen the number stays where the layout put it.
    if (CCCommonUtilsForLua::isFlip()) return;
    // The number follows the caption's scaled width: a caption at 100 that is 80 wide at scale 0.5
    // puts it at 100 + 40 + 10 = 150.
    ui->m_numTTF1->setPositionX(caption->getPositionX() + caption->getContentSize().width * caption->getScaleX() +
                                kGap);
}

void DailyActiveView::reloadData() {
    waiting_.remove();
    // Emptied before the grid reloads, because show fills it again while the cards are drawn.
    finished_.clear();
    tasks_ = DailyActiveController::getSortItemArr();
    showPoints();
    strip_->reloadData();
    // Comes after the strip's reload, since the hand's place is read from the strip.
    showHand();
    // A timer left from the former list would act on the new one. It also has to be 0 before the
    // grid reloads, or show wouldn't start a new one.
    unschedule(std::exchange(flight_, 0));
    grid_->reloadData();
    // With freshly finished tasks the bar waits for fly; otherwise nothing would make it grow, so
    // it does so now.
    if (finished_.empty()) strip_->grow();
}

void DailyActiveView::show(DailyActiveCell& card, const std::string& id) {
    card.setData(id);
    const DailyActiveTask task = DailyActiveController::task(id);
    if (!task || !task.isNew()) return;
    // The mark is taken off at the first drawing, so a card that scrolls out and back isn't
    // stamped twice.
    task.setNew(false);
    if (!task.hasComplete()) return;
    card.playStamp(kStampSeconds);
    finished_.push_back(ref(&card));
    // All cards stamped in the meantime share one timer and fly together.
    if (flight_ == 0) flight_ = scheduleOnce([this] { stamped(); }, kStampSeconds);
}

void DailyActiveView::stamped() {
    flight_ = 0;
    if (PopupViewController::getCurrentPopupView().get() == this) fly();
}

/// What was earned flies from the finished tasks to the end of the bar, which then grows.
void DailyActiveView::fly() {
    constexpr float kSeconds = 2.5f, kSeen = 0.5f, kFade = 0.2f;
    // Start and end lie in different nodes, so both go through window coordinates into the space
    // of the particle node.
    const Vec2 end = ui->m_particleNode->convertToNodeSpace(strip_->endInWorld());
    for (const auto& each : finished_) {
        const auto card = each.lock();
        // The grid may have dropped the card or taken it off the scene since it was stamped.
        if (!card || !card->isRunning()) continue;
        const Size size = card->getContentSize();
        const Vec2 start = card->convertToWorldSpace({size.width / 2, size.height / 2});
        for (const char* effect : {"Collection_expF_1", "Collection_expF_2", "Collection_expF_3"}) {
            const NodePtr spark = addParticle(*ui->m_particleNode, effect);
            if (!spark) continue;
            spark->setPosition(ui->m_particleNode->convertToNodeSpace(start));
            // Motion and fading run side by side. By the usual exponential curve a spark has
            // covered about three quarters of its way after 0.5 of the 2.5 seconds; it then fades
            // within 0.2 seconds and is removed at the end.
            spark->runAction(actions::sequence(
                {actions::easeExponentialOut(actions::moveTo(kSeconds, end)), actions::removeSelf()}));
            spark->runAction(actions::sequence({actions::delay(kSeen), actions::fadeOut(kFade)}));
        }
    }
    finished_.clear();
    flight_ = scheduleOnce([this] { landed(); }, kSeconds);
    strip_->grow();
}

/// Once the sparks have landed, the finished tasks move to their places in the order.
void DailyActiveView::landed() {
    // Includes finished tasks whose cards never came into view: without their mark, the reload
    // below doesn't stamp them.
    for (const std::string& id : tasks_) DailyActiveController::task(id).setNew(false);
    tasks_ = DailyActiveController::getSortItemArr();
    grid_->reloadData();
}

void DailyActiveView::addHand() {
    hand_ = CCLoadSprite::createSprite("UI_hand.png");
    const bool isFlipped = CCCommonUtilsForLua::isFlip();
    hand_->setAnchorPoint(isFlipped ? Vec2{1, 1} : Vec2{0, 0});
    hand_->setRotation(isFlipped ? -90 : 90);
    hand_->setVisible(false);
    ui->m_handNode->addChild(hand_);
}

/// Points at a box that can be opened, for a while.
void DailyActiveView::showHand() {
    constexpr float kSeconds = 5, kBob = 0.5f;
    constexpr Vec2 kWay{20, -30};
    // Ends the bobbing and the hiding timer of an earlier call, which would otherwise hide the
    // hand too soon.
    hand_->stopAllActions();
    const auto x = strip_->claimableX();
    hand_->setVisible(x.has_value());
    if (!x) return;
    // claimableX counts in the strip's own units: 150 at scale 2 is 300 here.
    hand_->setPosition(*x * strip_->getScale(), 0);
    hand_->runAction(
        actions::repeatForever(actions::sequence({actions::moveBy(kBob, kWay), actions::moveBy(kBob, kWay * -1)})));
    // Runs beside the endless bobbing, which takes one second there and back, and stops it after
    // five.
    hand_->runAction(actions::sequence({actions::delay(kSeconds), actions::call([this] {
                                            hand_->stopAllActions();
                                            hand_->setVisible(false);
                                        })}));
}

Node* DailyActiveView::getGuideNode(std::string_view key) {
    if (key != dailyActiveGuide::kBoxes && key != dailyActiveGuide::kTasks) return nullptr;
    // Asking for the node also arms the step: from now on GuideLayer follows touches, and
    // guideTapped waits for a release on that node.
    dailyActiveGuide::step = key;
    return key == dailyActiveGuide::kBoxes ? ui->m_guide1Node : ui->m_listNode;
}

void DailyActiveView::guideTapped(Vec2 at) {
    // A copy, because the shared step is cleared before its name is posted.
    const std::string step = dailyActiveGuide::step;
    if (!isTouchInside(step == dailyActiveGuide::kBoxes ? ui->m_guide1Node : ui->m_listNode, at.x, at.y)) return;
    // Cleared before posting, so that a listener which asks for the next node at once doesn't have
    // its new step wiped.
    dailyActiveGuide::step.clear();
    CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, step);
}

}  // namespace
