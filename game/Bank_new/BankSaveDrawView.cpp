/*
 * Serves as one popup with two faces on a single layout. Opened with a product, it lets the player
 * set an amount by slider or text box and then asks for payment; opened with a deposit, it shows
 * what the deposit is worth and how long it still runs. Which face is up depends on whether
 * deposit_ is set, and both onEnter() and the OK button go by that. On the product face every
 * change of the amount passes through choose(), so m_hireNum is what gets paid.
 */
#include "game/Bank_new/BankSaveDrawView.h"

#include <algorithm>

#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Screens.h"
#include "engine/Control.h"
#include "game/Bank_new/BankController.h"
#include "game/Bank_new/BankProductsCmd.h"
#include "game/Bank_new/BankStopView.h"
#include "game/utility/CountChoice.h"
#include "host/CommonDates.h"
#include "host/PopupViewController.h"

namespace {

/// Rows are opened as the server writes them: a record, its row, and 2 for a deposit.
std::shared_ptr<Node> createFromRecord(const Args& args) {
    constexpr int kDeposit = 2;
    // Every value other than 2 opens the record as a product.
    if (args.integer(2) == kDeposit) return BankSaveDrawView::create(BankDepositInfo(args.value(0)));
    return BankSaveDrawView::create(BankProductInfo(args.value(0)));
}

// Sample product for opening the screen on its own: 604800 seconds are 7 days, and the amount can
// run from 1000 to 50000.
const ScreenRows screens{
    {"BankSaveDrawView",
     createFromRecord,
     {Dictionary{{"type", 46003}, {"time", 604800}, {"rate", 10}, {"extraRate", 5}, {"min", 1000}, {"max", 50000}}}}};

}  // namespace

std::shared_ptr<BankSaveDrawView> BankSaveDrawView::create(const BankProductInfo& product) {
    auto view = std::make_shared<BankSaveDrawView>();
    if (!BankSaveDrawView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->initView(product);
    return view;
}

std::shared_ptr<BankSaveDrawView> BankSaveDrawView::create(const BankDepositInfo& deposit) {
    auto view = std::make_shared<BankSaveDrawView>();
    if (!BankSaveDrawView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->initView2(deposit);
    return view;
}

void BankSaveDrawView::onEnter() {
    // Only a deposit has a countdown, so the product face needs no tick.
    if (deposit_) scheduleInScene([this](float) { showTimeLeft(); }, 1);
}

void BankSaveDrawView::initView(const BankProductInfo& product) {
    product_ = product;
    ui->m_detailNode->setVisible(false);
    ui->m_titleLabel->setString(getLang("180118"));
    ui->m_earningsLabel->setString(getLang("149308"));
    ui->m_rateNum1Label->setString(product.rate + "%");
    ui->m_extra1Label->setString(getLang("149307"));
    ui->m_rateNum2Label->setString(product.extraRate + "%");
    ui->m_deadNumLabel->setString(format_time(product.time));
    ui->m_leastNumLabel->setString(CC_CMDITOA(product.min));
    ui->m_okButton->setTitle(getLang("149313"));
    // The amount starts at the minimum, as the labels and the box do, so pressing OK without
    // touching anything lays in product.min.
    m_hireNum = product.min;
    ui->m_goldSlider->setRange(product.min, product.max);
    // Attached after setRange(), so setting the range can't reach choose() through this handler.
    ui->m_goldSlider->addHandler(kValueChanged, [this](Node*, int) { choose(ui->m_goldSlider->getValue()); });
    ui->m_editBox->changed = [this] { groupThousands(*ui->m_editBox); };
    ui->m_editBox->ended = [this] { editBoxReturn(); };
    ui->m_goldNumLabel->setString(CC_ITOA(product.min));
    ui->m_editBox->setText(CC_ITOA(product.min));
    ui->m_goldSlider->setTouchEnabled(product.max > 0);
}

void BankSaveDrawView::choose(double gold) {
    // The upper limit is applied first, while the value is still a double, so a huge typed number
    // is cut down before it becomes an int. With limits 1000 and 50000, 70000 gives 50000 and 200
    // gives 1000. If max lies below min, min wins.
    m_hireNum = std::max(product_.min, static_cast<int>(std::min<double>(gold, product_.max)));
    ui->m_goldNumLabel->setString(CC_CMDITOA(m_hireNum));
}

/// The box keeps what was typed; what counts stands above it.
void BankSaveDrawView::editBoxReturn() {
    choose(groupedNumber(*ui->m_editBox));
    // Takes the amount after choose() has limited it, not the typed one: 70000 typed against a
    // maximum of 50000 moves the slider to 50000.
    ui->m_goldSlider->setValue(m_hireNum, true);
}

void BankSaveDrawView::initView2(const BankDepositInfo& deposit) {
    // Must come before showTimeLeft(), which reads deposit_ without checking it.
    deposit_ = deposit;
    ui->m_saveNode->setVisible(false);
    ui->m_earningsLabel->setString(getLang("149325"));
    ui->m_rateNum1Label->setString(CC_CMDITOA(deposit.payout(deposit.num)));
    ui->m_extra1Label->setString(getLang("149308"));
    ui->m_rateNum2Label->setString(deposit.rate + "%");
    ui->m_extraNum3Label->setString(deposit.extraRate + "%");
    ui->m_yetNumLabel->setString(CC_CMDITOA(deposit.num));
    showTimeLeft();
}

void BankSaveDrawView::showTimeLeft() {
    ui->m_timeNumLabel->setString(format_time(deposit_->left()));
    // Chosen anew on each tick, so the button changes its title while the popup is open. At
    // exactly 0 seconds left it still has the title of a running deposit.
    ui->m_okButton->setTitle(getLang(deposit_->left() < 0 ? "168533" : "149314"));
}

void BankSaveDrawView::onOkButtonClick() {
    if (!deposit_) return showYesNo();
    // BankStopView keeps its own copy of the deposit, so this popup can close right after.
    PopupViewController::addPopupView(BankStopView::create(*deposit_));
    closeSelf();
}

void BankSaveDrawView::showYesNo() {
    // Product and amount are copied at the press of the button, so the question keeps its terms
    // whatever the slider does later. The end date is counted from the moment the text is made.
    const auto text = [product = product_, gold = m_hireNum] {
        return getLang("149327", CC_CMDITOA(gold), product.name(),
                       CCCommonUtilsForLua::timeStampToDHM(getTimeStamp() + product.time),
                       CC_CMDITOA(product.payout(gold)));
    };
    // On other terms the product is chosen anew.
    const auto holds = [this, product = product_] {
        const bool keeps = bank().keeps(product);
        if (!keeps) closeSelf();
        return keeps;
    };
    // The command is sent with the price handed in by the payment step, which comes from the
    // amount copied below.
    const auto pay = [this, type = product_.type](int price) {
        std::make_shared<BankProductsBuyCmd>(type, price)->send();
        closeSelf();
    };
    askToPay(this, {.text = text, .price = [gold = m_hireNum] { return gold; }, .holds = holds, .pay = pay});
}
