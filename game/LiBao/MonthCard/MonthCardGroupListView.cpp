// Buys a monthly card that pays one of several daily rewards: all of them, and one to mark.
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/MonthCard/MonthCardLook.h"
#include "game/LiBao/OptionList.h"
#include "game/LiBao/ShownOffer.h"
#include "game/controller/LiBaoController.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonNodes.h"
#include "host/LuaController.h"
#include "host/Notifications.h"
#include "lua_LibaoGroupMoreListView_ui.h"

namespace {

class MonthCardGroupListView : public PanelPopup {
public:
    /// Without a price the options are only shown.
    static std::shared_ptr<MonthCardGroupListView> create(const std::string& itemId, bool isForSale);

    void onClickCostBtn();
    void onEnter() override;
    void onCleanup() override { CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL); }

    std::shared_ptr<lua_LibaoGroupMoreListView_ui> ui;

private:
    void showOptions();
    void refreshCard();
    void refreshPrice();

    MonthCardPtr m_data;
    ShownOffer offer_;
    OptionList* options_ = nullptr;
};

std::shared_ptr<MonthCardGroupListView> MonthCardGroupListView::create(const std::string& itemId, bool isForSale) {
    const MonthCardPtr card = MonthCardController::getInstance().getCard(itemId);
    const GiftPackPtr pack = LiBaoController::getInstance().getGoldExchangeItemById(itemId);
    if (!card || !card->options || !pack) return nullptr;
    auto view = std::make_shared<MonthCardGroupListView>();
    if (!lua_LibaoGroupMoreListView_ui::create(*view)) return nullptr;
    view->m_data = card;
    view->ui->m_titleLabel->setString(getLang(pack->name));
    view->ui->m_costBtn->setVisible(isForSale);
    CCCommonUtilsForLua::setButtonSprite(view->ui->m_costBtn, "btn_green3.png");
    if (!isForSale) {
        constexpr float kMargin = 20;
        Node* list = view->ui->m_infoList;
        const float gained = list->getPositionY() - kMargin;
        list->setPositionY(kMargin);
        list->setContentSize(list->getContentSize().width, list->getContentSize().height + gained);
    }
    view->showOptions();
    view->refreshPrice();
    view->watchOutside(view->ui->m_buildBG);
    return view;
}

void MonthCardGroupListView::showOptions() {
    std::vector<std::vector<RewardEntry>> options;
    for (const Array& rewards : *m_data->options) options.push_back(monthCardLook::itemsOf(rewards));
    const auto list = OptionList::create({.options = std::move(options),
                                          .chosen = m_data->mBuy ? m_data->index : m_data->chosenOption(),
                                          .width = ui->m_infoList->getContentSize().width,
                                          .note = getLang("9400929")});
    options_ = list.get();
    showColumn(*ui->m_infoList, list, list->marked());
}

void MonthCardGroupListView::onEnter() {
    CCSafeNotificationCenter::observe(this, kGiftPacksChanged, [this] { refreshPrice(); });
    CCSafeNotificationCenter::observe(this, kMonthCardsChanged, [this] { refreshCard(); });
    scheduleInScene([this](float) { refreshPrice(); }, 1);
}

/// The server may have told the cards anew.
void MonthCardGroupListView::refreshCard() {
    const MonthCardPtr now = MonthCardController::getInstance().getCard(m_data->mItemId);
    if (!now || !now->options) return closeSelf();
    const MonthCardPtr former = std::exchange(m_data, now);
    if (!now->hasSameOptions(*former)) {
        ShownOffer::packsMoved();
        showOptions();
    }
    refreshPrice();
}

void MonthCardGroupListView::refreshPrice() {
    const GiftPackPtr pack = LiBaoController::getInstance().getGoldExchangeItemById(m_data->mItemId);
    offer_.show(pack);
    ui->m_costBtn->setEnabled(offer_.canBeBought() && !m_data->mBuy);
    if (pack) ui->m_costBtn->setTitle(LuaController::getDollarString(pack->dollar, pack->product_id));
}

void MonthCardGroupListView::onClickCostBtn() {
    if (!offer_.confirm() || !MonthCardController::buyWithOption(m_data->mItemId, options_->selected())) return;
    closeSelf();
}

const ScreenRows screens{
    {"MonthCardGroupListView", creates<&MonthCardGroupListView::create>, {"9402", true}},
};

}  // namespace
