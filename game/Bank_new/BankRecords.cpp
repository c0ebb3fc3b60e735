#include "game/Bank_new/BankRecords.h"

#include <cmath>

#include "CommonLib/Format.h"
#include "CommonLib/Lang.h"
#include "host/CommonConfig.h"

BankTerms::BankTerms(const Dictionary& record)
    : type(record.integer("type")),
      time(tonumber(record["time"])),
      rate(record.text("rate", "0")),
      extraRate(record.text("extraRate", "0")) {}

std::string BankTerms::name() const { return getLang(fieldOf(type, "name")); }

double BankTerms::payout(double gold) const {
    // Percents are multiplied whole: 100 * 1.15 would come out as a little less than 115.
    constexpr double kWhole = 100, kRounding = 1e-6;
    const double percent = (kWhole + tonumber(rate)) * (kWhole + tonumber(extraRate));
    return std::floor(gold * percent / (kWhole * kWhole) + kRounding);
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
