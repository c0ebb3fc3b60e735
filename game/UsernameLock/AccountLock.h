// The lock of the account: keeps whoever holds the device out of it until he has given its password.
#pragma once

#include <memory>

#include "CommonLib/Controller.h"
#include "host/PopupBaseView.h"

class AccountLock : public Controller<AccountLock> {
public:
    /// Asks the server whether the account is locked, and shows the lock if it is.
    static void check();

    /// Nobody gets past the screen from now on, as with the one before it. Say it before it is shown.
    void holdWith(PopupBaseView& screen);
    bool isClosed() const { return !screen_.expired(); }
    /// What is asked about the password belongs to the lock: its answer counts whatever screen stands by then.
    const Object* owner() const { return owner_.get(); }
    /// The password was right: everything closes, and play goes on.
    void open();
    /// Its screen goes as well: nobody else could close it, and whoever comes next is asked for himself.
    void purge();

private:
    void show();

    bool isShut_ = false;
    std::weak_ptr<PopupBaseView> screen_;
    std::shared_ptr<Object> owner_ = std::make_shared<Object>();
};

inline AccountLock& accountLock() { return AccountLock::getInstance(); }
