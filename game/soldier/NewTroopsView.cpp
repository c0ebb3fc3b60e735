// All troops at once: soldiers and traps at home, and the marches under way.
#include <algorithm>
#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Screens.h"
#include "NewTroopsView_lua_ui.h"
#include "engine/Colors.h"
#include "engine/FollowsDrags.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/Glory6/Glory6Manager.h"
#include "game/command/WorldRequests.h"
#include "game/soldier/NewTroopsRows.h"
#include "game/soldier/soldierConst.h"
#include "game/utility/DeviceSize.h"
#include "host/ArmyController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDevice.h"
#include "host/GuideController.h"
#include "host/MarchInfo.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"

// Shows home troops, traps and marches as rows under one node, rebuilt from scratch at every
// change. Creation sets up the scroll list and asks for the details of the player's own marches;
// entering observes three notifications and draws for the first time. March replies and taps on
// march titles change m_marchInfo or m_bOpen and then call refreshView, which runs the add methods
// from top to bottom. These share height_, the depth used so far, so the order of calls is the
// order on screen. The view's own touch handling serves the two tutorial targets, compared with
// NewTroopsCell::guideKey.
class NewTroopsView : public PopupBaseView, public FollowsDrags {
public:
    static std::shared_ptr<NewTroopsView> create();

    /// Builds the whole list from what the host holds now.
    void refreshView();
    Node* getGuideNode(std::string_view key) override;

    void onEnter() override;
    void onCleanup() override;
    bool onTouchBegan(float x, float y) override;
    void onTouchEnded(float x, float y) override;

    std::shared_ptr<NewTroopsView_lua_ui> ui;

private:
    void onGetMsgMarchData(const Dictionary& detail);
    void onGetMsgMarchTitleTouch(const std::string& uuid);

    void addFormations();
    void addArmy();
    void addTraps();
    void addMarches();
    void addMarchTroops(const Dictionary& march);

    /// Each puts its nodes below what is there already.
    void addRow(const NodePtr& row);
    void addGrid(const std::vector<NodePtr>& cells, int columns);
    /// Gives the first cell, or nothing.
    const Node* addGroups(const std::vector<std::vector<int>>& groups);
    void addSeparator();
    Node* addGuideNode(std::string_view name, Rect area);

    /// What the server last told of each march, by uuid, and whether its troops are shown.
    std::map<std::string, Dictionary> m_marchInfo;
    // Gets its keys together with m_marchInfo, so both maps hold the same uuids.
    std::map<std::string, bool> m_bOpen;
    // Owned by the layout's list node once it is added there, like the other node pointers here,
    // which belong to their parents.
    ScrollView* m_scrollView = nullptr;
    /// Holds the rows, which hang down from its origin.
    Node* m_mainNode = nullptr;
    /// What the tutorial points at.
    Node* m_guideNode1 = nullptr;
    // Stays null when no soldier cell can be pointed at. Both targets die with the rows at each
    // rebuild, so their pointers must not be kept elsewhere.
    Node* m_guideNode2 = nullptr;
    // Grows downwards as a positive number, while nodes are placed at its negative.
    float height_ = 0;
};

namespace {

// Loaded in create and released in onCleanup; both walk this one list so that loads and releases
// stay paired.
constexpr std::array kSheets = {7, 200, 201, 202, 203, 204, 504};
constexpr char kArmyGuide[] = "TrainField_1";
constexpr char kTroopGuide[] = "TrainField_2";

/// The four arms: an id's hundreds from the first one's on.
constexpr int kFirstArm = 1070, kArms = 4;

const ScreenRows screens{{"NewTroopsView", creates<&NewTroopsView::create>, {}, Shown::Full}};

/// The kinds of a list of the host in ascending order of their ids.
std::map<int, ArmyInfo> inOrder(const Dictionary& list) {
    // Keys become numbers before they are sorted: 999 comes before 1000, which a comparison as
    // text would turn round. If two keys give the same number, the first one stays.
    std::map<int, ArmyInfo> kinds;
    for (const auto& [id, info] : list) kinds.emplace(Value(id).integer(), info);
    return kinds;
}

/// Puts an id in front of its arm's others; ids of no arm are left out.
void addToArm(std::vector<std::vector<int>>& arms, int id) {
    // For 107203 this is 1072 - 1070 = 2, the third arm. 106900 gives -1 and 107400 gives 4, so
    // both are left out.
    const int arm = id / 100 - kFirstArm;
    if (arm < 0 || arm >= kArms) return;
    auto& ids = arms[arm];
    // Callers pass ids in ascending order, so inserting at the front leaves the highest first:
    // 107001, then 107002 becomes 107002, 107001.
    ids.insert(ids.begin(), id);
}

int columns(int onPhone, int onTablet) { return CCCommonUtilsForLua::isIosAndroidPad() ? onTablet : onPhone; }

}  // namespace

std::shared_ptr<NewTroopsView> NewTroopsView::create() {
    auto view = std::make_shared<NewTroopsView>();
    // The key is static and outlives a view, so a request made to an earlier one would otherwise
    // still count here.
    NewTroopsCell::guideKey.clear();
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, true);
    if (!NewTroopsView_lua_ui::create(*view)) {
        // The sheets are loaded by now, so a failed layout has to release them before the view is
        // dropped.
        view->onCleanup();
        return nullptr;
    }
    Node* ground = view->ui->m_bgNode;
    addWrapSprite(ground, "technology_09.png", ground->getPositionY());

    const Size area = view->ui->m_listNode->getContentSize();
    const auto list = ScrollView::create(area);
    list->setDirection(Direction::Vertical);
    list->setScrollSize(area);
    view->ui->m_listNode->addChild(list);
    view->m_scrollView = list.get();
    // The rows get a parent of their own inside the container, so that refreshView can remove them
    // all and move them as one.
    const auto rows = Node::create();
    list->getContainer()->addChild(rows);
    view->m_mainNode = rows.get();

    if (MarchInfo::currentCount() > 0) {
        for (const MarchInfo& march : MarchInfo::all()) {
            // Marches of others and those without a uuid are not asked for. A march has no row
            // until its reply has put it into m_marchInfo.
            if (march.ownerType() != PlayerSelf || march.uuid().empty()) continue;
            std::make_shared<WorldMarchDetailUpdateCommand>(march.uuid())->send();
        }
    }
    if (CCCommonUtilsForLua::isTestPlatformAndServer("Guide_TrainField")) GuideController::triggerWhenDue("3220100");

    // Asked before the rows, so that the tutorial's targets see every touch.
    view->setTouchPriority(-1);
    // A touch on a tutorial target must also reach the rows and the list beneath it.
    view->setSwallowsTouches(false);
    view->setTouchEnabled(true);
    return view;
}

void NewTroopsView::onEnter() {
    setTitleName(getLang("108724"));
    CCSafeNotificationCenter::observe(this, GET_MARCH_DETAIL_UPDATE_COMMAND,
                                      [this](const Value& detail) { onGetMsgMarchData(detail.dictionary()); });
    CCSafeNotificationCenter::observe(this, MSG_OUT_TRAP_TITLE_TOUCH,
                                      [this](const Value& uuid) { onGetMsgMarchTitleTouch(uuid.text()); });
    CCSafeNotificationCenter::observe(this, MSG_TROOP_NUMS_REFRESH, [this] { refreshView(); });
    // Draws what is known at once; march details that arrive later cause further rebuilds.
    refreshView();
}

void NewTroopsView::onCleanup() {
    for (const int sheet : kSheets) CCLoadSprite::doResourceByCommonIndex(sheet, false);
}

void NewTroopsView::onGetMsgMarchData(const Dictionary& detail) {
    const std::string uuid = detail.text("uuid");
    // A reply without a uuid stores nothing, but the list is still rebuilt.
    if (!uuid.empty()) {
        m_marchInfo.insert_or_assign(uuid, detail);
        // A repeated reply for the same march also folds its troops away again.
        m_bOpen[uuid] = false;
    }
    refreshView();
}

void NewTroopsView::onGetMsgMarchTitleTouch(const std::string& uuid) {
    auto* march = findIn(m_bOpen, uuid);
    // A uuid with no stored details has nothing to unfold, so the list is left as it is.
    if (!march) return;
    *march = !*march;
    refreshView();
}

void NewTroopsView::refreshView() {
    // Both offsets must be read before the scroll size changes below, since the old distance from
    // the top is the difference between them.
    const float offset = m_scrollView->getContentOffset().y;
    const float least = m_scrollView->minContainerOffset().y;
    m_mainNode->removeAllChildren();
    // The targets were children of m_mainNode and are gone now. addArmy may set only the first one
    // again, so the second must not keep its old address.
    m_guideNode1 = m_guideNode2 = nullptr;
    height_ = 0;

    addFormations();
    addArmy();
    addTraps();
    if (!m_marchInfo.empty()) addMarches();

    const Size area = m_scrollView->getViewSize();
    // A short list is stretched to the window's height; otherwise its rows would hang from a point
    // below the window's top edge.
    const float height = std::max(height_, area.height);
    m_scrollView->setScrollSize({area.width, height});
    m_mainNode->setPosition(0, height);
    // The list keeps its distance from the top, as far as it still reaches.
    const float top = m_scrollView->minContainerOffset().y;
    // With a window of 800 and a content of 2000, the top is at -1200, and an offset of -900 is
    // 300 below it. If the content grows to 2600, the new top is -1800 and the offset becomes
    // -1500, again 300 below. If it shrinks to 1000, the sum is 100 and is cut to 0, the bottom
    // end.
    m_scrollView->setContentOffset({0, std::clamp(offset + top - least, top, 0.0F)});
}

void NewTroopsView::addFormations() {
    // The buttons need a formation to open, the feature itself and at least one soldier. Without
    // them no height is used, and the army title moves up.
    if (NewTroopsBtn::formationCount() <= 0 || !ArmyInfo::hasFormations() || ArmyController::getTotalArmyMan() <= 0)
        return;
    addRow(NewTroopsBtn::create());
}

void NewTroopsView::addArmy() {
    const Size title{640, sized(108, 224)};
    // Must come before the title's row, which advances height_: the target covers the strip that
    // the row is about to fill. Its size is fixed here and not read from the row, so the two have
    // to be kept in step.
    m_guideNode1 = addGuideNode("m_guideNode1", {0, -height_ - title.height, title.width, title.height});
    addRow(NewTroopsArmyTitle::create());

    const bool hasNewArms = Glory6Manager::isFunOpenByKey("p6_arms");
    std::vector<std::vector<int>> arms(kArms);
    for (const auto& [id, info] : inOrder(ArmyInfo::armyList())) {
        // Kinds with nobody free at home get no cell. New arms also stay hidden while their
        // feature is closed.
        if (info.free() > 0 && (hasNewArms || !info.isNewArms())) addToArm(arms, id);
    }
    const Node* first = addGroups(arms);
    // The first cell has its final place and scale by now. It shares the parent of the guide node,
    // so its bounding box can be used as it is.
    if (first && ArmyController::getTotalFree() > 0)
        m_guideNode2 = addGuideNode("m_guideNode2", first->getBoundingBox());
}

void NewTroopsView::addTraps() {
    constexpr int kLevels = 10;
    constexpr float kRoomForTip = 60;
    addRow(NewTroopsTrapTitle::create());
    std::vector<std::vector<int>> levels(kLevels);
    for (const auto& [id, info] : inOrder(ArmyInfo::fortList())) {
        if (info.free() <= 0 || id < 0) continue;
        // The last digit of the id picks the group: 107910 goes to group 0 and 107903 to group 3.
        // Negative ids are skipped above because their remainder would be a negative index.
        auto& ids = levels[id % kLevels];
        ids.insert(ids.begin(), id);
    }
    // Without a single trap, 60 units are left free below the title.
    if (!addGroups(levels)) height_ += kRoomForTip;
}

void NewTroopsView::addMarches() {
    constexpr float kCaption = 50;
    double troops = 0;
    // Pointers spare a copy of every dictionary. They stay valid because m_marchInfo is not
    // changed while they are in use.
    std::vector<const std::pair<const std::string, Dictionary>*> marches;
    for (const auto& march : m_marchInfo) {
        troops += tonumber(march.second["totalTroops"]);
        marches.push_back(&march);
    }
    // The earliest start comes first; marches with equal stamps keep the map's order by uuid, so
    // rows do not swap places between rebuilds.
    std::stable_sort(marches.begin(), marches.end(), [](const auto* a, const auto* b) {
        return tonumber(a->second["startStamp"]) < tonumber(b->second["startStamp"]);
    });

    const auto caption = Label::create(getLang("103656") + (troops > 0 ? " " + CC_CMDITOA(troops) : ""), sized(22, 44));
    caption->setName("m_marchCaption");
    caption->setColor(colors::kHeading);
    caption->setPosition(m_scrollView->getViewSize().width / 2, -height_ - kCaption / 2);
    m_mainNode->addChild(caption);
    height_ += kCaption;

    int position = 0;
    for (const auto* march : marches) {
        const auto& [uuid, detail] = *march;
        const auto title = NewTroopsMarchTitle::create(position++, tonumber(detail["totalTroops"]), uuid);
        addRow(title);
        if (!m_bOpen[uuid]) continue;
        // A title that could not be made takes no row, yet the troops of an open march are still
        // listed.
        if (title) title->setRotate();
        addMarchTroops(detail);
    }
}

void NewTroopsView::addMarchTroops(const Dictionary& march) {
    const float margin = sized(15, 30);
    std::map<int, double> counts;
    for (const Dictionary& soldiers : march.array("soldiers").records()) {
        // If an id occurs twice, the last count wins; they are not added up.
        counts[soldiers.integer("armyId")] = tonumber(soldiers["count"]);
    }
    std::vector<std::vector<int>> arms(kArms);
    for (const auto& [id, count] : counts) {
        if (count > 0) addToArm(arms, id);
    }
    // The arms decide only the order here: all cells flow into one grid, without the separators
    // that addGroups draws.
    std::vector<NodePtr> cells;
    for (const auto& ids : arms) {
        for (const int id : ids) cells.push_back(NewTroopsMarchCell::create(id, counts[id]));
    }
    if (cells.empty()) return;

    const auto ground = CCLoadSprite::createScale9Sprite("Commond7_5_4.png");
    // Added before the cells so that it lies behind them, although its size is known only after
    // the grid is laid.
    if (ground) m_mainNode->addChild(ground);
    const float top = height_;
    height_ += margin / 2;
    addGrid(cells, columns(6, 8));
    height_ += margin / 2;
    if (!ground) return;
    const float width = m_scrollView->getViewSize().width;
    // With a margin of 30, a start at 400 and a grid 200 high, height_ ends at 630: the ground is
    // 230 high and centred at -515.
    ground->setContentSize(width - margin, height_ - top);
    ground->setPosition(width / 2, -(top + height_) / 2);
}

void NewTroopsView::addRow(const NodePtr& row) {
    if (!row) return;
    // A row is placed by its lower edge, so its height is added first: a row of 100 at depth 250
    // goes to -350. A null row takes no room.
    height_ += row->getContentSize().height;
    row->setPosition(0, -height_);
    m_mainNode->addChild(row);
}

void NewTroopsView::addGrid(const std::vector<NodePtr>& cells, int columns) {
    const float width = m_scrollView->getViewSize().width / static_cast<float>(columns);
    int column = 0;
    float rowHeight = 0;
    for (const NodePtr& cell : cells) {
        if (!cell) continue;
        const Size size = cell->getContentSize();
        // Cells are scaled to fill the width exactly. At 640 and 4 columns each gets 160, so a
        // cell of 200 by 250 is scaled by 0.8 and becomes 200 high.
        const float scale = width / size.width;
        // Only the first cell of a line adds height, so the others are expected to have the same
        // proportions. Null cells are skipped before this and leave no gap.
        if (column == 0) height_ += rowHeight = size.height * scale;
        // With the anchor in the corner, scaling does not shift the cell away from its place in
        // the grid.
        cell->setAnchorPoint(0, 0);
        cell->setScale(scale);
        cell->setPosition(static_cast<float>(column) * width, -height_);
        m_mainNode->addChild(cell);
        column = (column + 1) % columns;
    }
}

const Node* NewTroopsView::addGroups(const std::vector<std::vector<int>>& groups) {
    const Node* first = nullptr;
    for (const auto& ids : groups) {
        if (ids.empty()) continue;
        // The first cell also tells that a group has been drawn, so no line appears above the
        // first group or for an empty one.
        if (first) addSeparator();
        std::vector<NodePtr> cells;
        for (const int id : ids) cells.push_back(NewTroopsCell::create(id));
        addGrid(cells, columns(4, 5));
        if (!first) first = cells.front().get();
    }
    return first;
}

void NewTroopsView::addSeparator() {
    constexpr float kRoom = 14, kLine = 4, kMargin = 20;
    const float width = m_scrollView->getViewSize().width;
    if (const auto line = CCLoadSprite::createScale9Sprite("Army_flag_04.png")) {
        line->setContentSize(width - 2 * kMargin, kLine);
        line->setPosition(width / 2, -height_ - kRoom / 2);
        m_mainNode->addChild(line);
    }
    height_ += kRoom;
}

Node* NewTroopsView::addGuideNode(std::string_view name, Rect area) {
    // The node draws nothing; it only marks an area for the tutorial and for touch tests, and
    // lasts until the next rebuild.
    const auto node = Node::create();
    node->setName(name);
    node->setContentSize(area.width, area.height);
    node->setPosition(area.x, area.y);
    m_mainNode->addChild(node);
    return node.get();
}

Node* NewTroopsView::getGuideNode(std::string_view key) {
    // Remembered even if the key is unknown here and null is returned, because the cells read it
    // too.
    NewTroopsCell::guideKey = key;
    if (key == kArmyGuide) return m_guideNode1;
    return key == kTroopGuide ? m_guideNode2 : nullptr;
}

bool NewTroopsView::onTouchBegan(float x, float y) {
    // Touches elsewhere are not claimed, so they never reach onTouchEnded.
    return isTouchInside(m_guideNode1, x, y) || isTouchInside(m_guideNode2, x, y);
}

void NewTroopsView::onTouchEnded(float x, float y) {
    for (const auto& [target, key] : {std::pair{m_guideNode1, kArmyGuide}, std::pair{m_guideNode2, kTroopGuide}}) {
        // The finger must be lifted on the target that was asked for last; a touch on the other
        // one does nothing.
        if (NewTroopsCell::guideKey != key || !isTouchInside(target, x, y)) continue;
        // Cleared before posting, since a listener may ask for the next target at once, and
        // clearing later would wipe that new key.
        NewTroopsCell::guideKey.clear();
        CCSafeNotificationCenter::postNotification(GUIDE_INDEX_CHANGE, key);
        return;
    }
}
