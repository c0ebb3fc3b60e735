// The gold bank: its offers, and what the player has left there.
#include <memory>
#include <string>

#include "BankMainBagCell_ui.h"
#include "BankMainStoreCell_ui.h"
#include "BankView_ui.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/NodeHelpers.h"
#include "CommonLib/Openers.h"
#include "engine/Sprite.h"
#include "game/Bank_new/BankController.h"
#include "game/Bank_new/BankNotifications.h"
#include "game/Bank_new/BankProductsCmd.h"
#include "game/Bank_new/BankSaveDrawView.h"
#include "host/CCLoadSprite.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonConfig.h"
#include "host/CommonDates.h"
#include "host/FaqHelper.h"
#include "host/PopupViewController.h"

namespace {

/// An offer, which leads to the choice of an amount.
class BankMainStoreCell : public TableViewCell {
public:
    // The product is kept in the cell, so the button opens the amount popup with the same terms
    // that the row shows.
    void refreshCell(const BankProductInfo& product) {
        product_ = product;
        ui->m_nameStoreLabel->setString(product.name());
        // A cell can be filled more than once; without this the pictures would pile up in the
        // node.
        ui->m_iconNode->removeAllChildren();
        const std::string picture = fieldOf(product.type, "pic");
        ui->m_iconNode->addChild(picture.empty() ? nullptr : CCLoadSprite::createSprite(picture + ".png"));
        ui->m_cycleLabel_time->setString(format_time(product.time));
        ui->m_rateLabel_num->setString(product.rate + "%");
    }

    void onGetStoreButtonClick() { PopupViewController::addPopupView(BankSaveDrawView::create(product_)); }

    std::shared_ptr<BankMainStoreCell_ui> ui;

private:
    BankProductInfo product_;
};

/// A deposit: while it runs its button leads to what it is worth, afterwards it pays out.
class BankMainBagCell : public TableViewCell {
public:
    // Copies the deposit for the two button handlers, then fills the row from it. The payout is
    // worked out for the whole amount laid in.
    void refreshCell(const BankDepositInfo& deposit) {
        deposit_ = deposit;
        ui->m_nameBagLabel->setString(deposit.name());
        ui->m_planNumLabel->setString(CC_CMDITOA(deposit.payout(deposit.num)));
        ui->m_goldNumLabel->setString(CC_CMDITOA(deposit.num));
        ui->m_timeStart->setString(CCCommonUtilsForLua::timeStampToDHM(deposit.start()));
        ui->m_timeEnd->setString(CCCommonUtilsForLua::timeStampToDHM(deposit.end));
        // The two buttons exclude each other: a running deposit shows the one that opens its
        // details, a finished one the button that withdraws it.
        ui->m_desBagButton->setVisible(!deposit.isOver());
        ui->m_desOkButton->setVisible(deposit.isOver());
    }

    void onDesBagButtonClick() { PopupViewController::addPopupView(BankSaveDrawView::create(deposit_)); }
    void onDesOkButtonClick() { withdrawDeposit(deposit_.key); }

    std::shared_ptr<BankMainBagCell_ui> ui;

private:
    BankDepositInfo deposit_;
};

// Holds the two tabs and keeps them in step with the server. Replies arrive as notifications,
// which set the told flags and fill the list on display; a tick each second looks after the
// deadline line and the tip.
class BankView : public PopupBaseView {
public:
    static std::shared_ptr<BankView> create() {
        auto view = std::make_shared<BankView>();
        if (!BankView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
        CCLoadSprite::loadDynamicResourceByName("bank_new");
        // This only sets up the tabs: neither list has been told yet, so fillList() leaves both
        // alone.
        view->showTab(Tab::Store);
        return view;
    }

    void onEnter() override;

    void onStoreButtonClick() { showTab(Tab::Store); }
    void onBagButtonClick();
    void onRecordButtonClick() { openDialog("BankRecordView"); }
    void onHelpButtonClick() { FaqHelper::showSingleFAQ("45278"); }
    void onCloseClick() { PopupViewController::removePopupView(this); }

    std::shared_ptr<BankView_ui> ui;

private:
    enum class Tab { Store = 1, Bag };

    void showTab(Tab tab);
    void initView();
    void fillList();
    void refresh();
    void follow();

    Tab m_tabIndex = Tab::Store;
    /// A list stays empty until the server has answered.
    bool isStoreTold_ = false, isBagTold_ = false;
};

const ScreenRows screens{{"BankView", creates<&BankView::create>}};

void BankView::onEnter() {
    CCSafeNotificationCenter::observe(this, MSG_REFRESH_BANK_LIST, [this](const Value& reply) {
        // Both lists are announced by the same notification. The reply to "bank.enter" stands for
        // the offers, any other command for the deposits.
        const Tab told = reply.dictionary().text("cmd") == "bank.enter" ? Tab::Store : Tab::Bag;
        // The offers count as told whichever tab is open, the deposits only while their own tab
        // is. If a deposit reply comes in on the store tab, the flag stays as it was, and if it
        // was unset the next press of the bag button asks the server again.
        if (told == Tab::Store) isStoreTold_ = true;
        else if (m_tabIndex == told) isBagTold_ = true;
        // A list on the hidden tab isn't touched here; showTab() fills it when the player changes
        // over.
        if (m_tabIndex == told) initView();
        refresh();
    });
    CCSafeNotificationCenter::observe(this, MSG_RELOAD_BANK_BAG, [this](const Value& key) {
        // The deposit leaves the local list first, so that the bag tab opened next is filled
        // without it, and refresh() then judges the shortened list.
        bank().removeDepositByKey(key.text());
        onBagButtonClick();
        refresh();
    });
    // The server takes a moment to list what was just laid in.
    CCSafeNotificationCenter::observe(this, MSG_BANG_BUY, [this] {
        performWithDelay(
            this, [] { bank().refreshDeposit(); }, 1);
    });
    scheduleInScene([this](float) { follow(); }, 1);
    // Sent last, when the observers above are in place to hear the reply.
    std::make_shared<BankProductsCmd>()->send();
}

void BankView::onBagButtonClick() {
    // The tab changes before the request goes out, because the reply marks the deposits as told
    // only if this tab is open.
    showTab(Tab::Bag);
    // Once told, the deposits come from the bank's own list and no further request is made from
    // here.
    if (isBagTold_) return;
    std::make_shared<BankGetDeposit>()->send();
}

void BankView::showTab(Tab tab) {
    m_tabIndex = tab;
    // The button of the open tab is disabled, so it can't be pressed again.
    ui->m_storeButton->setEnabled(tab != Tab::Store);
    ui->m_bagButton->setEnabled(tab != Tab::Bag);
    ui->m_storeNode->setVisible(tab == Tab::Store);
    ui->m_bagNode->setVisible(tab == Tab::Bag);
    // Comes last, since fillList() goes by the tab that was set above.
    fillList();
}

/// What the server has told begins at its top.
void BankView::initView() {
    if (m_tabIndex == Tab::Store) ui->setTableViewDataSource<BankMainStoreCell>(ui->m_storeList, bank().products());
    else ui->setTableViewDataSource<BankMainBagCell>(ui->m_bagList, bank().deposits());
}

void BankView::fillList() {
    // Until the flag is set the list isn't filled at all, so an unanswered request doesn't look
    // like an empty bank.
    if (m_tabIndex == Tab::Store && isStoreTold_)
        ui->updateTableViewDataSource<BankMainStoreCell>(ui->m_storeList, bank().products());
    if (m_tabIndex == Tab::Bag && isBagTold_)
        ui->updateTableViewDataSource<BankMainBagCell>(ui->m_bagList, bank().deposits());
}

void BankView::refresh() {
    ui->m_tipSpr->setVisible(bank().haveCanGet());
    // Only the text for an empty bank is set here. With deposits present, the line is written by
    // follow() on its next tick.
    if (bank().deposits().empty()) ui->m_deadlineLabel->setString(getLang("149316"));
}

/// Each second, once the server has told how things stand.
void BankView::follow() {
    // Asked for again on every tick, so a deposit removed in between is never shown from an old
    // pointer.
    const BankDepositInfo* next = isStoreTold_ ? bank().nextToEnd() : nullptr;
    // Without a next deposit the line keeps what refresh() wrote there.
    if (!next) return;
    ui->m_tipSpr->setVisible(bank().haveCanGet());
    // Once the time left drops below 0 a fixed text replaces the countdown.
    ui->m_deadlineLabel->setString(next->left() < 0 ? getLang("149465") : getLang("149315", format_time(next->left())));
}

}  // namespace
