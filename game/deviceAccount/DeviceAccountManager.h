// The accounts that this device knows, and the code that carries them to another one.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DeviceAccountManager : public Controller<DeviceAccountManager> {
public:
    std::vector<Dictionary> accounts;
    std::string transferCode;
    /// In seconds.
    double codeExpiry = 0;
};
