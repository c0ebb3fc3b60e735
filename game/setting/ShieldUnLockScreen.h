// What the host asks of the list of blocked players.
#pragma once

#include <memory>

/// The screen "ShieldUnLockView" is one, and says so while it is open.
class ShieldUnLockScreen {
public:
    virtual ~ShieldUnLockScreen() = default;
    /// Reads the list anew.
    virtual void setDataList() = 0;

    /// Nothing while it is closed.
    static inline std::weak_ptr<ShieldUnLockScreen> open;
};
