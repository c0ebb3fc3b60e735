// The investment bank.
#pragma once

class ActivityBankController {
public:
    static ActivityBankController& getInstance();

    /// Tells the host whether the bank has offers.
    void getInvestBankState();
};
