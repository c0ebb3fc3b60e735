// The rules of the balance account, as the server sets them.
#pragma once

#include "CommonLib/Controller.h"
#include "CommonLib/Format.h"
#include "host/Value.h"

class BankConfig : public Controller<BankConfig> {
public:
    void purge() {}

    /// Takes the login data. What it doesn't name stays.
    void init(const Dictionary& login) {
        const Dictionary bank = login.dictionary("dataConfig").dictionary("bank_info");
        k3 = bank.number("k3", k3 / SEC_OF_MIN) * SEC_OF_MIN;
        k4 = bank.number("k4", k4 / SEC_OF_MIN) * SEC_OF_MIN;
    }

    double k3 = SEC_OF_DAY;  ///< seconds from one interest to the next
    double k4 = SEC_OF_DAY;  ///< seconds before a deposit takes part in it
};
