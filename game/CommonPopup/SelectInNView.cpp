/*
 * Lets the player tick a fixed number of rewards and then uses the box item with them. The choices
 * are read once from the "convert" table; after that, open and updateSelect change them by id and
 * refresh redraws list, counter and button from them. Reward contents the client lacks are
 * requested and arrive by notification. Confirming leads to useBoxes, directly for a single box,
 * or by way of a count popup that answers with kCountChosen.
 */
#include "game/CommonPopup/SelectInNView.h"

#include <algorithm>

#include "CommonLib/Config.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "CommonLib/Tables.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/CommonPopup/SelectInNCell.h"
#include "game/CommonPopup/UseItemSelectView.h"
#include "game/utility/HoldAtTop.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/Notification.h"
#include "host/Notifications.h"
#include "host/PopupViewController.h"
#include "host/RewardData.h"

namespace {

constexpr Notification kCountChosen{"SelectInNView_UseItemSelect"};

const ScreenRows screens{
    {"SelectInNView", creates<&SelectInNView::create>, {"200510"}},
    {"SelectInNView.one", creates<&SelectInNView::create>, {"200511"}},
};

}  // namespace

std::shared_ptr<SelectInNView> SelectInNView::create(const ItemId& itemId) {
    const ToolInfo box = ToolController::getToolInfoForLua(itemId);
    if (!box) return nullptr;
    auto view = std::make_shared<SelectInNView>();
    if (!SelectInNView_ui::create(*view)) return nullptr;
    view->itemId_ = itemId.text();
    view->held_ = box.getCNT();
    // Needs the layout, as it writes the description label, and must come before refresh, which
    // lists what it has read.
    view->readBox(box.para1());
    view->ui->m_titleLabel->setString(getLang("175200"));
    holdAtTop(*view->ui->m_listNode);
    CCCommonUtilsForLua::setButtonTitle(view->ui->m_okButton, getLang("confirm"));
    // A finger that moved 30 points still tapped.
    view->watchOutside(view->ui->m_clickArea, Closes::ReleasedOutside, 30);
    view->refresh();
    return view;
}

void SelectInNView::readBox(const std::string& boxId) {
    const Dictionary box = getGroupByKey("convert").dictionary(boxId);
    ui->m_desLabel->setString(box.text("desction").empty() ? "" : getLang(box.text("desction")));
    maxSelectNum_ = box.integer("count");
    const auto rewards = splitString(box.text("reward"), ";");
    auto names = splitString(box.text("name"), ";");
    auto icons = splitString(box.text("icon"), ";");
    // The three lists belong together by position. Three rewards with two names give the third an
    // empty name, instead of a read past the end; surplus names are cut off.
    names.resize(rewards.size());
    icons.resize(rewards.size());
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        // Empty ids are skipped only here, after the split, so the names and icons of later
        // rewards keep their places.
        if (!rewards[i].empty()) choices_.push_back({rewards[i], names[i], icons[i]});
    }
}

bool SelectInNView::isComplete() const {
    // The number must match exactly: 2 ticks of 3 are not enough. The check for an empty queue
    // keeps a box with a count of 0 from being confirmed.
    return !selectQueue_.empty() && static_cast<int>(selectQueue_.size()) == maxSelectNum_;
}

void SelectInNView::refresh() {
    ui->m_numLabel->setString(getLang("175201", selectQueue_.size(), maxSelectNum_));
    ui->m_okButton->setEnabled(isComplete());
    std::vector<SelectInNViewBigCell::Row> list;
    // The rows point into choices_, so that vector must not grow or shrink while they are listed.
    // It is filled in readBox alone.
    for (const BoxChoice& choice : choices_) list.push_back({&choice, this});
    ui->updateTableViewDataSource<SelectInNViewBigCell>(ui->m_listNode, std::move(list));
}

void SelectInNView::onEnter() {
    // News of this very item closes the view, for the number held when it opened may no longer be
    // true.
    CCSafeNotificationCenter::observe(this, MSG_REFREASH_TOOL_DATA, [this](const Value& item) {
        if (item.isNumber() && item.text() == itemId_) closeSelf();
    });
    CCSafeNotificationCenter::observe(this, MSG_GET_REWARD_DETAIL_BACK,
                                      [this](const Value& reward) { getRewardDetailBack(reward.text()); });
    CCSafeNotificationCenter::observe(this, kCountChosen, [this](const Value& answer) {
        const Dictionary chosen = answer.dictionary();
        // The count popup's answer is taken only while this view is running, and only with both
        // fields present.
        if (isRunning() && chosen.has("id") && chosen.has("num")) useBoxes(chosen.integer("num"));
    });
}

void SelectInNView::open(const std::string& rewardId) {
    const auto choice = std::ranges::find(choices_, rewardId, &BoxChoice::id);
    if (choice == choices_.end() || choice->waiting) return;
    choice->open = !choice->open;
    // Closing drops the contents; reopening asks rewardsOf again.
    choice->rewards = choice->open ? rewardsOf(rewardId) : std::vector<RewardEntry>();
    // Open with nothing to show means that the contents aren't here yet. The row is then not
    // redrawn until getRewardDetailBack gets the answer.
    choice->waiting = choice->open && choice->rewards.empty();
    if (choice->waiting) GlobalData::checkAndRequestRewardData(rewardId);
    else refreshView();
}

/// A row opened or closed; those above it stay where they are. An answer that never came holds nothing back for ever.
void SelectInNView::refreshView() {
    for (BoxChoice& choice : choices_) choice.waiting = false;
    refresh();
}

void SelectInNView::getRewardDetailBack(const std::string& rewardId) {
    const auto choice = std::ranges::find(choices_, rewardId, &BoxChoice::id);
    // The row may have been closed before its answer came. The test is for open, not waiting,
    // since refreshView clears the waiting of all rows whenever one of them changes.
    if (choice == choices_.end() || !choice->open) return;
    choice->rewards = rewardsOf(rewardId);
    refreshView();
}

void SelectInNView::updateSelect(const std::string& rewardId) {
    const auto choice = std::ranges::find(choices_, rewardId, &BoxChoice::id);
    if (choice == choices_.end()) return;
    choice->selected = !choice->selected;
    if (choice->selected) selectQueue_.push_back(rewardId);
    else selectQueue_.erase(std::ranges::find(selectQueue_, rewardId));
    // With 2 allowed and A, B chosen, ticking C makes A, B, C; A loses its tick and B, C remain.
    // With 1 allowed, each new tick replaces the last.
    if (static_cast<int>(selectQueue_.size()) > maxSelectNum_) {
        std::ranges::find(choices_, selectQueue_.front(), &BoxChoice::id)->selected = false;
        selectQueue_.erase(selectQueue_.begin());
    }
    refresh();
}

void SelectInNView::onOkButtonClick() {
    // A single box needs no question about the number. With none, nothing happens.
    if (held_ == 1) useBoxes(1);
    if (held_ <= 1) return;
    PopupViewController::addPopupView(UseItemSelectView::create(
        {.itemId = itemId_, .maxNum = held_, .messagePosted = std::string(kCountChosen.text())}));
}

void SelectInNView::useBoxes(int count) {
    // Tested again, because the number may come from the other popup, some time after the button
    // was pressed.
    if (!isComplete()) return;
    std::string rewards;
    // Ids are joined in the order of choosing, as in "A;B", with no separator at either end.
    for (const std::string& id : selectQueue_) rewards += (rewards.empty() ? "" : ";") + id;
    // Shown before the call, so that the removal below finds it when the use fails.
    waiting_.show(ui->m_okButton);
    // Nothing comes of a use that the host doesn't send.
    if (!ToolController::useTool(Value(itemId_).integer(), count, false, rewards)) waiting_.remove();
}
