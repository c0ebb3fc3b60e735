// The event centre in two tabs, what runs now and everything else; each with its adverts over its list.
#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "ActivityListCell_New_ui.h"
#include "ActivityListView_New_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/Sprite.h"
#include "game/activityCenter/ActivityCenterScreen.h"
#include "game/controller/ActivityController.h"
#include "game/controller/ActivityNotifications.h"
#include "game/utility/EventPictures.h"
#include "game/utility/EventTime.h"
#include "game/utility/LibaoCommonFunc.h"
#include "game/utility/TableViewCircle.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/UIComponent.h"

namespace {

/// Lasting events: no countdown is shown for them.
bool isLasting(const std::string& id) { return id == "58000" || id == "58001"; }

// Shared by the cells and the advert's label. The countdown is written first and then replaced for
// a lasting event; in the other order the countdown would win.
void showTimeOf(Label& label, const std::string& id, const ActivityObj& event) {
    showEventTime(label, event);
    if (isLasting(id)) label.setString(getLang("105830"));
}

}  // namespace

class ActivityListCell_New : public TableViewCell {
public:
    // id_ has to be set before update() at the end, which looks the event up by it. An unknown
    // event hides the cell and leaves the rest untouched.
    void refreshCell(const std::string& id) {
        constexpr float kIcon = 94;
        id_ = id;
        const ActivityEventObj event = ActivityController::getActObj(id);
        setVisible(static_cast<bool>(event));
        if (!event) return;
        ui->m_nameLabel->setString(event.name());
        eventPictures::showIcon(*ui->m_iconNode, event, kIcon);
        showRewards(event.get<Array>("rewardIds"));
        // Each sprite is told both when to show and when to hide, because the cell may have served
        // another event before. A level outside 1 to 3 shows none of the three level sprites, and
        // a battle type other than 1 or 2 shows no people sprite.
        const int level = event.get<int>("level"), battle = event.get<int>("battleType");
        ui->m_levelOneSprite->setVisible(level == 1);
        ui->m_levelDoubleSprite->setVisible(level == 2);
        ui->m_levelTripleSprite->setVisible(level == 3);
        ui->m_peopleOneSprite->setVisible(battle == 1);
        ui->m_peopleDoubleSprite->setVisible(battle == 2);
        ui->m_recNode->setVisible(event.get<int>("recommend") == 1);
        ui->m_recLabel->setString(getLang("115837"));
        update();
    }

    void onEnter() override {
        update();
        scheduleInScene([this](float) { update(); }, 1);
    }
    bool onTouchBegan(float x, float y) override {
        constexpr float kPressed = 0.98f;
        // A press on a reward tells what it is.
        if (!isTouchInside(ui->m_touchlayer, x, y) || isTouchInside(ui->m_iconListNode, x, y)) return false;
        ui->m_touchlayer->setScale(kPressed);
        return true;
    }
    void onTouchEnded(float, float) override { ui->m_touchlayer->setScale(1); }
    void onTouchCancelled(float, float) override { ui->m_touchlayer->setScale(1); }
    // A finger that has strayed farther than 10 from where it went down is dragging the list, so
    // it does not open the event.
    bool isTap(const Touch& touch) const override { return touch.isWithin(10); }
    void onTap(float, float) override { ActivityController::shouActUIById(id_); }

    std::shared_ptr<ActivityListCell_New_ui> ui;

private:
    // Runs from refreshCell(), at entry and every second. If the event has gone in the meantime,
    // the label keeps its last text.
    void update() {
        if (const ActivityEventObj event = ActivityController::getActObj(id_))
            showTimeOf(*ui->m_timeOverLabel, id_, event);
    }

    // Shows at most the first three rewards, so with five the last two are left out. The icons
    // stand at x = 27, 81 and 135. With any reward the node is 162 wide, even for a single one;
    // with none it gets an empty size, so it holds no area back from the press test in
    // onTouchBegan().
    void showRewards(const Array& items) {
        constexpr float kIcon = 54;
        constexpr std::size_t kShown = 3;
        const std::size_t count = std::min(items.size(), kShown);
        ui->m_getLabel->setString(getLang("101303"));
        ui->m_getLabel->setVisible(count > 0);
        Node& list = *ui->m_iconListNode;
        list.removeAllChildren();
        list.setContentSize(count > 0 ? Size{kIcon * kShown, kIcon} : Size{});
        // The icons begin where the label ends. The width depends on the text, so this has to come
        // after setString().
        list.setPositionX(ui->m_getLabel->getPositionX() + ui->m_getLabel->getContentSize().width);
        for (std::size_t i = 0; i < count; ++i) {
            const NodePtr place = Node::create();
            place->setPosition(kIcon * (static_cast<float>(i) + 0.5f), kIcon / 2);
            list.addChild(place);
            LibaoCommonFunc::createItemInfoShow({R_GOODS, items[i].text()},
                                                {.iconNode = place.get(), .iconSize = kIcon, .beTouch = true});
        }
    }

    std::string id_;
};

// One advert of the strip: just a picture, with no layout of its own. The cell clips, because the
// picture may be higher than the cell.
class ActivityAdCell : public TableViewCell {
public:
    // Also used as the size of the whole strip, so exactly one advert fills it at a time.
    static constexpr Size kSize{640, 236};

    static std::shared_ptr<ActivityAdCell> create() {
        auto cell = std::make_shared<ActivityAdCell>();
        cell->setContentSize(kSize);
        cell->setClipping(true);
        return cell;
    }

    /// The picture is higher than the strip: the event's configuration says how much of it lies below.
    void refresh(const std::string& id) {
        // The old picture goes first, since the strip may hand the same cell another advert. An
        // event without a picture leaves the cell empty.
        removeAllChildren();
        const auto picture = eventPictures::createAdvert(ActivityController::getActObj(id));
        if (!picture) return;
        // The value becomes the picture's vertical anchor, held between 0 and 1. At 0.25 a picture
        // 400 high has 100 below the cell's lower edge, so the strip shows the part from 100 to
        // 336.
        const double below = Value(fieldOf(id, "anchorY_ad")).number();
        picture->setAnchorPoint(0, static_cast<float>(std::clamp(below, 0.0, 1.0)));
        addChild(picture);
    }
};

// m_nowTag chooses the list, m_idx the advert within it, and the list below, the dots and the
// strip are all drawn from that pair. A single timer calls update() each second, which refreshes
// the advert's time and turns the strip when the countdown has run out. Touching the adverts stops
// this timer and letting go starts it again.
class ActivityListView_New : public ActivityCenterScreen {
public:
    static std::shared_ptr<ActivityListView_New> create();

    void onEnter() override;
    /// While a finger rests on the adverts nothing moves by itself.
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float, float) override { startTimer(); }
    void onTouchCancelled(float, float) override { startTimer(); }

    void onTag1ButtonClick() { choose(1); }
    void onTag2ButtonClick() { choose(2); }
    void onLeftButtonClick() { turn(-1); }
    void onRightButtonClick() { turn(1); }

    std::shared_ptr<ActivityListView_New_ui> ui;

private:
    static constexpr int changeAdAllTime = 12;

    // The cells, dots and strip all read their ids through here, so m_nowTag has to be changed
    // before any of them is rebuilt.
    const std::vector<std::string>& shownIds() const { return m_nowTag == 1 ? m_nowActivityTbl : m_nextActivityTbl; }
    void sortIn();
    void choose(int tab);
    void changeTableList();
    float dotX(int item) const;
    void addChangePointTag();
    void changeTabInfo(int item);
    void turn(int by);
    void startTimer();
    ActivityObj shownEvent() const;
    void update();

    std::vector<std::string> m_nowActivityTbl;
    std::vector<std::string> m_nextActivityTbl;
    int m_nowTag = 1;
    int m_idx = 0;                              ///< the advert that is shown, counted from 0
    int m_changeAdTimeCount = changeAdAllTime;  ///< falls at each update; the next advert comes when it is used up
    int timer_ = 0;                             ///< 0 while a finger rests on the adverts
    // A plain pointer to a child of m_picNode. changeTableList() clears that node and sets this
    // anew in the same call, so the two must stay together.
    TableViewCircle* m_tableViewList = nullptr;
    // Belongs to m_pointNode and is null when the dot's sprite could not be made, so it is checked
    // before use.
    Node* shownDot_ = nullptr;
};

std::shared_ptr<ActivityListView_New> ActivityListView_New::create() {
    if (!ActivityController::hasSortedActivityIds()) return nullptr;
    auto view = std::make_shared<ActivityListView_New>();
    constexpr int kSheets = 502;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    for (const char* pack : {"activity_ad", "activity_ad_2", "activity_res"})
        CCLoadSprite::loadDynamicResourceByName(pack);
    if (!ActivityListView_New_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // Has to come before choose(), which draws from the two lists that are filled here.
    view->sortIn();
    ActivityController::getActivityDetailInfo();
    view->choose(1);
    // An update() that runs while the strip is being set up already takes from the countdown, so
    // it is filled again to give the first advert its full time.
    view->m_changeAdTimeCount = changeAdAllTime;
    return view;
}

// Splits the ids once, when the view is created. It appends without clearing, so a second call
// would list events twice. Ids without an event are dropped.
void ActivityListView_New::sortIn() {
    for (const std::string& id : ActivityController::getSortedActivityIds()) {
        const ActivityObj event = ActivityController::getActObj(id);
        if (event) (event.isRunning() ? m_nowActivityTbl : m_nextActivityTbl).push_back(id);
    }
    // Sort key for the running events: recommended ones first, then the earliest end. A
    // recommended event ending at 900 comes before a plain one ending at 500, which comes before a
    // plain one ending at 700. Equal keys keep the controller's order, and so does the whole
    // second list, which is not sorted.
    const auto place = [](const std::string& id) {
        const ActivityObj event = ActivityController::getActObj(id);
        return std::pair(event.get<int>("recommend") == 1 ? 0 : 1, event.endTime());
    };
    std::stable_sort(m_nowActivityTbl.begin(), m_nowActivityTbl.end(),
                     [&](const std::string& a, const std::string& b) { return place(a) < place(b); });
}

void ActivityListView_New::onEnter() {
    UIComponent::showPopupView(HudMode::Plain);
    ActivityCenterScreen::onEnter();
    update();
    CCSafeNotificationCenter::observe(this, {MSG_ACTIVITY_CELL_REFRESH}, [this] {
        // Rebuilds the first tab, whichever one was open, and only while the view is running.
        if (isRunning()) choose(1);
    });
    // startTimer() does nothing while timer_ is set, so a handle left from an earlier entry has to
    // be dropped and zeroed first, or no new timer would start.
    unschedule(timer_);
    timer_ = 0;
    startTimer();
}

void ActivityListView_New::startTimer() {
    // The check makes this harmless to call twice: the end of a touch that never stopped the timer
    // does not add a second one, which would make the adverts turn twice as fast.
    if (timer_ == 0) timer_ = scheduleInScene([this](float) { update(); }, 1);
}

// The tab is stored first because everything after it reads shownIds(). The open tab's button is
// disabled, so it cannot be chosen again. The dots are made before the strip, whose move events
// shift shownDot_.
void ActivityListView_New::choose(int tab) {
    m_nowTag = tab;
    ui->m_tag1Button->setEnabled(tab != 1);
    ui->m_tag2Button->setEnabled(tab != 2);
    ui->setTableViewDataSource<ActivityListCell_New>(ui->m_listTableView, shownIds());
    addChangePointTag();
    changeTableList();
}

void ActivityListView_New::changeTableList() {
    // Clears the old strip and both texts. In an empty tab update() returns before writing
    // anything, so the previous tab's name and time would otherwise stay.
    ui->m_picNode->removeAllChildren();
    ui->m_desLabel->setString("");
    ui->m_timeLabel->setString("");
    TableViewCircle::Param param;
    param.size = ActivityAdCell::kSize;
    param.cellSize = ActivityAdCell::kSize;
    param.numFunc = [this] { return shownIds().size(); };
    // Gives an empty id for an index outside the list instead of reading past its end. The
    // negative test comes before the cast, which would turn -1 into a huge number. The lambdas
    // below take a copy, because this local is gone by the time they run.
    const auto idOf = [this](int item) {
        const auto& ids = shownIds();
        return item >= 0 && static_cast<std::size_t>(item) < ids.size() ? ids[item] : std::string();
    };
    param.cells<ActivityAdCell>([idOf](ActivityAdCell& cell, int item) { cell.refresh(idOf(item)); });
    param.cellMoveEvent = [this](TableViewCell*, int item) { changeTabInfo(item); };
    param.cellTouchedEvent = [idOf](TableViewCell&, int item) { ActivityController::shouActUIById(idOf(item)); };
    m_tableViewList = TableViewCircle::addTo(*ui->m_picNode, std::move(param));
}

// The one place where m_idx follows the strip. It is set first, since shownEvent() and update()
// read it. If the index names no event, the dot stays where it is. The update() here also takes
// one step from the countdown.
void ActivityListView_New::changeTabInfo(int item) {
    m_idx = item;
    if (shownDot_ && shownEvent()) shownDot_->setPositionX(dotX(item));
    update();
}

float ActivityListView_New::dotX(int item) const {
    constexpr float pointDistance = 30;
    // Both numbers are cast so that the half is not cut off: with 3 events the dots stand at -45,
    // -15 and 15, with 4 at -60, -30, 0 and 30.
    return (static_cast<float>(item) - static_cast<float>(shownIds().size()) / 2) * pointDistance;
}

void ActivityListView_New::addChangePointTag() {
    ui->m_pointNode->removeAllChildren();
    // The dot it pointed to has just been removed with the other children, so it must not be used
    // until the new one is made.
    shownDot_ = nullptr;
    const int count = static_cast<int>(shownIds().size());
    const auto add = [this](const char* frame, int item) -> Node* {
        const auto dot = CCLoadSprite::createSprite(frame);
        if (!dot) return nullptr;
        dot->setPosition(dotX(item), 0);
        ui->m_pointNode->addChild(dot);
        return dot.get();
    };
    for (int i = 0; i < count; ++i) add("icon_yebiao.png", i);
    // Added last so that it is drawn over the plain dots. It starts at the first place and
    // changeTabInfo() moves it from there.
    shownDot_ = add("icon_yebiao2.png", 0);
}

// Only asks the strip to move. m_idx changes when the strip reports the new cell to
// changeTabInfo(). With fewer than two adverts there is nowhere to go.
void ActivityListView_New::turn(int by) {
    if (m_tableViewList && shownIds().size() > 1) m_tableViewList->moveNextCell(m_idx + by);
}

ActivityObj ActivityListView_New::shownEvent() const {
    const auto& ids = shownIds();
    // A negative index becomes a very large number here, so the one comparison below catches both
    // ends. An empty tab gives an empty event.
    const auto item = static_cast<std::size_t>(m_idx);
    return item < ids.size() ? ActivityController::getActObj(ids[item]) : ActivityObj();
}

void ActivityListView_New::update() {
    const ActivityObj event = shownEvent();
    if (!event) return;
    ui->m_desLabel->setString(event.name());
    showTimeOf(*ui->m_timeLabel, shownIds()[m_idx], event);
    constexpr int changeAdDeltTime = 3;
    // From 12 the countdown goes 9, 6, 3, 0, -3, and only a value below zero turns the strip, so
    // that is the fifth call. Without an event the method has already returned and the countdown
    // stands still.
    m_changeAdTimeCount -= changeAdDeltTime;
    if (m_changeAdTimeCount >= 0) return;
    // Refilled before turn(), because the move can come back here through changeTabInfo(). With
    // the count still below zero that call would turn the strip again.
    m_changeAdTimeCount = changeAdAllTime;
    turn(1);
}

bool ActivityListView_New::onTouchBegan(float x, float y) {
    // Outside the adverts, or with the timer already stopped, the touch is judged by m_touchlayer
    // alone. So a second finger does not try to stop the timer twice.
    if (timer_ == 0 || !isTouchInside(ui->m_adLayer, x, y)) return isTouchInside(ui->m_touchlayer, x, y);
    unschedule(timer_);
    timer_ = 0;
    return true;
}

namespace {

const ScreenRows screens{{"ActivityListView_New", creates<&ActivityListView_New::create>, {}, Shown::Full}};

}  // namespace
