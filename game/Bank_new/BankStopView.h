// The last question before a deposit is taken out. A tap anywhere else leaves it in the bank.
#pragma once

#include <memory>

#include "BankStopView_ui.h"
#include "game/Bank_new/BankRecords.h"
#include "game/utility/PanelPopup.h"

class BankStopView : public PanelPopup {
public:
    static std::shared_ptr<BankStopView> create(const BankDepositInfo& deposit);

    void onOkButtonClick();

    std::shared_ptr<BankStopView_ui> ui;

private:
    BankDepositInfo deposit_;
};
