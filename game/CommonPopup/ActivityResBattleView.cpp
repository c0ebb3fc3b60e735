// The page of the older resource battle: the special fields that are left, and the way to them.
#include "ActivityResBattleView_ui.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/CommonPopup/ContestClock.h"
#include "game/utility/ActivityDetailBase.h"
#include "game/utility/ActivityScrollLabelwidget.h"
#include "game/utility/TileShowCell.h"
#include "game/utility/navigation.h"
#include "host/CommonNodes.h"
#include "host/GameClock.h"
#include "host/ResourceFields.h"

// create checks the event and the layout, then describe fills the page once, while the clock is
// renewed by a timer that onEnter starts. The page is also the delegate of its strip, which has
// one cell for each type in ResourceFields::kTypes.
class ActivityResBattleView : public ActivityDetailBase, public ActivityShowCellViewDelegate {
public:
    using ActivityDetailBase::ActivityDetailBase;

    static std::shared_ptr<ActivityDetailBase> create(const std::string& id);

    int cellCount(const ActivityShowCellView&) const override {
        return static_cast<int>(std::size(ResourceFields::kTypes));
    }
    NodePtr createCellAtIdx(const ActivityShowCellView&, int idx) const override;
    void onClickBtn() { lookAroundWorld(ResourceFields::bestTile()); }
    void onEnter() override;

    std::shared_ptr<ActivityResBattleView_ui> ui;

private:
    void describe();
    std::string fieldsLeft() const;
    void onEnterFrame();
    void showStrip();
};

namespace {

// Constructed at program start, these two objects tie the event id to create, which nothing else
// in this file calls.
const ActivityDetailPage page("57103", ActivityResBattleView::create);
const ScreenRows screens{{"ActivityResBattleView", creates<&ActivityResBattleView::create>, {"57103"}, Shown::Node}};

}  // namespace

std::shared_ptr<ActivityDetailBase> ActivityResBattleView::create(const std::string& id) {
    auto page = std::make_shared<ActivityResBattleView>(id);
    if (!page->getObj() || !ActivityResBattleView_ui::create(*page)) return nullptr;
    page->describe();
    return page;
}

/// What is left of the fields, or before and after the battle what it is about.
void ActivityResBattleView::describe() {
    constexpr float kTip = 175, kClock = 151, kText = 175;
    const ActivityEventObj event = getObj();
    const double now = getWorldTime();
    // The start counts as running and the end doesn't: from 100 to 200, 100 runs and 200 is over.
    const bool isRunning = event.startTime() <= now && now < event.endTime();
    ui->m_cutDownTipLabel->setColor({147, 122, 92});
    CCCommonUtilsForLua::setButtonTitle(ui->m_btn, getLang("153080"));
    ui->m_btn->setVisible(isRunning);
    // Before and after the battle there is no strip, so the layout's positions and text height
    // stay as they are.
    if (isRunning) {
        ui->m_cutDownTipLabel->setPositionY(kTip);
        ui->m_cutDownLabel->setPositionY(kClock);
        // Set before the text is made, because the scroll label takes this node's size below.
        ui->m_listNode->setContentSize({ui->m_listNode->getContentSize().width, kText});
        showStrip();
    }
    const std::string text =
        isRunning ? fieldsLeft()
                  : getLang("153013", "1", ActivityController::getHighestLv(), ActivityController::getFreshInterval());
    ui->m_listNode->addChild(ActivityScrollLabelwidget::create(text, ui->m_listNode->getContentSize()));
}

std::string ActivityResBattleView::fieldsLeft() const {
    std::string text = getLang("153014") + "\n";
    // Levels start at 1 and include the highest: a highest of 3 adds three lines.
    for (int level = 1; level <= ActivityController::getHighestLv(); ++level) {
        text += getLang("153039", level, ActivityController::getLeftCntByResLv(level)) + "\n";
    }
    return text;
}

void ActivityResBattleView::showStrip() {
    const auto strip = ActivityShowCellView::create(*this);
    if (!strip) return;
    strip->setTitle(getLang("153087"));
    strip->reloadData();
    ui->m_jumpNode->addChild(strip);
}

NodePtr ActivityResBattleView::createCellAtIdx(const ActivityShowCellView&, int idx) const {
    constexpr float kLarge = 120;
    const int type = ResourceFields::kTypes[idx];
    // The count in the picture is fixed when the cell is built, while the tile function asks again
    // when it is called and gives 0 if no field is left. Types above kLastResource pass an icon
    // size of 0.
    return TileShowCell::create(
        {.icon = ResourceFields::iconOfType(type), .count = std::to_string(ResourceFields::leftOfType(type))},
        {.tile = [type] { return ResourceFields::leftOfType(type) > 0 ? ResourceFields::tileOfType(type) : 0; },
         .refusal = getLang("113229"),
         .iconSize = type <= ResourceFields::kLastResource ? kLarge : 0});
}

void ActivityResBattleView::onEnter() {
    constexpr float kOften = 0.5F;
    // The first call fills the labels at once instead of half a second later.
    onEnterFrame();
    scheduleInScene([this](float) { onEnterFrame(); }, kOften);
}

void ActivityResBattleView::onEnterFrame() {
    constexpr int kContest = 28;
    const ActivityEventObj event = getObj();
    // Another type of event has no clock here, and the labels then keep their text.
    const auto clock = event.type() == kContest ? ContestClock::of(event) : std::nullopt;
    if (!clock) return;
    ui->m_cutDownTipLabel->setString(clock->caption);
    ui->m_cutDownLabel->setString(clock->time);
}
