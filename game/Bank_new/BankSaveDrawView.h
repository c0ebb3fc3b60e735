// Lays gold into a product of the bank, or shows how a deposit stands.
#pragma once

#include <memory>
#include <optional>

#include "BankSaveDrawView_ui.h"
#include "game/Bank_new/BankRecords.h"
#include "host/PopupBaseView.h"

class BankSaveDrawView : public PopupBaseView {
public:
    /// Chooses how much of the player's gold goes into a product.
    static std::shared_ptr<BankSaveDrawView> create(const BankProductInfo& product);
    /// Shows a deposit, and leads to its withdrawal.
    static std::shared_ptr<BankSaveDrawView> create(const BankDepositInfo& deposit);

    void onEnter() override;

    void onOkButtonClick();

    std::shared_ptr<BankSaveDrawView_ui> ui;

private:
    void initView(const BankProductInfo& product);
    void initView2(const BankDepositInfo& deposit);
    void choose(double gold);
    void editBoxReturn();
    void showYesNo();
    void showTimeLeft();

    BankProductInfo product_;
    /// The gold that goes in.
    int m_hireNum = 0;
    /// Only when it shows one.
    std::optional<BankDepositInfo> deposit_;
};
