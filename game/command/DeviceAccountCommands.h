// What the server is asked about the accounts of this device. `DeviceAccountManager` takes the answers in.
#pragma once

#include <functional>
#include <string>
#include <utility>

#include "CommonLib/LuaCommandBase.h"
#include "game/deviceAccount/DeviceAccountManager.h"

class DeviceAccountCmd : public StrictCommand {
public:
    using Done = std::function<void()>;

protected:
    using Take = void (DeviceAccountManager::*)(const Dictionary& reply);

    DeviceAccountCmd(const char* name, Take take, Done done = {})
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
    DeviceAccountInfoCmd() : DeviceAccountCmd("device.bind.info", &DeviceAccountManager::initDeviceAccountInfo) {}
};

/// Asks for the code that carries an account to another device.
class DeviceAccountExportCmd : public DeviceAccountCmd {
public:
    explicit DeviceAccountExportCmd(const std::string& account, Done done)
        : DeviceAccountCmd("device.bind.export", &DeviceAccountManager::initCodeInfo, std::move(done)) {
        putParam("opUid", account);
    }
};

/// Brings an account to this device.
class DeviceAccountImportCmd : public DeviceAccountCmd {
public:
    explicit DeviceAccountImportCmd(const std::string& code)
        : DeviceAccountCmd("device.bind.import", &DeviceAccountManager::initDeviceAccountInfo) {
        putParam("code", code);
    }
};

/// Takes an account off the list.
class DeviceAccountHideCmd : public DeviceAccountCmd {
public:
    explicit DeviceAccountHideCmd(const std::string& account)
        : DeviceAccountCmd("device.bind.hide", &DeviceAccountManager::initDeviceAccountInfo) {
        putParam("opUid", account);
    }
};
