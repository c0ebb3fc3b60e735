// What the gold bank's server tells: offers, deposits and records.
#pragma once

#include <string>

#include "host/Value.h"

/// What the bank promises, for an offer as for the deposit that was made from it.
struct BankTerms {
    BankTerms() = default;
    explicit BankTerms(const Dictionary& record);

    /// The product's name.
    std::string name() const;
    /// What comes back at the end, in whole pieces. The extra rate counts on top of the interest.
    double payout(double gold) const;

    friend bool operator==(const BankTerms&, const BankTerms&) = default;

    /// The product, and its row in the configuration.
    int type = 0;
    double time = 0;  ///< seconds
    /// Percents, as the server writes them.
    std::string rate, extraRate;
};

struct BankProductInfo : BankTerms {
    BankProductInfo() = default;
    explicit BankProductInfo(const Value& value);

    int min = 0;
    int max = 0;
};

struct BankDepositInfo : BankTerms {
    BankDepositInfo() = default;
    explicit BankDepositInfo(const Value& value);

    double start() const { return end - time; }
    /// Below zero once it has ended.
    double left() const;
    bool isOver() const { return left() <= 0; }

    std::string key;
    double num = 0;  ///< the gold that was laid in
    double end = 0;  ///< seconds
};

struct BankOperationInfo {
    explicit BankOperationInfo(const Value& value);

    BankTerms product;
    bool isDeposit = false;
    double num = 0;
    double time = 0;  ///< seconds
};
