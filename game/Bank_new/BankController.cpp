/*
 * Keeps the gold bank's offers, deposits and records as the latest replies gave them, and answers
 * the screens' questions from these lists. The flag areDepositsKnown_ links the parts:
 * setDeposit() sets it from the reply, expectDeposits() clears it, and refreshDeposit() sends a
 * request while it is false.
 */
#include "game/Bank_new/BankController.h"

#include <algorithm>
#include <functional>
#include <memory>

#include "CommonLib/Openers.h"
#include "game/Bank_new/BankProductsCmd.h"

namespace {

template <class Record>
std::vector<Record> recordsOf(const Array& list) {
    std::vector<Record> records;
    for (const Value& entry : list) records.emplace_back(entry);
    return records;
}

}  // namespace

void BankController::openBankView() { openDialog("BankView"); }

bool BankController::refreshDeposit() {
    if (areDepositsKnown_) return false;
    std::make_shared<BankGetDeposit>()->send();
    return true;
}

void BankController::praseData(const Dictionary& reply) {
    m_product_list = recordsOf<BankProductInfo>(reply.array("product"));
    setDeposit(reply);
}

void BankController::setDeposit(const Dictionary& reply) {
    areDepositsKnown_ = reply.has("deposit");
    // An error without deposits keeps the old list, but leaves it marked as not known, so the next
    // refreshDeposit() asks again.
    if (!areDepositsKnown_ && reply.has("errorCode")) return;
    m_deposit_list = recordsOf<BankDepositInfo>(reply.array("deposit"));
    std::ranges::stable_sort(m_deposit_list, std::greater(), &BankDepositInfo::end);
}

void BankController::setRecordList(const Array& records) { m_record_list = recordsOf<BankOperationInfo>(records); }

void BankController::removeDepositByKey(const std::string& key) {
    std::erase_if(m_deposit_list, [&](const BankDepositInfo& deposit) { return deposit.key == key; });
}

bool BankController::keeps(const BankTerms& shown) const {
    // A product that is no longer offered counts as kept. Rates are compared as text, so a change
    // from "5" to "5.0" is a difference.
    return std::ranges::none_of(m_product_list,
                                [&](const BankTerms& now) { return now.type == shown.type && now != shown; });
}

bool BankController::haveCanGet() const {
    return std::ranges::any_of(m_deposit_list, [](const BankDepositInfo& deposit) { return deposit.left() < 0; });
}

const BankDepositInfo* BankController::nextToEnd() const {
    const auto next = std::ranges::min_element(m_deposit_list, {}, &BankDepositInfo::end);
    // Points into the list, so it mustn't be kept across setDeposit() or removeDepositByKey().
    return next == m_deposit_list.end() ? nullptr : &*next;
}
