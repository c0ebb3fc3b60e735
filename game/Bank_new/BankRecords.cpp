/*
 * Reads the server's dictionaries into plain records. Offers, deposits and operations share the
 * reading of BankTerms and add their own fields from the same dictionary.
 */
#include "game/Bank_new/BankRecords.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"

// A missing rate becomes "0", with which payout() gives the gold back unchanged.
BankTerms::BankTerms(const Dictionary& record)
    : type(record.integer("type")),
      time(tonumber(record["time"])),
      rate(record.text("rate", "0")),
      extraRate(record.text("extraRate", "0")) {}

std::string BankTerms::name() const { return getLang(fieldOf(type, "name")); }

double BankTerms::payout(double gold) const {
    // Rounds down once, at the end: 1001 gold at 5 percent is 1051.05, and an extra 10 percent
    // makes that 1156.155, so 1156.
    return std::floor(portion(portion(gold, 100 + tonumber(rate)), 100 + tonumber(extraRate)));
}

BankProductInfo::BankProductInfo(const Value& value)
    : BankTerms(value.dictionary()), min(value.dictionary().integer("min")), max(value.dictionary().integer("max")) {}

BankDepositInfo::BankDepositInfo(const Value& value)
    : BankTerms(value.dictionary()),
      key(value.dictionary().text("key")),
      num(tonumber(value.dictionary()["num"])),
      end(secondsOf(value.dictionary()["endTime"])) {}

double BankDepositInfo::left() const { return end - getTimeStamp(); }

BankOperationInfo::BankOperationInfo(const Value& value)
    : product(value.dictionary()),
      isDeposit(value.dictionary().integer("operate") == 1),
      num(tonumber(value.dictionary()["num"])),
      time(secondsOf(value.dictionary()["startTime"])) {}
