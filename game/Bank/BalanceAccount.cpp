/*
 * Copies the server's replies into the account's fields, which the bank's screens read directly.
 * take() fills the whole account and marks it known, while takeChange() touches the two sums alone
 * and leaves that mark as it was. room() and income() are worked out from these fields on each
 * call.
 */
#include "game/Bank/BalanceAccount.h"

#include <algorithm>
#include <cmath>

#include "CommonLib/Format.h"
#include "host/BankStatus.h"

void BalanceAccount::take(const Dictionary& reply) {
    constexpr double kDecimals = 100;
    m_myTotalGold = tonumber(reply["totalNum"]);
    m_capital = tonumber(reply["baseNum"]);
    m_minNum = tonumber(reply["min"]);
    m_maxNum = tonumber(reply["max"]);
    // Rounds by way of hundredths: 3.456 becomes 345.6, then 346, then 3.46.
    m_yearRate = math::round(tonumber(reply["rate"]) * kDecimals) / kDecimals;
    m_myNextIncomeTime = tonumber(reply["nextIncomeTime"]);
    lastIncome = tonumber(reply["lastIncome"]);
    totalIncome = tonumber(reply["totalIncome"]);
    hasNewIncome = reply.text("effect") == "1";
    isKnown_ = true;
    setBankStatus(reply.integer("stat"));
}

void BalanceAccount::takeChange(const Dictionary& reply) {
    if (reply.has("totalNum")) m_myTotalGold = tonumber(reply["totalNum"]);
    if (reply.has("baseNum")) m_capital = tonumber(reply["baseNum"]);
}

double BalanceAccount::room() const { return std::max(0.0, m_maxNum - m_capital); }

double BalanceAccount::income(double amount) const {
    constexpr double kDaysOfYear = 365, kDays = 30;
    // Simple interest, rounded down: 10000 at 3.6 percent gives 10000 * 30 * 3.6 / 36500 = 29.58,
    // so 29.
    return std::floor(portion(amount * kDays, m_yearRate, 100 * kDaysOfYear));
}
