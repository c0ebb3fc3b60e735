#include "game/Bank_new/BankController.h"

#include "CommonLib/Openers.h"

void BankController::openBankView() { openDialog("BankView"); }
