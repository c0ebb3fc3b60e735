// What the server is asked about the accounts of this device. `DeviceAccountManager` takes the answers in.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/deviceAccount/DeviceAccountManager.h"

/// `done` hears of a success.
class DeviceAccountCmd : public StrictCommand {
public:
    using Done = std::function<void()>;

protected:
    using Take = void (DeviceAccountManager::*)(const Dictionary& reply);

    DeviceAccountCmd(const char* name, Take take, Done done)
        : StrictCommand(name), take_(take), done_(std::move(done)) {}

private:
    void onReply(const Dictionary& reply) override {
        (DeviceAccountManager::getInstance().*take_)(reply);
        if (done_) done_();
    }

    Take take_;
    Done done_;
};

class DeviceAccountInfoCmd : public DeviceAccountCmd {
public:
    explicit DeviceAccountInfoCmd(Done done)
        : DeviceAccountCmd("device.bind.info", &DeviceAccountManager::initDeviceAccountInfo, std::move(done)) {}
};

/// Asks for the code that carries an account to another device.
class DeviceAccountExportCmd : public DeviceAccountCmd {
public:
    DeviceAccountExportCmd(const std::string& account, Done done)
        : DeviceAccountCmd("device.bind.export", &DeviceAccountManager::initCodeInfo, std::move(done)) {
        putParam("opUid", account);
    }
};

/// Brings an account to this device.
class DeviceAccountImportCmd : public DeviceAccountCmd {
public:
    DeviceAccountImportCmd(const std::string& code, Done done)
        : DeviceAccountCmd("device.bind.import", &DeviceAccountManager::initDeviceAccountInfo, std::move(done)) {
        putParam("code", code);
    }
};

/// Takes an account off the list.
class DeviceAccountHideCmd : public DeviceAccountCmd {
public:
    DeviceAccountHideCmd(const std::string& account, Done done)
        : DeviceAccountCmd("device.bind.hide", &DeviceAccountManager::initDeviceAccountInfo, std::move(done)) {
        putParam("opUid", account);
    }
};
