/*
 * Shows how long a status or an item's effect still runs, above a scrolling list of items.
 * create() lays the window out without the bar, and onEnter() fills the list and starts a timer of
 * one second. updateTime() switches the layout when the time starts or ends, and rebuilds the list
 * when it starts or its end moves. The timer stops itself once nothing runs, so the status
 * notification is needed to start it again.
 */
#include "game/CommonPopup/UseItemStatusView.h"

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Label.h"
#include "engine/ScrollView.h"
#include "game/CommonPopup/StatusItem.h"
#include "game/CommonPopup/UseItemStatusCell.h"
#include "game/crossThrone/CrossThroneManager.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/Notifications.h"

namespace {

constexpr int kProtection = 1;
constexpr int kSheets = 504;

NodePtr open(const Args& args) {
    return UseItemStatusView::create(args.integer(0), args.text(1), args.text(2), args.boolean(3, true));
}

const ScreenRows screens{
    {"UseItemStatusView",
     open,
     {kProtection, "Protection", "Nobody can attack or scout your city.", true},
     Shown::Full},
    {"UseItemStatusView.effect", open, {42, "Signal Fire", "Your watchmen see further.", false}, Shown::Full},
};

}  // namespace

std::shared_ptr<UseItemStatusView> UseItemStatusView::create(int type, const std::string& title,
                                                             const std::string& description, bool statusFlag) {
    auto view = std::make_shared<UseItemStatusView>();
    if (!UseItemStatusView_lua_ui::create(*view)) return nullptr;
    CCLoadSprite::doResourceByCommonIndex(kSheets, true);
    view->type_ = type;
    view->statusFlag_ = statusFlag;
    view->setTitleName(title);
    const auto& ui = *view->ui;
    ui.m_descriptionText->setString(description + " ");
    view->bar_ = TimeBar(ui.m_bar, ui.m_barRight, ui.m_timeLabel, ui.m_timeLabel1);
    // Has to be known before onEnter(), where showItems() has isOffered() test the entries against
    // it.
    if (type == kProtection) view->shieldType_ = thrones().useCrossThroneProtect();
    // Hides the bar, so that the first updateTime() with a running time sees a change and makes
    // room for it.
    view->arrange(false);
    return view;
}

void UseItemStatusView::onEnter() {
    showItems();
    startTimer();
    CCSafeNotificationCenter::observe(this, MSG_ITME_STATUS_TIME_CHANGE, [this](const Value& type) {
        // A message without a number reads as -1 and is not mistaken for type 0.
        if (type.integer(-1) == type_) startTimer();
    });
    CCSafeNotificationCenter::observe(this, MSG_TOOL_CHANGE, [this] { refreshData(); });
}

void UseItemStatusView::onExit() { unschedule(std::exchange(timer_, 0)); }

void UseItemStatusView::startTimer() {
    // The notification can come while a timer runs; without this, two would tick and only the
    // later one could be stopped.
    unschedule(timer_);
    timer_ = schedule([this](float) { updateTime(); }, 1);
    updateTime();
}

void UseItemStatusView::updateTime() {
    const RunningTime time = statusFlag_ ? RunningTime::ofStatus(type_) : RunningTime::ofItems(type_);
    const bool runs = time.left > 0;
    // The bar's visibility serves as the memory of whether time ran on the last pass.
    const bool hasChanged = runs != ui->m_timeNode->isVisible();
    bar_.show(time);
    if (hasChanged) arrange(runs);
    if (!runs) return unschedule(std::exchange(timer_, 0));
    // With an end of 500 stored, an item that moves it to 800 rebuilds the list once, and the next
    // tick finds 800 on both sides. A time that already runs when the window opens counts as a
    // change too.
    if (hasChanged || time.end != endTime_) refreshData();
    endTime_ = time.end;
}

/// Without a running time the description moves up into the bar's room, and the list grows.
void UseItemStatusView::arrange(bool hasTime) {
    constexpr float kMargin = 10, kHalfBar = 30;
    ui->m_timeNode->setVisible(hasTime);
    // With the bar's node at 600 the text goes to 570 under a visible bar, or to 630 without one.
    // If the text is 40 high, the list ends at 520 or 580.
    const float top = ui->m_timeNode->getPositionY() + (hasTime ? -kHalfBar : kHalfBar);
    ui->m_descriptionText->setPositionY(top);
    ScrollView& list = *ui->m_infoList;
    const float bottom = top - ui->m_descriptionText->getContentSize().height - kMargin;
    list.setViewSize({list.getViewSize().width, bottom - list.getPositionY()});
    list.setContentOffset(list.minContainerOffset());
}

void UseItemStatusView::refreshData() {
    // Set before the rebuild, because isOffered() reads it there.
    isRefreshed_ = true;
    showItems();
}

void UseItemStatusView::showItems() {
    ScrollView& list = *ui->m_infoList;
    // addEntry() places each cell by the number of children, so the container has to be empty
    // first.
    list.getContainer()->removeAllChildren();
    if (statusFlag_) {
        showStatusItems();
    } else if (!ToolController::durationItem(type_).empty()) {
        // The first tool of this type gets the only row, and the search ends with it.
        for (const Value& id : ToolController::allTools()) {
            if (ToolController::getToolInfoByIdForLua(id).type() != type_) continue;
            addEntry(id.integer());
            break;
        }
    }
    const auto count = static_cast<float>(list.getContainer()->getChildren().size());
    list.setScrollSize({list.getViewSize().width, UseItemStatusCell::kHeight * count});
    list.setContentOffset(list.minContainerOffset());
}

void UseItemStatusView::showStatusItems() {
    // Later records stand higher in the list, as addEntry() stacks upwards.
    for (const Dictionary& entry : ToolController::typeItems(type_).records()) {
        if (entry.has("customskin")) addEntry(UseItemStatusCell::kSkin);
        else if (isOffered(entry)) addEntry(entry.integer("id"));
    }
}

bool UseItemStatusView::isOffered(const Dictionary& entry) const {
    const ToolInfo tool = ToolController::getToolInfoByIdForLua(entry.integer("id"));
    // While shields between servers apply, the ordinary ones are left out even if the player holds
    // some, so this test comes before the count.
    if (shieldType_ != 0 && tool.type() == kEffectItem) return false;
    if (tool.getCNT() > 0) return true;
    if (tool.price() <= 0) return (shieldType_ != 0 && tool.type() == shieldType_) || isNeverSold(tool);
    // Reached by priced items with none held. One whose city_buff is not 1 is offered until the
    // first refresh and is missing from the list after it.
    return !isRefreshed_ || entry.integer("city_buff") == 1;
}

/// Adds an entry above those that are there.
void UseItemStatusView::addEntry(int itemId) {
    const auto entry = UseItemStatusCell::create(itemId);
    // A cell that could not be built leaves no gap, since places are counted from the children
    // really added.
    if (!entry) return;
    Node* container = ui->m_infoList->getContainer();
    // The first entry stands at 0, the second at 145, the third at 290.
    entry->setPosition(0, UseItemStatusCell::kHeight * static_cast<float>(container->getChildren().size()));
    container->addChild(entry);
}
