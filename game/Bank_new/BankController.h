// The gold bank.
#pragma once

class BankController {
public:
    static BankController& getInstance();

    void openBankView();
};
