// A monthly card in detail: what it pays each day, its options, or the tiers of one offer, each with its price.
#include <algorithm>
#include <array>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "MonthCardShowView_ui.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/LiBao/LuaGoldExchangeCommonCell.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/MonthCard/MonthCardLook.h"
#include "game/LiBao/OptionList.h"
#include "game/LiBao/ShownOffer.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/FitPanel.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"

namespace {

class MonthCardShowView : public PanelPopup {
public:
    /// The offer that this card belongs to.
    static std::shared_ptr<MonthCardShowView> create(const std::string& itemId);

    void onClickBtn1() { tabChange(1); }
    void onClickBtn2() { tabChange(2); }
    void onClickBtn3() { tabChange(3); }
    void onBuyButtonClick();
    void onClickCloseBtn() { closeSelf(); }
    void onEnter() override;

    std::shared_ptr<MonthCardShowView_ui> ui;

private:
    bool hasTabs() const { return group_.data.size() > 1; }
    bool isForSale() const { return !card().mBuy && (hasTabs() || card().options); }
    /// Of several tiers the player buys one, also while that purchase is on its way.
    bool isOtherTaken() const;
    const MonthCardInfo& card() const { return *group_.data[shown_].monthData; }
    const std::string& packId() const { return group_.data[shown_].goldItem->id; }
    void addTabs();
    void tabChange(int tab);
    /// Gives the list the room that the tabs and the buy button leave.
    void arrange();
    /// Takes out the room that the longest of its lists leaves. Options are more than fit, and scroll.
    void fitToRewards();
    void showCard();
    NodePtr createRewards() const;
    NodePtr createOptions();
    void refreshButton();

    MonthCardGroup group_;
    std::size_t shown_ = 0;
    bool wasRunning_ = false;
    ShownOffer offer_;
    OptionList* options_ = nullptr;
};

std::shared_ptr<MonthCardShowView> MonthCardShowView::create(const std::string& itemId) {
    for (MonthCardGroup& group : MonthCardController::getInstance().getGroupMonthCardList()) {
        const bool holdsCard = std::any_of(group.data.begin(), group.data.end(), [&](const MonthCardEntry& entry) {
            return entry.monthData->mItemId == itemId;
        });
        if (!holdsCard) continue;
        auto view = std::make_shared<MonthCardShowView>();
        if (!MonthCardShowView_ui::create(*view)) return nullptr;
        view->group_ = std::move(group);
        view->ui->m_meantimeLabel->setString(getLang("9480105"));
        view->ui->m_meantimeLabel->setVisible(view->hasTabs());
        view->addTabs();
        view->arrange();
        view->fitToRewards();
        view->showCard();
        view->watchOutside(view->ui->m_viewNode);
        return view;
    }
    return nullptr;
}

void MonthCardShowView::onEnter() {
    CCSafeNotificationCenter::observe(this,
                                      {PAYMENT_COMMAND_RETURN, MSG_PAY_FAILED, kGiftPacksChanged, kMonthCardsChanged},
                                      [this] { refreshButton(); });
    scheduleInScene([this](float) { refreshButton(); }, 1);
    refreshButton();
}

void MonthCardShowView::addTabs() {
    constexpr int kFirstTitle = 9000022;
    constexpr float kHeight = 56;
    const std::array tabs{ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3};
    const float width = ui->m_tagNode->getContentSize().width / static_cast<float>(group_.data.size());
    ui->m_tagNode->setVisible(hasTabs());
    for (std::size_t i = 0; i < tabs.size(); ++i) {
        tabs[i]->setVisible(i < group_.data.size());
        tabs[i]->setEnabled(i != shown_);
        tabs[i]->setContentSize(Size{width, kHeight});
        tabs[i]->setPosition((static_cast<float>(i) + 0.5f) * width, kHeight / 2);
        CCCommonUtilsForLua::setButtonTitle(tabs[i], getLang(std::to_string(kFirstTitle + static_cast<int>(i) + 1)));
    }
}

void MonthCardShowView::tabChange(int tab) {
    const auto chosen = static_cast<std::size_t>(tab - 1);
    if (chosen == shown_ || chosen >= group_.data.size()) return;
    shown_ = chosen;
    const std::array tabs{ui->m_btnTab_1, ui->m_btnTab_2, ui->m_btnTab_3};
    for (std::size_t i = 0; i < tabs.size(); ++i) tabs[i]->setEnabled(i != shown_);
    offer_ = {};
    showCard();
}

void MonthCardShowView::arrange() {
    constexpr float kMargin = 20;
    const bool hasStrip = hasTabs() || isForSale();
    ui->m_belowNode->setVisible(hasStrip);
    const float top = hasTabs() ? ui->m_tagNode->getPositionY()
                                : ui->m_tagNode->getPositionY() + ui->m_tagNode->getContentSize().height;
    ui->m_TipNode->setPositionY(top - ui->m_TipNode->getContentSize().height);
    const float strip = ui->m_belowNode->getContentSize().height - (hasTabs() ? 0 : kMargin);
    const float bottom = hasStrip ? strip : kMargin;
    ui->m_infoList->setPositionY(bottom);
    ui->m_infoList->setContentSize(ui->m_infoList->getContentSize().width, ui->m_TipNode->getPositionY() - bottom);
}

void MonthCardShowView::fitToRewards() {
    constexpr float kRow = 80;
    std::size_t most = 1;
    for (const MonthCardEntry& entry : group_.data) {
        if (entry.monthData->options) return;
        most = std::max(most, monthCardLook::itemsOf(entry.monthData->dailyReward()).size());
    }
    lowerPanel(*ui->m_viewNode, *ui->m_infoList,
               ui->m_infoList->getContentSize().height - kRow * static_cast<float>(most));
}

void MonthCardShowView::showCard() {
    wasRunning_ = card().mBuy;
    ui->m_titleLabel->setString(getLang(group_.data[shown_].goldItem->name));
    arrange();
    options_ = nullptr;
    const NodePtr column = card().options && !card().mBuy ? createOptions() : createRewards();
    // Nobody buys an option that he doesn't see.
    showColumn(*ui->m_infoList, column, options_ ? options_->marked() : nullptr);
    refreshButton();
}

NodePtr MonthCardShowView::createRewards() const {
    const auto items = monthCardLook::itemsOf(card().dailyReward());
    const auto column = Node::create();
    const float width = ui->m_infoList->getContentSize().width;
    float height = 0;
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        const auto row = LuaGoldExchangeCommonCell::create(LuaGoldExchangeCommonCell::kInMonthCard);
        row->refresh(*item);
        row->setPosition((width - row->getContentSize().width) / 2, height);
        height += row->getContentSize().height;
        column->addChild(row);
    }
    column->setContentSize(width, height);
    return column;
}

NodePtr MonthCardShowView::createOptions() {
    std::vector<std::vector<RewardEntry>> options;
    for (const Array& rewards : *card().options) options.push_back(monthCardLook::itemsOf(rewards));
    const auto list = OptionList::create({.options = std::move(options),
                                          .chosen = card().chosenOption(),
                                          .width = ui->m_infoList->getContentSize().width,
                                          .look = OptionList::Look::Titles});
    options_ = list.get();
    return list;
}

bool MonthCardShowView::isOtherTaken() const {
    return std::any_of(group_.data.begin(), group_.data.end(), [&](const MonthCardEntry& entry) {
        const std::string& id = entry.goldItem->id;
        if (id == packId()) return false;
        const MonthCardPtr tier = MonthCardController::getInstance().getCard(id);
        return (tier && tier->mBuy) || LiBaoController::getInstance().isBeingPaid(id);
    });
}

void MonthCardShowView::refreshButton() {
    // The server may have told the cards anew.
    const MonthCardPtr former = group_.data[shown_].monthData;
    if (const MonthCardPtr now = MonthCardController::getInstance().getCard(packId()))
        group_.data[shown_].monthData = now;
    const bool isOther = !card().hasSameOptions(*former);
    if (isOther) ShownOffer::packsMoved();
    if (isOther || wasRunning_ != card().mBuy) {
        showCard();
        return;
    }
    const GiftPackPtr pack = LiBaoController::getInstance().getGoldExchangeItemById(packId());
    offer_.show(pack);
    ui->m_buyButton->setEnabled(isForSale() && !isOtherTaken() && offer_.canBeBought());
    const std::string price = pack ? LuaController::getDollarString(pack->dollar, pack->product_id) : std::string();
    CCCommonUtilsForLua::setButtonTitle(ui->m_buyButton, card().mBuy ? getLang("169108") : price);
}

void MonthCardShowView::onBuyButtonClick() {
    if (!isForSale() || isOtherTaken() || !offer_.confirm()) return;
    if (!options_) {
        LiBaoController::getInstance().callPayment(packId(), LiBaoController::kMonthlyCard);
        refreshButton();
    } else if (MonthCardController::buyWithOption(packId(), options_->selected())) {
        closeSelf();
    }
}

const ScreenRows screens{
    {"MonthCardShowView", creates<&MonthCardShowView::create>, {"9403"}},
};

}  // namespace
