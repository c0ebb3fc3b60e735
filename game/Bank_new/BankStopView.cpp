/*
 * Asks one last time before a deposit is withdrawn: create() shows the gold that was laid in, and
 * the OK button passes the deposit's key on and closes the popup.
 */
#include "game/Bank_new/BankStopView.h"

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "game/Bank_new/BankProductsCmd.h"

namespace {

const ScreenRows screens{
    {"BankStopView",
     [](const Args& args) -> NodePtr { return BankStopView::create(BankDepositInfo(args.value(0))); },
     {Dictionary{{"key", "d2"}, {"type", 46003}, {"num", 10000}, {"rate", 10}, {"extraRate", 5}, {"time", 604800}}}}};

}  // namespace

std::shared_ptr<BankStopView> BankStopView::create(const BankDepositInfo& deposit) {
    auto view = std::make_shared<BankStopView>();
    if (!BankStopView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    // A copy, because the popup that leads here closes itself and its own deposit goes with it.
    view->deposit_ = deposit;
    view->ui->m_titleLabel->setString(getLang("149314"));
    view->ui->m_goldNumLabel->setString(CC_CMDITOA(deposit.num));
    view->watchOutside(view->ui->m_okButton, Closes::PressedOutside);
    return view;
}

void BankStopView::onOkButtonClick() {
    withdrawDeposit(deposit_.key);
    closeSelf();
}
