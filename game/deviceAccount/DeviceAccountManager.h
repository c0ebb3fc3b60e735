// The accounts that this device knows, and the code that carries one of them to another device.
#pragma once

#include <string>
#include <vector>

#include "CommonLib/Controller.h"
#include "host/Value.h"

class DeviceAccountManager : public Controller<DeviceAccountManager> {
public:
    struct Code {
        std::string code;
        /// In seconds; 0 when it isn't known.
        double expireTime = 0;
    };

    void initDeviceAccountInfo(const Dictionary& reply);
    void initCodeInfo(const Dictionary& reply);
    const std::vector<Dictionary>& getDeviceAccountnfo() const { return accounts_; }
    const Code& getCodeInfo() const { return code_; }

    /// Logs in with one of the accounts. The player is told when its record isn't enough for that.
    static void switchDeviceAccount(const Dictionary& account);

private:
    std::vector<Dictionary> accounts_;
    Code code_;
};
