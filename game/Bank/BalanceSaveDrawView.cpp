// How much gold goes into the balance account, or out of it.
#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <string>

#include "BalanceSaveDrawView_ui.h"
#include "CommonLib/AskToPay.h"
#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "CommonLib/Request.h"
#include "CommonLib/Screens.h"
#include "game/Bank/BalanceAccount.h"
#include "game/Bank/BankConfig.h"
#include "game/command/BalanceCommand.h"
#include "game/utility/CountChoice.h"
#include "game/utility/PanelPopup.h"
#include "host/CCSafeNotificationCenter.h"
#include "host/CommonDates.h"
#include "host/CommonHints.h"
#include "host/CommonNodes.h"
#include "host/PlayerInfo.h"
#include "host/YesNoDialog.h"

namespace {

/// Without zeros at its end: 3.6, and 5.
std::string shortRate() { return Value(balance().m_yearRate).text() + "%"; }

/// The reason why the amount can't go in or out; empty for none.
std::string objection(bool isDeposit, int amount) {
    // A withdrawal is measured against the total with its interest, not against the capital.
    if (!isDeposit) {
        if (amount <= 0) return getLang("149255");
        return amount > balance().m_myTotalGold ? getLang("149231") : "";
    }
    // The minimum is checked before the room. With a minimum of 100 and room for 50, an amount of
    // 60 is told the minimum and 120 is told the room. The player's purse isn't compared here;
    // most() has capped the amount by it when the field was read.
    if (amount < balance().m_minNum) return getLang("149229", balance().m_minNum);
    return amount > balance().room() ? getLang("149230", balance().room()) : "";
}

class BalanceSaveDrawView : public PanelPopup {
public:
    static std::shared_ptr<BalanceSaveDrawView> create(int type);

    void onEnter() override;

    void onOkClick();

    std::shared_ptr<BalanceSaveDrawView_ui> ui;

private:
    // The type that opens the screen for a deposit. Any other number means a withdrawal; the main
    // screen passes 2.
    static constexpr int kDeposit = 1;

    void editBoxReturn();
    void showAmount();
    double most() const;
    void askToDeposit();
    void askToWithdraw();

    bool isDeposit_ = false;
    int amount_ = 0;
};

const ScreenRows screens{{"BalanceSaveDrawView", creates<&BalanceSaveDrawView::create>, {1}}};

std::shared_ptr<BalanceSaveDrawView> BalanceSaveDrawView::create(int type) {
    auto view = std::make_shared<BalanceSaveDrawView>();
    if (!BalanceSaveDrawView_ui::create(*view, ViewType::OwnTitle)) return nullptr;
    view->isDeposit_ = type == kDeposit;
    const bool isDeposit = view->isDeposit_;
    auto& ui = *view->ui;
    ui.m_labelTitle->setString(getLang(isDeposit ? "149209" : "149210"));
    ui.m_labelInputGold->setString(getLang(isDeposit ? "149215" : "149216"));
    ui.m_okBtn->setTitle(getLang(isDeposit ? "149217" : "149218"));
    ui.m_labelTiming->setVisible(isDeposit);
    ui.m_labelWillGet->setVisible(isDeposit);
    ui.m_useEditNode->changed = [box = ui.m_useEditNode] { groupThousands(*box); };
    // A bare pointer, because the edit box belongs to the view's own ui. A shared pointer kept in
    // there could hold the view alive through itself.
    ui.m_useEditNode->ended = [view = view.get()] { view->editBoxReturn(); };
    view->watchOutside(ui.m_touchNode, Closes::ReleasedOutside);
    ui.m_labelCurrentGold->setString(isDeposit ? getLang("149250", balance().room())
                                               : getLang("149244", balance().m_myTotalGold));
    const BankConfig& rules = BankConfig::getInstance();
    // The wait before a deposit takes part and the time to the next interest are added up. With
    // the default of a day each, the date shown is two days from now.
    ui.m_labelTiming->setString(
        getLang("149220", CCCommonUtilsForLua::timeStampToMD(getTimeStamp() + rules.k4 + rules.k3)));
    // Runs once by hand to fill the amount, the field, the income label and the button. It needs
    // isDeposit_, which most() reads.
    view->editBoxReturn();
    return view;
}

void BalanceSaveDrawView::onEnter() {
    // The limits and sums on this screen were worked out from the old balance, so it closes when
    // that changes.
    CCSafeNotificationCenter::observe(this, kBalanceChanged, [this] { closeSelf(); });
}

// The upper limit for the field, as a whole number from zero to the largest int, so that
// editBoxReturn() can cast it without overflow. While the account isn't known there is no better
// limit than that int.
double BalanceSaveDrawView::most() const {
    constexpr double kMost = std::numeric_limits<int>::max();
    if (!balance().isKnown()) return kMost;
    // With room for 5000 and 3200 in the purse, 3200 can go in.
    const double held =
        isDeposit_ ? std::min(balance().room(), GlobalData::playerInfo().gold()) : balance().m_myTotalGold;
    return std::clamp(std::floor(held), 0.0, kMost);
}

void BalanceSaveDrawView::editBoxReturn() {
    // Too large an entry is lowered without a word: 9000 becomes 3200 when most() gives 3200. The
    // field is then rewritten, so that it shows the amount that will be sent.
    amount_ = static_cast<int>(std::min(groupedNumber(*ui->m_useEditNode), most()));
    ui->m_useEditNode->setText(CC_CMDITOA(amount_));
    showAmount();
}

void BalanceSaveDrawView::showAmount() {
    ui->m_labelWillGet->setString(getLang("149253", balance().income(amount_)));
    // The colour is a hint alone. onOkClick() doesn't look at it and answers a tap on a zero
    // amount by way of objection().
    CCCommonUtilsForLua::setButtonSprite(ui->m_okBtn, amount_ > 0 ? "btn_green3.png" : "Btn_grey.png");
}

void BalanceSaveDrawView::onOkClick() {
    if (!balance().isKnown()) return tellAnswerAwaited();
    // Checked again although the field was capped: the amount may have been typed before the
    // account was known, when most() set no real limit.
    if (const std::string text = objection(isDeposit_, amount_); !text.empty())
        return CCCommonUtilsForLua::flyHint(text);
    if (isDeposit_) askToDeposit();
    else askToWithdraw();
}

void BalanceSaveDrawView::askToDeposit() {
    // The amount is copied, but balance, rate and income are read when the text is asked for, so
    // the text follows an account that has changed since.
    const auto text = [amount = amount_] {
        return getLang("149222", amount, balance().m_myTotalGold + amount, shortRate(), balance().income(amount));
    };
    // The holds condition remembers the present rate and compares it with the account's rate when
    // called. After 3.6 percent was offered, 3.8 still holds and 3.5 doesn't.
    askToPay(this, {.text = text,
                    .price = [amount = amount_] { return amount; },
                    .holds = [rate = balance().m_yearRate] { return rate <= balance().m_yearRate; },
                    .pay = [](int amount) { std::make_shared<BalanceInputCmd>(0, amount)->send(); }});
}

void BalanceSaveDrawView::askToWithdraw() {
    // Copies the amount, so the request matches the question that was put even if amount_ changes.
    // The question's text is fixed here, unlike the one for a deposit.
    const auto agreed = [amount = amount_] { std::make_shared<BalanceDrawCmd>(0, amount)->send(); };
    YesNoDialog::show(getLang("149219", amount_, balance().m_myTotalGold - amount_), tied(this, agreed));
}

}  // namespace
