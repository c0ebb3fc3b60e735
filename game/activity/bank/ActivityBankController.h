// The investment bank.
#pragma once

#include "CommonLib/Controller.h"

class ActivityBankController : public Controller<ActivityBankController> {
public:
    /// Tells the host whether the bank has offers.
    void getInvestBankState();
};
