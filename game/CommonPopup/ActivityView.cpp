// The older full screen of an event: its picture, what can be won, its story, and for the contest about resource fields
// its rounds.
#include <optional>

#include "ActivityView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/LayoutSchema.h"
#include "engine/Sprite.h"
#include "game/CommonPopup/ActivityActions.h"
#include "game/CommonPopup/ContestClock.h"
#include "game/CommonPopup/RecallShare.h"
#include "game/utility/RewardPicture.h"
#include "game/utility/ScrollColumn.h"
#include "host/CCLoadSprite.h"
#include "host/CommonDevice.h"
#include "host/CommonItems.h"
#include "host/CommonNodes.h"
#include "host/DynamicResourceController2.h"
#include "host/GameClock.h"
#include "host/PopupBaseView.h"

namespace {

using namespace activityActions;

/// Kinds of events that have this page.
constexpr int kCommon = 6, kFieldContest = 28, kWithStory = 27, kWithPicture = 30;
constexpr float kFont = 20, kPhoneWidth = 580, kTabletWidth = 650;

// create builds everything but the running clock from one event object; later calls look the event
// up again through getObj, as it may be gone by then. onEnter starts a timer for the contest
// alone.
class ActivityView : public PopupBaseView {
public:
    static std::shared_ptr<ActivityView> create(const std::string& id);

    void onEnter() override;
    void onClickRwdBtn();

    std::shared_ptr<ActivityView_ui> ui;

private:
    ActivityEventObj getObj() const { return ActivityController::getActObj(m_id); }
    void initButton(const ActivityEventObj& event);
    void fitTablet();
    void initText(const ActivityEventObj& event);
    void initPicture(const ActivityEventObj& event);
    void addContest(ScrollColumn& column, const ActivityEventObj& event);
    void refreshContest();

    std::string m_id;
    // Both labels are owned by the column. They are set in addContest, and a null m_cutDownLabel
    // tells onEnter that there is no clock to run.
    Label* m_cutDownTipLabel = nullptr;
    Label* m_cutDownLabel = nullptr;
    // Filled in initButton for a common event with a recall; it then takes the press before
    // activityActions::open.
    std::optional<RecallShare> recall_;
};

const ScreenRows screens{{"ActivityView", creates<&ActivityView::create>, {"57128"}, Shown::Full}};

std::shared_ptr<Label> line(const std::string& text, float fontSize = kFont) {
    const auto label = Label::create(text, fontSize);
    // The width is fixed for wrapping, and the height of 0 follows the text.
    label->setDimensions({CCCommonUtilsForLua::isIosAndroidPad() ? kTabletWidth : kPhoneWidth, 0});
    return label;
}

/// Two halves that meet in the middle.
NodePtr contestSeparator() {
    const auto separator = Node::create();
    for (const bool isRight : {false, true}) {
        const auto half = CCLoadSprite::createSprite("Quest_bg_1.png");
        // The left half ends at x 0 and the right one starts there; mirroring the right half makes
        // the two match.
        half->setAnchorPoint(isRight ? 0 : 1, 0);
        half->setFlippedX(isRight);
        separator->addChild(half);
        // The width of 0 keeps the seam at the separator's own position; the height gives it room
        // in the column.
        separator->setContentSize({0, half->getContentSize().height});
    }
    return separator;
}

/// A text id, and up to three items that it names.
std::string dialogText(const std::string& entry) {
    const auto parts = splitString(entry, ";");
    // A missing item gives an empty name, so "id;a;b" passes two names and an empty third.
    const auto name = [&](std::size_t i) { return i < parts.size() ? CCCommonUtilsForLua::getNameById(parts[i]) : ""; };
    constexpr std::size_t kMost = 4;
    // One id and three items are the most; a longer entry gives no text.
    if (parts.empty() || parts.size() > kMost) return {};
    return parts.size() == 1 ? getLang(parts[0]) : getLang(parts[0], name(1), name(2), name(3));
}

/// Six in a row, each row in the middle.
void addRewards(ScrollColumn& column, const Array& items) {
    constexpr int kPerRow = 6;
    constexpr float kCell = 80, kFrame = 75, kIcon = 68;
    const int count = static_cast<int>(items.size());
    for (int first = 0; first < count; first += kPerRow) {
        // The last row takes what is left: 8 items make rows of 6 and 2, with widths of 480 and
        // 160.
        const int inRow = std::min(kPerRow, count - first);
        const auto row = Node::create();
        row->setContentSize({kCell * static_cast<float>(inRow), kCell});
        row->setAnchorPoint(0.5f, 0.5f);
        for (int i = 0; i < inRow; ++i) {
            const auto cell = Node::create();
            // The middle of the cell: x is 40 for the first and 120 for the second.
            cell->setPosition(kCell * (static_cast<float>(i) + 0.5f), kCell / 2);
            row->addChild(cell);
            // Added before the icon so that the icon is drawn over the frame.
            addPicture(*cell, CCLoadSprite::createSprite("icon_kuang.png"), kFrame);
            CCCommonUtilsForLua::createGoodsIcon(items[first + i], cell.get(), {kIcon, kIcon});
        }
        column.add(row);
    }
}

void addStory(ScrollColumn& column, const ActivityEventObj& event) {
    const auto rewards = event.get<Array>("rewardIds");
    // Without rewards the dialogs are left out too, and the story stands alone.
    if (!rewards.empty()) {
        const auto dialogs = event.get<Array>("showDialogs");
        if (!dialogs.empty()) column.addGap(20);
        for (const Value& entry : dialogs) column.add(line(dialogText(entry.text())));
        column.addGap(5);
        column.add(line(getLang("150217"), 18));
        addRewards(column, rewards);
        column.addGap(10);
        column.add(CCLoadSprite::createSprite("Items_tips3_lottery.png"), 10);
        column.add(line(getLang("150216")), 10);
    }
    // The empty lines leave room below the story at the end of the scroll.
    column.add(line(story(event) + "\n\n\n"));
}

std::shared_ptr<ActivityView> ActivityView::create(const std::string& id) {
    const ActivityEventObj event = ActivityController::getActObj(id);
    // A missing event counts as type 0, which none of the four kinds matches, so the screen isn't
    // made.
    const int type = event ? event.type() : 0;
    if (type != kCommon && type != kWithStory && type != kFieldContest && type != kWithPicture) return nullptr;
    auto view = std::make_shared<ActivityView>();
    if (!ActivityView_ui::create(*view)) return nullptr;
    // Set before the init methods, which use it for the recall and the picture.
    view->m_id = id;
    view->initButton(event);
    // The order matters: initButton may enlarge the list, fitTablet scales that result, and
    // initText shows its column in the final size.
    if (CCCommonUtilsForLua::isIosAndroidPad()) view->fitTablet();
    view->initText(event);
    view->initPicture(event);
    if (type != kCommon) return view;
    const auto kind = event.get<std::string>("exchange");
    // Asks for the exchange data ahead, before a press opens that screen.
    if (kind == kNewExchange) ActivityController::checkAndGetExc2Data(id);
    if (kind == kExchange) ActivityController::checkAndGetExc1Data(id);
    return view;
}

void ActivityView::onEnter() {
    if (const ActivityEventObj event = getObj()) setTitleName(event.name());
    if (recall_) recall_->watch(this);
    if (!m_cutDownLabel) return;
    refreshContest();
    scheduleInScene([this](float) { refreshContest(); }, 1);
}

void ActivityView::initButton(const ActivityEventObj& event) {
    const auto kind = event.get<std::string>("exchange");
    const bool isCommon = event.type() == kCommon;
    const bool isSong = kind == kSong && offersSong();
    if (isCommon && kind == kRecall) {
        recall_.emplace(m_id, ui->m_rwdBtn, "Tarnholt");
    } else if (isCommon && (isSong || kind == kExchange || kind == kNewExchange || kind == kVote)) {
        if (isSong) ui->m_rwdBtn->setTitle(getLang("151234"));
    } else {
        // Without a button the list takes over the bottom's room: with 100, a list at 100 and 500
        // high moves to 0 and becomes 600, so its top stays.
        const float room = ui->m_bottomNode->getContentSize().height;
        ui->m_bottomNode->setVisible(false);
        ui->m_listNode->setPositionY(ui->m_listNode->getPositionY() - room);
        const Size size = ui->m_listNode->getContentSize();
        ui->m_listNode->setContentSize({size.width, size.height + room});
    }
}

/// The page is larger than on a phone, its texts less so than the picture.
void ActivityView::fitTablet() {
    constexpr float kTexts = 2 / layout::kTabletScale, kPicture = 1156 / 640.0f / layout::kTabletScale;
    const Size picture = ui->m_picNode->getContentSize(), list = ui->m_listNode->getContentSize();
    // The height that the scaled picture gives up: at a scale of 0.75 a height of 400 frees 100,
    // by which picture and title move up and the list grows.
    const float room = picture.height * (1 - kPicture);
    ui->m_picNode->setScale(kPicture);
    ui->m_picNode->setPosition(picture.width * (1 - kPicture) / 2, ui->m_picNode->getPositionY() + room);
    ui->m_titleLabel->setPositionY(ui->m_titleLabel->getPositionY() + room);
    ui->m_listNode->setScale(kTexts);
    // Divided by the scale because the size is in the node's own units: at 0.8 a width of 400
    // becomes 500 and still covers 400.
    ui->m_listNode->setContentSize({list.width / kTexts, (list.height + room) / kTexts});
}

void ActivityView::initText(const ActivityEventObj& event) {
    const auto column = ScrollColumn::create();
    const int type = event.type();
    // kWithPicture gets neither, so its column stays empty.
    if (type == kCommon || type == kWithStory) addStory(*column, event);
    if (type == kFieldContest) addContest(*column, event);
    column->showIn(*ui->m_listNode);
}

void ActivityView::initPicture(const ActivityEventObj& event) {
    NodePtr picture;
    if (event.type() == kCommon) {
        // The picture of a common event needs an md5 and a resource that passes the check,
        // otherwise the spare node is shown.
        if (!event.md5().empty() && DynamicResourceController2::checkValidActivity(m_id, event.md5()))
            picture = ActivityController::createActivityAdCellByActMain(event);
        // A cell without children has nothing to show, so it counts as missing.
        if (picture && picture->getChildren().empty()) picture = nullptr;
    } else if (const auto name = event.get<std::string>("Advertise_pic");
               !name.empty() && CCLoadSprite::getSF(name + ".png")) {
        picture = CCLoadSprite::createSprite(name + ".png");
        if (picture) picture->setAnchorPoint(0, 0);
    }
    if (picture) ui->m_picNode->addChild(picture);
    // The spare one says what the event is.
    ui->m_spareNode->setVisible(!picture);
    ui->m_nameLabel->setString(event.name());
    ui->m_descLabel->setString(event.get<std::string>("desc"));
}

void ActivityView::onClickRwdBtn() {
    const ActivityEventObj event = getObj();
    if (!event) return;
    if (recall_) recall_->press();
    else activityActions::open(event, Where::Over);
}

void ActivityView::addContest(ScrollColumn& column, const ActivityEventObj& event) {
    constexpr float kClockFont = 22;
    // Placeholders until refreshContest runs in onEnter.
    const auto caption = line(" ", kClockFont), clock = line("00:00:00", kClockFont);

    m_cutDownTipLabel = caption.get();
    m_cutDownLabel = clock.get();
    column.add(caption);
    column.add(clock, 5);
    column.add(contestSeparator(), 10);
    const int highest = ActivityController::getHighestLv();
    column.add(line(getLang("153038", "1", highest, ActivityController::getFreshInterval())), 10);
    const double now = getWorldTime();
    // The counts of fields by level are listed while the contest runs; the end itself is already
    // outside.
    if (now < event.startTime() || now >= event.endTime()) return;
    for (int level = 1; level <= highest; ++level)
        column.add(line(getLang("153039", level, ActivityController::getLeftCntByResLv(level))), 20);
}

void ActivityView::refreshContest() {
    const ActivityEventObj event = getObj();
    // An event that is gone leaves the last caption and time standing.
    const auto clock = event ? ContestClock::of(event) : std::nullopt;
    if (!clock) return;
    m_cutDownTipLabel->setString(clock->caption);
    m_cutDownLabel->setString(clock->time);
}

}  // namespace
