// A monthly card in detail: what it pays each day, its options, or the tiers of one offer, each with its price.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonthCardShowView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/LiBao/Lua_GoldMoreInfoCell.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/OptionList.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PanelPopup.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"

namespace {

// Works on one group taken out of the card list, with shown_ naming the tier on display. Switching
// tabs rebuilds the list and the price through showCard; the frame around them is laid out just
// once, in create. What the buy button does depends on whether an option list is on display.
class MonthCardShowView : public PanelPopup {
public:
    /// The offer that this card belongs to.
    static std::shared_ptr<MonthCardShowView> create(const std::string& itemId);

    void onClickBtn1() { tabChange(1); }
    void onClickBtn2() { tabChange(2); }
    void onClickBtn3() { tabChange(3); }
    void onBuyButtonClick();

    std::shared_ptr<MonthCardShowView_ui> ui;

private:
    bool hasTabs() const { return group_.data.size() > 1; }
    // With tabs, each tier decides by its own mBuy; a card without tabs goes by the group's
    // canReward, as it was when the view was made. card().options is tested first because
    // createOptions dereferences it.
    bool hasChoice() const { return card().options && !(hasTabs() ? card().mBuy : group_.canReward); }
    const MonthCardInfo& card() const { return *group_.data[shown_].monthData; }
    GiftPackPtr& pack() { return group_.data[shown_].goldItem; }
    void addTabs();
    void tabChange(int tab);
    /// Gives the list the room that the tabs and the buy button leave.
    void arrange();
    void showCard();
    NodePtr createRewards() const;
    NodePtr createOptions();
    void showPrice();

    MonthCardGroup group_;
    std::size_t shown_ = 0;
    // Not owned: the list belongs to the nodes in m_infoList. Null while plain rewards are shown,
    // which onBuyButtonClick relies on.
    OptionList* options_ = nullptr;
};

std::shared_ptr<MonthCardShowView> MonthCardShowView::create(const std::string& itemId) {
    for (MonthCardGroup& group : monthCards().getGroupMonthCardList()) {
        const bool holdsCard = std::any_of(group.data.begin(), group.data.end(), [&](const MonthCardEntry& entry) {
            return entry.monthData->mItemId == itemId;
        });
        // A group that passes has at least one entry, so front() and the division by the group's
        // size in addTabs are sound.
        if (!holdsCard) continue;
        auto view = std::make_shared<MonthCardShowView>();
        if (!MonthCardShowView_ui::create(*view)) return nullptr;
        // The group has to be in place before the steps below, which all read it. arrange also
        // comes before showCard, since the column is fitted to the final size of m_infoList.
        view->group_ = std::move(group);
        view->ui->m_titleLabel->setString(getLang(view->group_.data.front().goldItem->name));
        view->ui->m_meantimeLabel->setString(getLang("9480105"));
        view->ui->m_meantimeLabel->setVisible(view->hasTabs());
        view->addTabs();
        view->arrange();
        view->showCard();
        view->watchOutside(view->ui->m_viewNode);
        return view;
    }
    return nullptr;
}

void MonthCardShowView::addTabs() {
    constexpr int kFirstTitle = 9000022;
    constexpr float kHeight = 56;
    const std::array tabs{ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3};
    // The tabs share the strip evenly: 600 points and three cards give 200 each, with centers at
    // 100, 300 and 500. Buttons without a card are hidden.
    const float width = ui->m_tagNode->getContentSize().width / static_cast<float>(group_.data.size());
    ui->m_tagNode->setVisible(hasTabs());
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        tabs[i]->setVisible(i < group_.data.size());
        // The tab on display is disabled, which also marks it as the current one.
        tabs[i]->setEnabled(i != shown_);
        tabs[i]->setContentSize(Size{width, kHeight});
        tabs[i]->setPosition((static_cast<float>(i) + 0.5f) * width, kHeight / 2);
        CCCommonUtilsForLua::setButtonTitle(tabs[i], getLang(std::to_string(kFirstTitle + static_cast<int>(i) + 1)));
    }
}

void MonthCardShowView::tabChange(int tab) {
    const auto chosen = static_cast<std::size_t>(tab - 1);
    // Tabs count from 1. A tab 0 would wrap to a huge unsigned number and be turned away here as
    // well.
    if (chosen == shown_ || chosen >= group_.data.size()) return;
    shown_ = chosen;
    const std::array tabs{ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3};
    for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->setEnabled(i != shown_);
    showCard();
}

// Moves nodes relative to where they stand, so a second call would shift them again. Without tabs
// the list gains the height of m_tagNode; with tabs or a choice it gives up 80 points below. A
// strip of 56 and a choice make it 56 - 80 = -24 points taller, that is 24 shorter.
void MonthCardShowView::arrange() {
    constexpr float kStrip = 80;
    const float gained = hasTabs() ? 0 : ui->m_tagNode->getContentSize().height;
    const float taken = hasTabs() || hasChoice() ? kStrip : 0;
    ui->m_belowNode->setVisible(taken > 0);
    ui->m_TipNode->setPositionY(ui->m_TipNode->getPositionY() + gained);
    ui->m_infoList->setPositionY(ui->m_infoList->getPositionY() + taken);
    const Size list = ui->m_infoList->getContentSize();
    ui->m_infoList->setContentSize(list.width, list.height + gained - taken);
}

void MonthCardShowView::showCard() {
    // Cleared before the new content is built, because createOptions sets it again while
    // createRewards does not. Otherwise it would point to a list that showColumn has just removed.
    options_ = nullptr;
    showColumn(*ui->m_infoList, hasChoice() ? createOptions() : createRewards());
    showPrice();
}

NodePtr MonthCardShowView::createRewards() const {
    const auto items = readRewards(card().dailyReward());
    const auto column = Node::create();
    const float width = ui->m_infoList->getContentSize().width;
    float height = 0;
    // Heights grow upward from the bottom, so the items are walked backwards to leave the first
    // one on top. A row that could not be created takes no room.
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        const auto row = Lua_GoldMoreInfoCell::create();
        if (!row) continue;
        row->refreshCell({.item = *item, .tellsAmounts = false});
        row->setPosition((width - row->getContentSize().width) / 2, height);
        height += row->getContentSize().height;
        column->addChild(row);
    }
    column->setContentSize(width, height);
    return column;
}

NodePtr MonthCardShowView::createOptions() {
    std::vector<std::vector<RewardEntry>> options;
    for (const Array& rewards : *card().options) options.push_back(readRewards(rewards));
    const auto list = OptionList::create({.options = std::move(options),
                                          .chosen = card().chosenOption(),
                                          .width = ui->m_infoList->getContentSize().width,
                                          .look = OptionList::Look::Titles});
    // The raw pointer stays valid after the return because showColumn puts the list into the node
    // tree.
    options_ = list.get();
    return list;
}

void MonthCardShowView::showPrice() {
    CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton,
                                        LuaController::getDollarString(pack()->dollar, pack()->product_id));
}

void MonthCardShowView::onBuyButtonClick() {
    // When the pack is not as shown, this tap buys nothing and only renews the price.
    if (!packs().isAsShown(pack(), *this)) return showPrice();
    if (!options_) packs().callPayment(pack()->id, LiBaoController::kMonthlyCard);
    else if (!card().mBuy && MonthCardController::buyWithOption(pack()->id, options_->selected())) closeSelf();
}

const ScreenRows screens{
    {"MonthCardShowView", creates<&MonthCardShowView::create>, {"9403"}},
};

}  // namespace
