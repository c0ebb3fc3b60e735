#include "game/Bank_new/BankController.h"

#include "CommonLib/Openers.h"

BankController& BankController::getInstance() {
    static BankController controller;
    return controller;
}

void BankController::openBankView() {
    openDialog("BankView");
}
