// Buys a monthly card that pays one of several daily rewards: all of them, and one to mark.
#include <utility>

#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "engine/Label.h"
#include "game/LiBao/MonthCard/MonthCardController.h"
#include "game/LiBao/OptionList.h"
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

    std::shared_ptr<lua_LibaoGroupMoreListView_ui> ui;

private:
    void touchedOutside() override;
    void showOptions(const MonthCardInfo& card);
    void showPrice();

    // Not null once create has returned a view, since it refuses to make one without a pack.
    GiftPackPtr pack_;
    // Set by showOptions and needed by onClickCostBtn. The column on screen holds the list, this
    // only points to it.
    OptionList* options_ = nullptr;
};

std::shared_ptr<MonthCardGroupListView> MonthCardGroupListView::create(const std::string& itemId, bool isForSale) {
    const MonthCardPtr card = monthCards().getCard(itemId);
    GiftPackPtr pack = packs().getGoldExchangeItemById(itemId);
    // No view without something to choose from: the card must be known, have options and still
    // have its pack.
    if (!card || !card->options || !pack) return nullptr;
    auto view = std::make_shared<MonthCardGroupListView>();
    if (!lua_LibaoGroupMoreListView_ui::create(*view)) return nullptr;
    view->pack_ = std::move(pack);
    // Reads the name through the view, as the local pack was moved from just above.
    view->ui->m_titleLabel->setString(getLang(view->pack_->name));
    view->ui->m_costBtn->setVisible(isForSale);
    CCCommonUtilsForLua::setButtonSprite(view->ui->m_costBtn, "btn_green3.png");
    view->showOptions(*card);
    view->showPrice();
    view->watchOutside(view->ui->m_buildBG);
    return view;
}

void MonthCardGroupListView::touchedOutside() {
    // Sent only when the player leaves by pressing outside, not when a purchase closes the view.
    CCSafeNotificationCenter::postNotification(GOLDEXCHANGE_ADVERTISING_SCROLL);
    closeSelf();
}

void MonthCardGroupListView::showOptions(const MonthCardInfo& card) {
    std::vector<std::vector<RewardEntry>> options;
    // Each array is the rewards of one option, and their order gives the option its number.
    for (const Array& rewards : *card.options) options.push_back(readRewards(rewards));
    const auto list = OptionList::create({.options = std::move(options),
                                          .chosen = card.chosenOption(),
                                          .width = ui->m_infoList->getContentSize().width,
                                          .areAwake = false,
                                          .note = getLang("9400929")});
    options_ = list.get();
    showColumn(*ui->m_infoList, list);
}

void MonthCardGroupListView::showPrice() {
    ui->m_costBtn->setTitle(getLang("101245", LuaController::getDollarString(pack_->dollar, pack_->product_id)));
}

void MonthCardGroupListView::onClickCostBtn() {
    // The offer changed while the view was open. The new price is shown, and the player must press
    // again to accept it.
    if (!packs().isAsShown(pack_, *this)) return showPrice();
    // buyWithOption counts from 1 and takes the marked option as it is. When the payment can't
    // begin, the view stays open with the choice kept.
    if (MonthCardController::buyWithOption(pack_->id, options_->selected())) closeSelf();
}

// Opened without arguments, the screen shows card 9402 with its buy button.
const ScreenRows screens{
    {"MonthCardGroupListView", creates<&MonthCardGroupListView::create>, {"9402", true}},
};

}  // namespace
