// The gold bank: gold that is left there for a fixed time comes back with interest.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "game/Bank_new/BankRecords.h"

class BankController : public Controller<BankController> {
public:
    void openBankView();

    /// The deposits have changed on the server.
    void expectDeposits() { areDepositsKnown_ = false; }
    /// Asks for the deposits; false when they are known.
    bool refreshDeposit();

    /// Takes offers and deposits from a reply.
    void praseData(const Dictionary& reply);
    /// The latest end stands first. A refusal that names none says nothing about the player's gold.
    void setDeposit(const Dictionary& reply);
    void setRecordList(const Array& records);
    void removeDepositByKey(const std::string& key);

    const std::vector<BankProductInfo>& products() const { return m_product_list; }
    const std::vector<BankDepositInfo>& deposits() const { return m_deposit_list; }
    const std::vector<BankOperationInfo>& getRecordList() const { return m_record_list; }

    /// False when the bank offers the same product on other terms now.
    bool keeps(const BankTerms& shown) const;
    /// A deposit has ended and waits for the player.
    bool haveCanGet() const;
    /// The deposit that ends first, or nothing.
    const BankDepositInfo* nextToEnd() const;

private:
    std::vector<BankProductInfo> m_product_list;
    std::vector<BankDepositInfo> m_deposit_list;
    std::vector<BankOperationInfo> m_record_list;
    bool areDepositsKnown_ = false;
};

inline BankController& bank() { return BankController::getInstance(); }
