// Where a building at its top level gains stars: what the next one brings, needs and costs.
#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>
#include <vector>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Config.h"
#include "CommonLib/Display.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "UpstarViewForLua_ui.h"
#include "engine/Colors.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "engine/LayoutSchema.h"
#include "engine/ScrollView.h"
#include "game/buildingUpView/StarArc.h"
#include "game/buildingUpView/StarGains.h"
#include "game/buildingUpView/StarUpNotifications.h"
#include "game/buildingUpView/UpStarCell.h"
#include "game/buildingUpView/starUpConst.h"
#include "game/controller/QueueController.h"
#include "game/recall/RecallController.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CLuckdayController.h"
#include "host/CommonDevice.h"
#include "host/CommonHints.h"
#include "host/CommonItems.h"
#include "host/CommonText.h"
#include "host/ConfirmDialogView.h"
#include "host/FaqHelper.h"
#include "host/FunBuildController.h"
#include "host/GameSettings.h"
#include "host/GuideController.h"
#include "host/Notifications.h"
#include "host/PopupBaseView.h"
#include "host/PopupViewController.h"
#include "host/ResourceInfo.h"
#include "host/ResourceType.h"
#include "host/SceneController.h"
#include "host/SoundController.h"
#include "host/ToolController.h"
#include "host/UIComponent.h"
#include "host/YesNoDialog.h"

// The page for one building, held by its id and looked up afresh through building(). updateInfo is
// the centre: it recomputes time, missing resources and gold, rebuilds the rows and sets the two
// buttons. It runs on creation, on re-entry, when a row or the lucky day reports a change, and
// again just before the player pays, so that prices match the current state. The up button needs a
// queue and leads through onOkUp to onLastUp; the instant button asks for the full price and goes
// to onOkInstantUp.
class UpStarView : public PopupBaseView {
public:
    /// Shows itself. The event's data names the building under "itemId".
    static std::shared_ptr<UpStarView> create(const Dictionary& dict);

    void updateInfo();
    void onCreateOrUpClick();
    void onInstantClick();
    void onTipBtnClick();

    void onEnter() override;
    void onExit() override;
    bool onTouchBegan(float, float) override { return true; }

    std::shared_ptr<UpstarViewForLua_ui> ui;

private:
    // Fetched anew at each use, so that level, state and stars are those of the moment and not of
    // the time the page opened.
    FunBuildInfo building() const { return FunBuildController::getFunbuildForLua(m_buildId); }
    void starUpInfo();
    void placeGains();

    /// The requirements, from the lowest row up.
    void addRow(const std::shared_ptr<UpStarCell>& row, float higher = 0);
    void addResources(const FunBuildInfo& building);
    void addItems(const FunBuildInfo& building);
    /// False when a building lacks levels or stars.
    bool addBuildings(const FunBuildInfo& building);
    void addQueue();
    void showRows();
    /// Waits while the player presses a row, which would be gone before the finger lifts.
    void refreshRows();

    /// Asks first when the castle is about to lose its protection.
    void warned(std::function<void()> goOn);
    void onOkUp();
    void onLastUp();
    void showWarningInstantUp();
    void onOkInstantUp(int price);
    void offerQueue();
    /// A queue whose rent has run out is rented anew, any other for longer.
    void showRentQueueDialog(int queue, double remaining, bool isNew);
    void sayQueueIsBusy(const char* textId);
    void updateLuckydayLbl();

    int m_buildId = 0;
    int m_buildType = 0;
    // In seconds, after all reductions. Compared with the rest of a queue's rent and used for the
    // instant price.
    double starTime_ = 0;
    // The price of the whole time plus missingGold_; the instant button charges this.
    int instantGold_ = 0;
    // Gold for the resources and items that are short. Buildings that lack levels or stars add
    // nothing here, as they can't be bought.
    int missingGold_ = 0;
    MissingResources missing_;
    // After addQueue, a queue that can take work or, failing that, the one that ends first.
    // QID_MAX stands for none.
    int m_qid = QID_MAX;
    bool m_isStarToolOK = true;
    int m_openNum = 0;
    // Not owned: the node m_infoList keeps the list as its child.
    ScrollView* m_scrollView = nullptr;
    // Filled only while updateInfo runs. showRows hands the rows to the list and empties this
    // again.
    std::vector<std::shared_ptr<UpStarCell>> rows_;
    // The height at which the next row goes; it grows with each addRow and gives the list's height
    // at the end.
    float nextRow_ = 0;
    // Set when a refresh was due while a row was pressed. The timer of onEnter tries again until
    // no row is pressed.
    bool isOutdated_ = false;
};

namespace {

/// The build queue that is rented.
constexpr int BUILD_QUEUE_2ND = 1102;
constexpr int BUILD_RONGYAO_CASR_EFF = 751;
constexpr int LUCKDAY_EFFECT_4_VALUE = 454;
constexpr int kLuckyDayOfBuilding = 4;
constexpr int kBuildingSpeed = 68, kMoreBuildingSpeed = 302, kHoursLess = 773;
constexpr float kRowHeight = 46;

// An empty text gives no entries at all, so a building without such a requirement adds no rows.
std::vector<std::string> entries(const std::string& list, std::string_view delimiter) {
    return list.empty() ? std::vector<std::string>() : CCCommonUtilsForLua::splitString(list, delimiter);
}

/// Two whole numbers that stand together.
struct Pair {
    int first = 0;
    int second = 0;
};
// With "|" between and ";" within, "7;2|9;1" gives {7, 2} and {9, 1}. An entry with fewer than two
// fields is skipped, and fields after the second are ignored.
std::vector<Pair> pairs(const std::string& list, std::string_view between, std::string_view within) {
    std::vector<Pair> result;
    for (const std::string& entry : entries(list, between)) {
        const auto fields = CCCommonUtilsForLua::splitString(entry, within);
        if (fields.size() >= 2) result.push_back({Value(fields[0]).integer(), Value(fields[1]).integer()});
    }
    return result;
}

// The speed in percent applies first, then whole hours are taken off, so the result could drop
// below zero. If 3600 seconds remain after the speed and the effect takes one hour, 0 is left and
// the least time of 3 is returned.
double starSeconds(const FunBuildInfo& building) {
    constexpr double kLeast = 3;
    const double speed = CCCommonUtilsForLua::getEffectValueByNum(kBuildingSpeed, building.uuid()) +
                         CCCommonUtilsForLua::getEffectValueByNum(kMoreBuildingSpeed);
    const double seconds = portion(building.get<double>("time_need"), 100, 100 + speed) -
                           CCCommonUtilsForLua::getEffectValueByNum(kHoursLess) * SEC_OF_HOUR;
    return std::max(kLeast, seconds);
}

const ScreenRows screens{
    {"UpStarView", creates<&UpStarView::create>, {Dictionary{{"itemId", "400000000"}}}, Shown::Self},
    {"UpStarView.field", creates<&UpStarView::create>, {Dictionary{{"itemId", "413000001"}}}, Shown::Self},
};

}  // namespace

std::shared_ptr<UpStarView> UpStarView::create(const Dictionary& dict) {
    constexpr int kSheets = 510;
    auto view = std::make_shared<UpStarView>();
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    CCLoadSprite::loadDynamicResourceByName("goods");
    if (!UpstarViewForLua_ui::create(*view, ViewType::Building)) return nullptr;
    view->setTouchEnabled(true);
    // Must be set before updateInfo and starUpInfo, which both look the building up by this id.
    view->m_buildId = dict.integer("itemId");

    auto& ui = *view->ui;
    auto list = ScrollView::create(ui.m_infoList->getContentSize());
    list->setDirection(Direction::Vertical);
    view->m_scrollView = list.get();
    ui.m_infoList->addChild(list);
    view->updateInfo();
    // The children start transparent and fade in over half a second.
    for (const NodePtr& part : ui.m_mainNode->getChildren()) {
        part->setOpacity(0);
        part->runAction(actions::fadeIn(0.5F));
    }
    view->starUpInfo();
    if (CCCommonUtilsForLua::isIosAndroidPad()) {
        ui.m_desToStar->setFontSize(18);
        ui.m_luckyDayLabel->setFontSize(40 / layout::kTabletScale);
    }
    GuideController::triggerWhenDue("3000300");
    PopupViewController::addPopupInView(view, false);
    return view;
}

void UpStarView::onEnter() {
    UIComponent::showResourceBar(true);
    // create has already filled the page before its first entry, so only later entries do it
    // again.
    if (m_openNum++ > 0) updateInfo();
    // The second message is the one that resource rows post from their check, so a resource gained
    // or spent elsewhere reaches the whole page and its prices.
    CCSafeNotificationCenter::observe(this, {kLuckyDayChanged, MSG_REFREASH_BUILD_UPGRADE}, [this] { refreshRows(); });
    scheduleInScene(
        [this](float) {
            updateLuckydayLbl();
            if (isOutdated_) refreshRows();
        },
        1);
}

void UpStarView::onExit() { UIComponent::showResourceBar(false); }

// Called once, from create. It adds a new arc without taking an old one away, so a second call
// would stack them.
void UpStarView::starUpInfo() {
    constexpr double kCompletes = 90;
    const FunBuildInfo info = building();
    const double rate = info.starRate();
    const int rateCur = static_cast<int>(std::floor(rate));
    ui->m_inc1->setColor(colors::kGreen);
    // A step is worth 10 percent, so from 90 on the next one completes the star. With 3 stars the
    // page then announces 4 instead of "+10%".
    if (rate >= kCompletes) {
        ui->m_proText->setString(getLang("102176"));
        ui->m_curpro->setString(getLang("160001"));
        ui->m_inc1->setString(CC_ITOA(info.starNum() + 1));
        for (Label* caption : {ui->m_proText, ui->m_curpro, ui->m_inc1}) caption->setFontSize(15);
    } else {
        ui->m_proText->setString(getLang("160022"));
        ui->m_curpro->setString(CC_ITOA(rateCur) + "%");
        ui->m_inc1->setString("+10%");
    }
    ui->m_lvLabel->setString(CC_ITOA(rateCur) + "%");
    // The label stands at the whole percent it shows, while the arc is drawn from the exact rate:
    // at 45.7 the label reads "45%".
    ui->m_lvLabel->setPosition(StarArc::labelPlace(rateCur));
    ui->m_prograssShowNode->addChild(StarArc::create(rate, ui->m_seek));
    placeGains();
}

void UpStarView::placeGains() {
    struct Row {
        Node* node;
        Label *name, *current, *gain;
    };
    // The order fixes the numbering: StarGain::row 1 is the first entry here, so a gain's row must
    // lie between 1 and 4.
    const Row all[] = {{ui->m_para1Node, ui->m_onetext, ui->m_oneleft, ui->m_oneright},
                       {ui->m_para2Node, ui->m_twotext, ui->m_twoleft, ui->m_tworight},
                       {ui->m_para3Node, ui->m_threetext, ui->m_threeleft, ui->m_threeright},
                       {ui->m_para4Node, ui->m_fourtext, ui->m_fourleft, ui->m_fourright}};
    /// By the number of rows; four keep their places.
    const std::vector<float> places[] = {{}, {-10}, {20, -40}, {25, -20, -65}, {}};

    for (const Row& row : all) row.node->setVisible(false);
    const StarGains gains = starGainsOf(building());
    ui->m_desToStar->setString(gains.description);
    // More than four gains use the last entry as well, which is empty and therefore moves nothing.
    const std::vector<float>& heights = places[std::min<std::size_t>(gains.rows.size(), 4)];
    for (std::size_t i = 0; i < gains.rows.size(); ++i) {
        const StarGain& gain = gains.rows[i];
        const Row& row = all[gain.row - 1];
        row.node->setVisible(true);
        // The height goes by the order of the gains and not by their row number. Two gains in rows
        // 1 and 3 stand at 20 and -40, without a hole for row 2.
        if (i < heights.size()) row.node->setPositionY(heights[i]);
        row.name->setString(gain.name);
        row.current->setString(gain.current);
        row.gain->setString(gain.gain);
    }
}

// The order of the steps counts. The sums are cleared first, resources and items then add to
// missingGold_, and only after both can the instant price be worked out. The order of adding also
// settles the order on the page: what is added first stands lowest.
void UpStarView::updateInfo() {
    const FunBuildInfo info = building();
    m_buildType = info.type();
    ui->m_nameLabel->setString(getLang(info.name()));
    ui->m_StarNum->setString(info.starNum());
    ui->m_StarNum1->setString(info.starNum() + 1);
    starTime_ = starSeconds(info);
    ui->m_timeLabel->setString(format_time(starTime_));

    constexpr float kFirstRow = 25;
    missing_ = {};
    missingGold_ = 0;
    rows_.clear();
    nextRow_ = kFirstRow;
    addResources(info);
    addItems(info);
    instantGold_ = CCCommonUtilsForLua::getGoldByTime(std::floor(starTime_)) + missingGold_;
    const std::string gold = CC_CMDITOA(instantGold_);
    ui->m_inBtnGoldNum->setString(gold);
    setLabelReduce(ui->m_inBtnGoldNum, Reduced::Right, gold);
    const bool isAllowed = addBuildings(info);
    addQueue();
    showRows();

    const bool isBadgeMissing = isFunOpenByKey(kBadgeSale) && !m_isStarToolOK;
    // Missing resources leave the buttons on, because gold can stand in for them; a lacking
    // building turns both off. While the sale checked above is open, an item that is short does so
    // too.
    ui->m_upBtn->setEnabled(isAllowed && !isBadgeMissing);
    ui->m_instantBtn->setEnabled(isAllowed && !isBadgeMissing);
}

// A row that could not be created is passed over and takes no room. Starting from 25, the first
// plain row stands at 2 and the next at 48. An extra height of 10 lifts the row by 10 and moves
// the following ones up as well, leaving room for the second price.
void UpStarView::addRow(const std::shared_ptr<UpStarCell>& row, float higher) {
    if (!row) return;
    constexpr float kLeft = 30;
    row->setTouchNode(ui->m_infoList, m_buildId);
    row->setPosition(kLeft, nextRow_ + higher - kRowHeight / 2);
    nextRow_ += kRowHeight + higher;
    rows_.push_back(row);
}

void UpStarView::addResources(const FunBuildInfo& info) {
    constexpr float kRoomForOldPrice = 10;
    const ResourceInfo held = GlobalData::resourceInfo();
    const double reduction = CCCommonUtilsForLua::getEffectValueByNum(LUCKDAY_EFFECT_4_VALUE);
    // Both bounds are strict, so 100 - reduction stays above 0 when the old price is worked back
    // from the current one.
    const bool isReduced = reduction > 0 && reduction < 100;
    struct Need {
        int type;
        const char* base;
        double held;
        std::int64_t& missing;
    };
    // The last member is a reference, so writing need.missing in the loop fills the matching field
    // of missing_.
    for (const Need& need : {Need{WorldResourceType::Stone, "stone_need", held.totalStone(), missing_.stone},
                             Need{WorldResourceType::Iron, "iron_need", held.totalIron(), missing_.iron},
                             Need{WorldResourceType::Food, "food_need", held.totalFood(), missing_.food},
                             Need{WorldResourceType::Wood, "wood_need", held.totalWood(), missing_.wood}}) {
        const double cost = FunBuildController::getBuildFinalResCost(info.get<double>(need.base), info.type(),
                                                                     info.level(), info.starNum(), need.type);
        // A resource that costs nothing gets no row.
        if (cost <= 0) continue;
        addRow(UpStarCell::create(UpStarCell::Kind::Resource, need.type, cost,
                                  isReduced ? portion(cost, 100, 100 - reduction) : 0),
               isReduced ? kRoomForOldPrice : 0);
        if (cost <= need.held) continue;
        // With a cost of 500 and 320 held, 180 is noted as missing and priced in gold. The row
        // itself was added before this, so it shows in either case.
        need.missing = static_cast<std::int64_t>(cost - need.held);
        missingGold_ += static_cast<int>(CCCommonUtilsForLua::getResGlodByType(need.type, cost - need.held));
    }
}

void UpStarView::addItems(const FunBuildInfo& info) {
    bool hasAll = true;
    for (const auto& [id, listed] : pairs(info.get<std::string>("tool_need"), "|", ";")) {
        int count = listed;
        if (id == kHonourBadge) {
            const double fewer = CCCommonUtilsForLua::getEffectValueByNum(BUILD_RONGYAO_CASR_EFF);
            // The effect lowers the count of this one item but not below zero: 10 listed with an
            // effect of 3 asks for 7, with an effect of 12 for 0.
            count = std::max(0, static_cast<int>(count - fewer));
        }
        const auto row = UpStarCell::create(UpStarCell::Kind::Item, id, count);
        addRow(row);
        if (!row || row->isCellOk()) continue;
        const ToolInfo item = ToolController::getToolInfoByIdForLua(id);
        // Only the shortfall is paid for. With 5 needed, 2 held and a price of 30, this adds 90
        // gold.
        missingGold_ += (count - item.getCNT()) * item.price();
        hasAll = false;
    }
    m_isStarToolOK = hasAll;
}

bool UpStarView::addBuildings(const FunBuildInfo& info) {
    bool isAllowed = true;
    const auto add = [&](UpStarCell::Kind kind, int building, int count) {
        const auto row = UpStarCell::create(kind, building, count);
        addRow(row);
        // One unmet building is enough to turn the result to false, and so is a row that could not
        // be made. The rows after it are still added, so the player sees the full list.
        isAllowed = isAllowed && row && row->isCellOk();
    };
    // The two lists are written differently. Here type and level are separate and must be added to
    // form the row's id, such as 413000 and 5 to 413005; in the star list the first number already
    // holds both.
    for (const auto& [type, level] : pairs(info.get<std::string>("building"), "|", ";")) {
        add(UpStarCell::Kind::BuildingLevel, type + level, 0);
    }
    for (const auto& [stars, count] : pairs(info.get<std::string>("star_building"), ";", ",")) {
        add(UpStarCell::Kind::Stars, stars, count);
    }
    return isAllowed;
}

void UpStarView::addQueue() {
    // Asked with a time of 1, so a queue that can take any work at all counts as available and no
    // queue row appears.
    m_qid = QueueController::canMakeItemByType(TYPE_BUILDING, 1);
    if (m_qid != QID_MAX) return;
    m_qid = QueueController::getMinTimeQidByType(TYPE_BUILDING);
    // The row takes the queue's id as its value; the 3 in the place of the item id isn't read for
    // this kind.
    if (m_qid != QID_MAX) addRow(UpStarCell::create(UpStarCell::Kind::Queue, 3, m_qid));
}

/// A list that the player has scrolled stays where it is.
void UpStarView::showRows() {
    constexpr float kBelowNextRow = 23;
    // The old size and offset must be read before the rows are removed and the new size is set, or
    // the distance from the top would be lost.
    const Size area = m_scrollView->getViewSize();
    const bool isFirst = m_scrollView->getContainer()->getChildren().empty();
    const float fromTop = m_scrollView->getContentOffset().y + m_scrollView->getScrollSize().height - area.height;
    const float height = nextRow_ - kBelowNextRow;
    m_scrollView->getContainer()->removeAllChildren();
    m_scrollView->setScrollSize({area.width, height});
    // Read from the top.
    for (auto row = rows_.rbegin(); row != rows_.rend(); ++row) m_scrollView->getContainer()->addChild(*row);
    const bool scrolls = height >= area.height;
    m_scrollView->setDragEnabled(scrolls);
    const float top = area.height - height;
    // The distance scrolled from the top is kept. In an area of 200, an old height of 300 at
    // offset -60 means 40 scrolled; at a new height of 350 the top is at -150, so the offset
    // becomes -110. The clamp holds it between top and bottom when the list shrinks. A list that
    // doesn't scroll, or is shown for the first time, starts at its top.
    m_scrollView->setContentOffset({0, scrolls && !isFirst ? std::clamp(top + fromTop, top, 0.0F) : top});
    rows_.clear();
}

void UpStarView::refreshRows() {
    // The cast below holds because showRows puts nothing but UpStarCell rows into this container.
    const auto& rows = m_scrollView->getContainer()->getChildren();
    isOutdated_ = std::any_of(rows.begin(), rows.end(),
                              [](const NodePtr& row) { return static_cast<const UpStarCell&>(*row).isPressed(); });
    if (!isOutdated_) updateInfo();
}

void UpStarView::onCreateOrUpClick() {
    // Asked with the star's full time, unlike in addQueue. A queue may therefore pass there and
    // fail here, and the player is then offered a way to get one for long enough.
    if (QueueController::canMakeItemByType(TYPE_BUILDING, starTime_) != QID_MAX) warned([this] { onOkUp(); });
    else if (m_qid != QID_MAX) offerQueue();
}

void UpStarView::warned(std::function<void()> goOn) {
    const int protectedBelow = GlobalData::shield_base();
    // Asks only at the one level just before the limit: with a limit of 6, a castle at level 5
    // brings the question, and any other level or building goes straight on.
    if (m_buildType != FUN_BUILD_MAIN || building().level() != protectedBelow - 1) return goOn();
    YesNoDialog::show(getLang("108588", protectedBelow), tied(this, std::move(goOn)));
}

void UpStarView::onOkUp() {
    // What is missing may have changed since the page was filled, and again while the player is asked.
    updateInfo();
    // With nothing missing there is nothing to pay for, so the star starts without a question.
    if (missingGold_ <= 0) return onLastUp();
    const auto gold = [this] {
        updateInfo();
        return missingGold_;
    };
    askForMissing(this, {.missing = [this] { return missing_; },
                         .gold = gold,
                         .text = getLang("102312"),
                         .button = getLang("102104"),
                         .begin = [this] { onLastUp(); }});
}

void UpStarView::onLastUp() {
    SoundController::playEffects("city_build");
    // Checked again here, as the building may have taken up other work while the player was asked.
    if (building().state() != BUILDING_IDLE) return;
    // The gold for the shortfall goes along with a flag that says whether there is any. When the
    // start fails, the page stays open.
    if (!FunBuildController::startUpStar(m_buildId, missingGold_, missingGold_ > 0)) return;
    SceneController::currentScene().showBuildBtns(m_buildId);
    host::ImperialScene::getInstance().showBuildBtns(m_buildId);
    PopupViewController::removeAllPopupView();
}

void UpStarView::onInstantClick() {
    warned([this] { showWarningInstantUp(); });
}

void UpStarView::showWarningInstantUp() {
    // The price is worked out by a callback that refreshes the page first, so the amount follows
    // changes in stock; the amount given to pay is what onOkInstantUp passes on.
    askToPay(this, {.text = getLang("102498", getLang(building().name())),
                    .button = getLang("102127"),
                    .price =
                        [this] {
                            updateInfo();
                            return instantGold_;
                        },
                    .pay = [this](int price) { onOkInstantUp(price); }});
}

void UpStarView::onOkInstantUp(int price) {
    SoundController::playEffects("city_build");
    // Passes the whole instant price, and false where onLastUp tells whether gold fills a
    // shortfall. The page closes only after a successful start.
    if (building().state() != BUILDING_IDLE || !FunBuildController::startUpStar(m_buildId, price, false)) return;
    CCSafeNotificationCenter::postNotification(MSG_MAIN_SCENCE_GOBACK);
    PopupViewController::removeAllPopupView();
}

void UpStarView::offerQueue() {
    constexpr int kRentsFrom = 3;
    const double now = getWorldTime();
    const double rentEnds = QueueController::getQueueInfoByQid(m_qid).endTime();
    // An end time other than 0 marks the queue as rented, so its rent is prolonged.
    if (rentEnds != 0) return showRentQueueDialog(m_qid, rentEnds - now, false);
    if (FunBuildController::getMainCityLv() < kRentsFrom) return sayQueueIsBusy("102120");
    const double secondEnds = QueueController::getQueueInfoByQid(BUILD_QUEUE_2ND).endTime();
    // The second queue is offered only when it was rented before and that rent is over. With no
    // end time, or one still to come, the player is just told that the queue is busy.
    if (secondEnds == 0 || secondEnds > now) return sayQueueIsBusy("160261");
    showRentQueueDialog(BUILD_QUEUE_2ND, 0, true);
}

void UpStarView::sayQueueIsBusy(const char* textId) {
    // The hint is followed by a message that makes the queue row flash, if there is one in the
    // list.
    CCCommonUtilsForLua::flyHint("icon_time.png", "", getLang(textId));
    CCSafeNotificationCenter::postNotification(kFlashQueueRow);
}

void UpStarView::showRentQueueDialog(int queue, double remaining, bool isNew) {
    // A rent that outlasts the star needs no more days, so the cause must be that the queue is at
    // work.
    if (remaining >= starTime_) return sayQueueIsBusy("160261");
    remaining = std::max(0.0, remaining);
    const double period = FunBuildController::building_base_k8();
    const double periodDays = period / SEC_OF_DAY;
    // Guards the division below.
    if (periodDays <= 0) return;
    // Days are rounded up to whole periods, with one period as the least. For a star of 5.5 days,
    // 1 day left and periods of 2 days, 4.5 becomes 5 days, then 3 periods, so 6 days are offered
    // at three times the price of one.
    const double days = std::max(std::ceil((starTime_ - remaining) / SEC_OF_DAY), periodDays);
    const double periods = std::ceil(days / periodDays);
    const FunBuildInfo info = building();
    const std::string text = getLang("102297", CC_ITOA(periods * periodDays));
    const std::string second = getLang("102501");
    const std::string line = getLang(info.level() > 0 ? "102502" : "102503", getLang(info.name()));
    const std::string button = getLang("102174");
    QueueController::askToRent(queue, periods * period, isNew,
                               {.text = text,
                                .second = second,
                                .line = line,
                                .button = button,
                                .remaining = remaining,
                                .needed = starTime_,
                                .gold = static_cast<int>(periods * FunBuildController::building_base_k9())});
}

void UpStarView::onTipBtnClick() {
    if (!CCCommonUtilsForLua::isIOS()) GlobalData::setIsBind(true);
    FaqHelper::showSingleFAQ("45215");
}

// Called each second, so the label comes and goes with the event while the page is open. An open
// recall counts as a lucky day and its text takes precedence.
void UpStarView::updateLuckydayLbl() {
    const bool isRecall = recall().isRecallOpen();
    const bool isLucky = isRecall || CLuckdayController::checkLuckyDayType(kLuckyDayOfBuilding);
    ui->m_luckyDayGround->setVisible(isLucky);
    ui->m_luckyDayLabel->setVisible(isLucky);
    if (isLucky) {
        ui->m_luckyDayLabel->setString(isRecall ? getLang("151275") : CLuckdayController::getLuckyDayEffectDialog());
    }
}
