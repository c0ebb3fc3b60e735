// The balance account: gold in it earns interest each day, and can be taken out at any time.
#pragma once

#include "CommonLib/Controller.h"
#include "host/Notification.h"
#include "host/Value.h"

/// Gold went in or out.
constexpr Notification kBalanceChanged{"msgBankSaveDraw"};

class BalanceAccount : public Controller<BalanceAccount> {
public:
    /// The whole account, from a reply.
    void take(const Dictionary& reply);
    /// What a deposit or a withdrawal has changed.
    void takeChange(const Dictionary& reply);

    bool isKnown() const { return isKnown_; }
    /// How much more can go in.
    double room() const;
    /// What an amount earns in thirty days, in whole pieces.
    double income(double amount) const;

    double m_myTotalGold = 0;
    double m_capital = 0;  ///< what was laid in, without interest
    double m_minNum = 0;
    double m_maxNum = 0;
    double m_yearRate = 0;          ///< percent, to two decimals
    double m_myNextIncomeTime = 0;  ///< seconds
    double lastIncome = 0;
    double totalIncome = 0;
    /// Interest has come since the player last looked.
    bool hasNewIncome = false;

private:
    bool isKnown_ = false;
};

inline BalanceAccount& balance() { return BalanceAccount::getInstance(); }
