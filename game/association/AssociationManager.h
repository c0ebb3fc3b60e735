// Binding the account to a phone number and an e-mail address.
#pragma once

#include <string>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class AssociationManager : public Controller<AssociationManager> {
public:
    void initAssoConfig(const Dictionary& login);

    struct Binding {
        /// Seconds between two requests for a code.
        double codeInterval = 60;
        /// How many accounts one number or address may be bound to.
        int accountLimit = 3;
        std::string rewardValue;
    };

    Binding phone;
    Binding mail;
    Dictionary rewardDisable;
};
