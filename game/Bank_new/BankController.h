// The gold bank.
#pragma once

#include "CommonLib/Controller.h"

class BankController : public Controller<BankController> {
public:
    void openBankView();
};
